/*
 * Turns the script into frames of commands, plays each frame once when the clock reaches it, and
 * looks up by name whatever a command acts on. Commands that take time put a node on
 * AnimationList, which is advanced here on each tick and never shortened. The script is over at
 * its "end" command, when nothing is left to play or move, or after a time limit. Nodes that still
 * run then are carried on by RunOut, which shares the list. Positions are worked out in stage
 * units, with x mirrored when the attacker stands on the right.
 */
#include "battle/view/attack/BCMD.h"

#include "battle/CBattleInnerManager.h"
#include "battle/field/DamageNumber.h"
#include "battle/field/coords.h"
#include "battle/view/attack/CloseUp.h"
#include "battle/view/attack/HitReaction.h"
#include "battle/view/attack/SkillCutin.h"
#include "data/CData.h"
#include "shell/effects/CAudio.h"
#include "shell/effects/CEffectManager.h"
#include "toolkit/DataStore.h"
#include "toolkit/Log.h"
#include "toolkit/Maths.h"
#include "toolkit/action/Sequence.h"
#include "toolkit/action/Shows.h"
#include "toolkit/action/Steps.h"
#include "toolkit/action/Tweens.h"

#include <algorithm>
#include <cmath>
#include <numbers>

using engine::Object;
using engine::Vec2;
using engine::Vec3;

namespace Vel {

namespace {

constexpr float CHEST = 1.5f; // where hits land, above the feet of a figure
// The limit for a script with neither an "end" nor an end to its movements; update() closes it
// then.
constexpr float LONGEST = 60; // seconds

constexpr float units(float pixels) {
    return pixels / CData::PIXEL_PER_UNIT;
}

bool contains(const std::string& text, std::string_view word) {
    return text.find(word) != std::string::npos;
}
// Searches for the word inside the name, because units carry a number, as in "unit[2]". The id of
// an effect that contains either word counts as on the map too.
bool isOnMap(const std::string& anchor) {
    return contains(anchor, "unit") || contains(anchor, "tile");
}
bool isFighter(const std::string& name) {
    return name == "attack" || name == "defence";
}

} // namespace

std::shared_ptr<BCMD> BCMD::create(const DataStore& script, Cast cast) {
    auto player = makeNode<BCMD>();
    // The number of hits must be read before the cast is moved in the next line, which would leave
    // an empty list behind.
    player->bcmdScript = UpdateLoopFrame(script, int(cast.battleProcessList.size()));
    player->cast_ = std::move(cast);
    return player;
}

// --- the clock ---

void BCMD::update(float delta) {
    const float before = m_fTime;
    m_fEndTime = before + delta + 1; // a script ends by its commands, not by time
    Node::update(delta);
    if (m_fTime == before) return; // its first tick, or a pause

    // Counted from the time before this tick. frameNo starts at 0, so the commands of frame 0 wait
    // for the first change of number, 1/30 second in.
    const int now = Vel::C::floor(before * FPS);
    if (std::exchange(frameNo, now) != now) frameUpdate();
    AnimationUpdate(delta);
    // An empty script fulfils both conditions at once, so it ends on its first counted tick.
    const bool isOver = playedFrames.size() == bcmdScript.size() &&
                        std::ranges::all_of(AnimationList, [](const NodeRef& node) { return node->isEnd(); });
    // The "end" command may have ended the node during this very tick; without the check it would
    // be ended twice and the stage put back to rest.
    if ((isOver || m_fTime > LONGEST) && !isEnd()) endWithoutCommand();
}

// Takes all frames up to the present one, since a slow tick can skip some: a step of 0.1 seconds
// goes from frame 0 to 3 and plays 1, 2 and 3 together. The set of played frames keeps them from
// coming again.
void BCMD::frameUpdate() {
    for (const auto& [frame, commands] : bcmdScript)
        if (frame <= frameNo && playedFrames.insert(frame).second)
            for (const CommandScript& command : commands) Play(command);
}

void BCMD::AnimationUpdate(float delta) {
    for (const NodeRef& node : AnimationList)
        if (!node->isEnd()) node->advance(delta);
}

// Advances only the animations and not the script's clock, so no further commands are played. The
// shared pointer keeps the script and its list alive meanwhile.
class BCMD::RunOut : public Node {
public:
    std::shared_ptr<BCMD> script;

    void update(float delta) override {
        Node::update(delta);
        script->AnimationUpdate(delta);
    }
};

// Needs a script that is owned by a shared pointer, as create() makes it; otherwise
// shared_from_this() throws.
NodeRef BCMD::runOut(float seconds) {
    auto node = makeNode<RunOut>(nullptr, seconds, Ease::LINEAR);
    node->script = shared_from_this();
    return node;
}

// The battle must not wait for a script that is missing or has no "end".
void BCMD::endWithoutCommand() {
    // Without an "end" the script may have left the view shifted or zoomed, so camera and stage go
    // back to rest first. An "end" command leaves them where they are.
    if (cast_.innerCamera) cast_.innerCamera->setPosition({});
    if (cast_.battleParent) {
        cast_.battleParent->setPosition(CloseUp::AT_REST);
        cast_.battleParent->setScale(CloseUp::PARENT_SCALE_DOWN);
    }
    _PlayEnd();
}

void BCMD::Play(const CommandScript& command) {
    static const std::map<std::string_view, void (BCMD::*)(const CommandScript&)> OPERATIONS = {
        {"move", &BCMD::_PlayMove},
        {"camera", &BCMD::_PlayCamera},
        {"effect", &BCMD::_PlayEffect},
        {"cutin", &BCMD::_PlayCutin},
        {"anime", &BCMD::_PlayAnime},
        {"damage", &BCMD::_PlayDamage},
        {"flush", &BCMD::_PlayFlush},
        {"bg", &BCMD::_PlayBg},
        {"voice", &BCMD::_PlayVoice},
        {"se", &BCMD::_PlaySE},
    };
    // Kept out of the table because _PlayEnd takes no command. A name that is not in the table is
    // ignored.
    if (command.command == "end") return _PlayEnd();
    const auto operation = OPERATIONS.find(command.command);
    if (operation != OPERATIONS.end()) (this->*operation->second)(command);
}

// --- whom and where ---

Combatant* BCMD::getTargetUnit(const std::string& name) const {
    if (name == "attack") return cast_.au;
    if (name == "defence") return cast_.du;
    // Scripts count the defenders of an area from 1: "unit[1]" is dl[0]. A number beyond the list
    // gives null.
    for (size_t i = 0; i < cast_.dl.size(); ++i)
        if (name == "unit[" + std::to_string(i + 1) + "]") return cast_.dl[i];
    return nullptr;
}

Object* BCMD::getTarget(const std::string& name) const {
    if (name == "attack") return cast_.ago.get();
    if (name == "defence") return cast_.dgo.get();
    if (name == "center") return cast_.battleParent ? cast_.battleParent->find("Center") : nullptr;
    // The fighters were answered above with their figures on the stage, so only the units of an
    // area get here and give their objects on the map.
    if (auto* unit = CBattleUnitBase::of(getTargetUnit(name))) return &unit->object();
    // Effects are found by the id that an earlier command gave them. They are asked before the
    // tile, so an effect with the id "tile" would hide it.
    if (const auto effect = m_Effects.find(name); effect != m_Effects.end()) return effect->second.get();
    if (name != "tile") return nullptr;
    // The cast is unchecked: it relies on the battle's tiles being CBattleMapTile objects.
    auto* tile = static_cast<CBattleMapTile*>(cast_.au->battle->getBattleTile(cast_.targetTile));
    return tile ? &tile->object() : nullptr;
}

Vec3 BCMD::basePos(const std::string& anchor) const {
    if (const Object* const object = getTarget(anchor)) {
        const Vec3 place = object->position();
        // A figure's position is at its feet, while effects and numbers belong at the chest.
        if (isFighter(anchor)) return place + Vec3(0, CHEST);
        if (!isOnMap(anchor)) return place;
        // Things on the map have map coordinates, which depend on how far the map is scrolled;
        // they are converted to a place on the screen.
        return getMapTilePos2ScreenPos(place.xy(), CBattleInnerManager::I()->mapObjParent->getPosition());
    }
    // The "_def" anchors stand for the places where the fighters stand after sliding in, wherever
    // they have moved since and even if there is no figure.
    const auto home = [](bool isLeft) {
        return (isLeft ? CloseUp::LeftPosIn : CloseUp::RightPosIn) + Vec3(0, CHEST);
    };
    if (anchor == "attack_def") return home(cast_.leftToRight);
    if (anchor == "defence_def") return home(!cast_.leftToRight);
    // An unknown name falls back to the origin, as does a fighter that has no figure.
    return {};
}

Vec3 BCMD::getAnchorPos(const CommandScript& command) const {
    const Vec2 base = basePos(command.anchor).xy();
    const Vec2 offset{units(command.x), units(command.y)};
    // Front and back are meant as seen from the defender. With the attacker on the left and the
    // defender at x = 3, "front" is x = 1, on the attacker's side, and "back" is x = 5.
    if (command.pos == "front") return base - Vec2{2 * forwards(), 0};
    if (command.pos == "back") return base + Vec2{2 * forwards(), 0};
    // Offsets are written for an attack from left to right and mirrored for the other direction; y
    // stays.
    if (command.pos == "by") return base + Vec2{offset.x * forwards(), offset.y};
    // An absolute point: neither the anchor nor the direction counts.
    if (command.pos == "to") return offset;
    return base;
}

// --- moves ---

void BCMD::_PlayMove(const CommandScript& command) {
    Object* const target = getTarget(command.target);
    if (!target) return;
    Vec3 to = getAnchorPos(command);
    // Fighters are placed by their feet, but anchors lie at chest height. For a defender standing
    // at y = 0 the anchor is y = 1.5, and taking 1.5 off again keeps the attacker on the ground.
    if (isFighter(command.target)) to.y -= CHEST;
    AnimationList.push_back(MoveTo::create(target, to, frameToSec(command.frame), command.ease));
}

void BCMD::_PlayCamera(const CommandScript& command) {
    const float time = frameToSec(command.frame);
    // The focus moves and scales the stage, not the camera, so it does not interfere with a shake.
    // The target only has to exist; the point looked at comes from the anchor.
    if (command.name == "focus" && getTarget(command.target))
        AnimationList.push_back(CloseUp::lookAt(
            cast_.battleParent.get(), getAnchorPos(command), command.scale, time, command.ease));
    if (command.name == "shake") {
        const Vec2 width{units(command.x), units(command.y)};
        // A single nonzero width picks its own axis: 10 by 0 is HORIZON, 0 by 10 is VERTICAL. Two
        // widths, or none, give ALL.
        const auto pattern = width.x != 0 && width.y == 0   ? Quake::PATTERN::HORIZON
                             : width.x == 0 && width.y != 0 ? Quake::PATTERN::VERTICAL
                                                            : Quake::PATTERN::ALL;
        const auto shake = Quake::create(cast_.innerCamera, pattern, width.x, width.y, time, command.ease);
        // It ends where it begins: at rest, also when another one still runs.
        if (cast_.innerCamera) cast_.innerCamera->setPosition({});
        // Ticked once with no time directly after the reset, so that it starts from rest before a
        // shake still running can move the camera again.
        shake->update(0);
        AnimationList.push_back(shake);
    }
}

// --- pictures ---

void BCMD::_PlayEffect(const CommandScript& command) {
    if (!getTarget(command.target)) return;
    Vec3 place = getAnchorPos(command);
    // Smaller z is nearer to the viewer. The named layers lie 2.5 units before and behind the
    // figures; any other layer uses the command's own z.
    place.z = command.layer == "front" ? -2.5f : command.layer == "back" ? 2.5f : command.z;
    Object* parent = cast_.battleParent.get();
    // Such a place is already in screen coordinates, and the stage's shift and scale would falsify
    // it.
    if (isOnMap(command.anchor)) parent = nullptr;
    if (command.anchor == "camera") {
        place = SCREEN_MIDDLE;
        parent = nullptr;
    }
    Vec3 turn;
    if (command.tilerot) {
        const TilePos way = cast_.targetTile - cast_.au->tilePosition;
        // The picture points up when it is not turned, hence the 90 degrees: a target straight
        // above, (0, 1), gives 90 - 90 = 0, and one to the right, (1, 0), gives -90.
        turn.z = std::atan2(float(way.y), float(way.x)) * 180 / std::numbers::pi_v<float> - 90;
    }
    CEffectManager& effects = *CEffectManager::I();
    const int id = command.loop ? 0
                                : effects.shotEffect("effect/battle/" + command.name,
                                      command.type.empty() ? command.name : command.type, command.anime,
                                      place, Vec3(forwards(), 1, 1) * command.scale, turn, parent, {}, 0);
    // Kept so that later commands can use the id as target or anchor. The same id again replaces
    // the older entry.
    m_Effects[command.id] = effects.getEffectObject(id);
}

void BCMD::_PlayCutin(const CommandScript& command) {
    // The first hit supplies the skill's id, so without any hit there is no cut-in.
    if (!cast_.au || cast_.battleProcessList.empty()) return;
    objCutin = cast_.cutin.make(&CBattleInnerManager::I()->object());
    if (auto* cutin = objCutin ? objCutin->get<SkillCutin>() : nullptr)
        cutin->cutinStart(command.name, cast_.au->resourceId, cast_.battleProcessList[0].skill->id,
            cast_.au->element, cast_.leftToRight);
}

void BCMD::_PlayAnime(const CommandScript& command) {
    // Acts on the attacker's figure whatever the target says. Zero times stands for endless
    // repetition.
    const int times = command.loop ? 0 : 1;
    AnimationList.push_back(command.name.empty() ? ChangeEffectAnim::create(cast_.ago, command.index, times)
                                                 : ChangeEffectAnim::create(cast_.ago, command.name, times));
    Vel::C::LOG("Animation:" + command.name);
}

void BCMD::_PlayDamage(const CommandScript& command) {
    Object* const target = getTarget(command.target);
    const auto& hits = cast_.battleProcessList;
    // Hits are counted from 1, and 0 means the first as well: 0 and 1 give index 0, 3 gives index
    // 2. A number beyond the list shows nothing.
    const int number = command.count == 0 ? 0 : command.count - 1;
    if (command.name != "number" || !target || number < 0 || number >= int(hits.size())) return;
    const auto& hit = hits[size_t(number)];
    if (hit.type == EFFECT_TYPE::HEAL && hit.param == 0) return;

    const HitLook look = hitLook(hit.type, hit.param, true);
    shootDamageNumber(
        look, getAnchorPos(command), isOnMap(command.anchor) ? nullptr : cast_.battleParent.get());
    soundDefence(look.reaction);
    // The rules have already applied all hits, so the panel runs to the final hit points with the
    // first number of several.
    if (cast_.db) cast_.db->UpdateStatusTo("hp", hit.defence->hp, 0.3f);
    auto* const onMap =
        isFighter(command.target) ? nullptr : CBattleUnitBase::of(getTargetUnit(command.target));
    // The defender is dead in the rules from the first hit on; only the last one may make it fall.
    const bool falls = hit.isLast && hit.defence->dead();
    // Creates an empty entry at a figure's first hit. A reaction that is ended here stays in
    // AnimationList, where it is skipped.
    NodeRef& reaction = reactions_[target];
    if (reaction) reaction->End(); // or its figure would rest in the middle of the next one
    reaction =
        onMap ? reactOnMap(*onMap, look.reaction, falls) : reactInCloseUp(target, look.reaction, falls);
    AnimationList.push_back(reaction);
}

void BCMD::_PlayFlush(const CommandScript& command) {
    if (command.target != "back" && command.target != "front") return;
    Object* const layer = cast_.battleParent ? cast_.battleParent->find(command.target + "_color") : nullptr;
    if (!layer) return;
    const engine::Color clear = command.color.withAlpha(0);
    // Starts from the same colour fully transparent, so that only the alpha changes while fading.
    Paint(layer, {Paint::SPRITE}).setColor(clear);
    // The frame count covers the whole flash: with 30 frames, 5 in and 10 out, the colour is held
    // for 15, half a second.
    AnimationList.push_back(Sequence::create({
        ColorTo::create(layer, command.color, frameToSec(command.in_frame)),
        Wait::create(frameToSec(command.frame - command.out_frame - command.in_frame)),
        ColorTo::create(layer, clear, frameToSec(command.out_frame)),
    }));
    Vel::C::LOG("Flush:" + command.target);
}

void BCMD::_PlayBg(const CommandScript& command) {
    if (!cast_.bg) return;
    if (command.name == "show") cast_.bg->setActive(true);
    if (command.name == "hide") cast_.bg->setActive(false);
}

// --- sounds ---

void BCMD::_PlayVoice(const CommandScript& command) {
    const Combatant* const unit = isFighter(command.target) ? getTargetUnit(command.target) : nullptr;
    if (!unit) return;
    // The voice is found by the first eight characters of the resource id: "abcdefgh01" becomes
    // "abcdefgh10". A shorter id leaves only the "10".
    const std::string character = unit->resourceId.size() < 8 ? "" : unit->resourceId.substr(0, 8);
    CAudio::I()->playVoice(character + "10", command.name);
}

void BCMD::_PlaySE(const CommandScript& command) {
    CAudio::I()->playSE(command.name);
}

// The other commands of its frame are still played.
void BCMD::_PlayEnd() {
    End();
    // The cut-in is made under the inner manager's object and has no node in AnimationList, so it
    // has to be removed here.
    if (objCutin) objCutin->destroy();
}

} // namespace Vel
