/*
 * Makes sprite effects from templates and keeps each placed one in m_Effects under a rising id
 * until it ends, is hidden or loses its object. place only makes the object and its entry; begin
 * finds the player and starts it, as a rule in lateFrame, so a caller has time to set pictures or
 * a frame loop first. frame then looks for those that are over, removes them and calls back. A
 * callback may itself place or hide effects, so entries are found again by id and callbacks are
 * taken out before they run.
 */
#include "shell/effects/CEffectManager.h"

#include "data/CData.h"
#include "engine/touch/Input.h"
#include "engine/ui/Button.h"
#include "net/CResource.h"
#include "shell/effects/CEffectChild.h"
#include "toolkit/Log.h"

using engine::Object;

namespace {

constexpr float EffectScale = 0.01f; // an animation's unit is a pixel

struct Name {
    std::string bundle, asset;
};

// Both tables follow the order of the enum, so a new effect needs its row at the same place. The
// effect must have passed exists.
Name nameOf(CEffectManager::E effect) {
    static const Name NAMES[] = {{"touch", "touch"}, {"effect/battle/beam01", "beam"},
        {"effect/battle/damage", "damage"}, {"effect/battle/critical", "critical"}, {"effect/home/bg", "bg"},
        {"effect/home/gacha", "gacha"}, {"effect/home/gacha", "star"}, {"effect/home/scratch", "scratch"},
        {"effect/home/scratch", "radial_light"}};
    static const std::string EMOTIONS[] = {"angry", "annoy", "anxiety", "eerie", "exclamation", "flowers",
        "heart", "magic", "notes", "notes02", "notice", "question", "shine", "silence", "surprise", "sweat",
        "unclear", "unifla", "upset"};
    if (effect < CEffectManager::E_ANGRY) return NAMES[effect];
    // E_HEART_R is 34 and E_ANGRY_R is 28, so the emotion is 6 and the asset "effect_heart_r"; the
    // plain E_HEART, 15 - 9, finds the same row without the suffix.
    const bool mirrored = effect >= CEffectManager::E_ANGRY_R;
    const int emotion = effect - (mirrored ? CEffectManager::E_ANGRY_R : CEffectManager::E_ANGRY);
    return {"scenario_effects", "effect_" + EMOTIONS[emotion] + (mirrored ? "_r" : "")};
}

bool exists(CEffectManager::E effect) {
    return effect >= 0 && effect < CEffectManager::NUM;
}

} // namespace

void CEffectManager::start() {
    engine::Newest<CEffectManager>::set(*this);
}

// --- placing ---

CEffectManager::Template CEffectManager::find(const Text& bundle, const Text& asset) {
    return CResource::I() ? CResource::I()->getAnimationObject(bundle, asset) : Template();
}

CEffectManager::Template CEffectManager::find(E effect) {
    const Name name = nameOf(effect);
    return find(name.bundle, name.asset);
}

// A number outside the enum gives 0 here and -1 from showEffect, without a call back.
int CEffectManager::shotEffect(E effect, Vec3 position, Vec3 scale, int index, onEffectEndCallback ended) {
    return exists(effect) ? shotEffect(find(effect), position, scale, index, ended, FRONT) : 0;
}

int CEffectManager::showEffect(E effect, Vec3 position, int index, onEffectEndCallback ended) {
    return exists(effect) ? showEffect(find(effect), position, index, ended) : -1;
}

// The object gets no entry in m_Effects, so neither frame nor hideEffect touches it. Only the
// scale is set as place would set it.
Object* CEffectManager::create(E effect, Vec3 position, Object* parent) {
    if (!exists(effect)) return nullptr;
    Object* made = find(effect).make(parent, position);
    if (made) made->setScale(Vec3(1, 1, 1) * EffectScale);
    return made;
}

int CEffectManager::place(
    const Template& kind, const Place& place, Motion motion, bool loop, onEffectEndCallback ended) {
    Object* made = kind.make(place.parent ? place.parent : &object(), place.position);
    if (!made) {
        Vel::C::LOG_E("animationObj == null");
        ended(0);
        return 0;
    }
    if (!motion.name.empty()) made->setName(motion.name);
    made->setScale(place.scale * EffectScale);
    if (place.rotation) made->setRotation(*place.rotation);
    if (place.layer) made->setLayer(*place.layer);

    CEffect effect{made, std::move(motion), loop, std::move(ended)};
    // Frames held by the template itself become the first frame loop; setFrameLoop can replace
    // them before the effect begins.
    if (const auto* held = made->get<CEffectChild>()) effect.frameLoop = {held->loopStart, held->loopEnd};
    m_Effects.emplace(EFFECT_INDEX, std::move(effect));
    // Ids are not used again, so an old one finds nothing rather than a later effect.
    return EFFECT_INDEX++;
}

// --- playing ---

CEffectManager::CEffect* CEffectManager::effect(int id) {
    const auto found = m_Effects.find(id);
    return found == m_Effects.end() ? nullptr : &found->second;
}

// Can be called again at will: once root is set it returns. Only direct children are searched, and
// the first with a player is taken. While there is none, each later call looks again.
void CEffectManager::begin(int id, CEffect& effect) {
    if (effect.root || !effect.obj) return;
    for (Object* child : effect.obj->children())
        if (auto* player = child->get<engine::AnimationPlayer>()) {
            effect.root = player;
            // For play, 0 times means without end.
            const int times = effect.loop ? 0 : 1;
            const auto& [index, name] = effect.motion;
            if (!(index < 0 ? player->play(name, times) : player->play(index, times))) {
                Vel::C::LOG_E(
                    effect.obj->path() + ": no animation " + (index < 0 ? name : std::to_string(index)));
                player->stop(); // one that was to play once has ended then, and who waits for it goes on
            }
            // The pictures are handed over just this once, which is why setSwapImage has no effect
            // later.
            for (const auto& [number, texture] : effect.swapImages) player->setTexture(number, texture);
            return holdFrameLoop(id, effect);
        }
}

// Brings the player in line with frameLoop, whether that was set, changed or taken away. Before
// the effect has begun it does nothing, and begin calls it then.
void CEffectManager::holdFrameLoop(int id, CEffect& effect) {
    if (!effect.root) return;
    if (!effect.frameLoop) return effect.root->endLoop();
    const auto reached = [this, id] {
        // The effect may be gone by then, hence the search by id. The exchange empties the
        // callback before it runs, so it comes once though the loop goes on, and it may hide its
        // own effect.
        if (CEffect* effect = this->effect(id)) std::exchange(effect->callback, {})(id);
    };
    effect.root->loopBetween(effect.frameLoop->first, effect.frameLoop->second, then(reached));
}

// Starts the current animation anew to change how often it plays, then jumps to the frame and sets
// the frame loop again.
void CEffectManager::playFrom(int id, CEffect& effect, int frame, int times) {
    if (!effect.root || !effect.root->play(effect.root->current(), times)) return;
    effect.root->setFrameNumber(frame);
    holdFrameLoop(id, effect);
}

void CEffectManager::frame() {
    Action::frame();
    // update erases entries and its callbacks may add some, so the walk goes over a copy of the
    // ids. An effect that a callback places here is begun by lateFrame.
    std::vector<int> ids;
    for (const auto& [id, effect] : m_Effects) ids.push_back(id);
    for (const int id : ids) update(id);
    updateTouches();
}

// What was placed later in the frame begins in it, too: often it follows something that has gone.
void CEffectManager::lateFrame() {
    Action::lateFrame();
    for (auto& [id, effect] : m_Effects) {
        begin(id, effect);
        if (!effect.root) continue;
        Object& player = effect.root->object();
        // Repeated in every frame, so a layer that a caller gives the effect's object later
        // reaches the player below it too.
        if (player.layer() != effect.obj->layer()) player.setLayer(effect.obj->layer());
    }
}

void CEffectManager::update(int id) {
    CEffect* effect = this->effect(id);
    if (!effect) return; // a callback hid it
    if (!effect->obj) {  // went with its parent
        // Its callback is dropped with the entry; nobody is told.
        m_Effects.erase(id);
        return;
    }
    begin(id, *effect);
    // One that is to play once, and has nothing that plays, is over too.
    if (effect->loop || (effect->root && effect->root->isPlaying())) return;
    // hideEffect erases the entry, so the callback is moved out first. When it runs, the id is
    // already free of its effect and a new one can be placed.
    const onEffectEndCallback ended = std::move(effect->callback);
    hideEffect(id, false);
    ended(id);
}

// --- by id ---

void CEffectManager::hideEffect(int id, bool reverberation) {
    CEffect* effect = this->effect(id);
    if (!effect) return;
    // The entry stays, now as one that plays once from the present frame, and update ends it and
    // calls back. One that has not begun yet will play once from its start.
    if (reverberation) {
        effect->loop = false;
        effect->frameLoop.reset();
        if (effect->root) playFrom(id, *effect, effect->root->frameNumber(), 1);
        return;
    }
    if (effect->obj) effect->obj->destroy();
    m_Effects.erase(id);
}

Object* CEffectManager::getEffectObject(int id) const {
    const auto found = m_Effects.find(id);
    return found == m_Effects.end() ? nullptr : found->second.obj.get();
}

void CEffectManager::setSwapImage(int id, std::map<int, engine::TexturePtr> images) {
    if (CEffect* effect = this->effect(id)) effect->swapImages = std::move(images);
}

void CEffectManager::setFrameLoop(int id, int start, int end, onEffectEndCallback reached) {
    CEffect* effect = this->effect(id);
    if (!effect) return;
    // Without `reached`, only a callback that an earlier frame loop brought is dropped; the
    // effect's own is kept. After a loop 10 to 20 with a callback, a loop 30 to 40 without one
    // calls nobody.
    if (reached || effect->isOfLoop) {
        effect->isOfLoop = bool(reached);
        effect->callback = std::move(reached);
    }
    effect->frameLoop = {start, end};
    holdFrameLoop(id, *effect);
}

void CEffectManager::resetFrameLoop(int id) {
    CEffect* effect = this->effect(id);
    if (!effect) return;
    effect->frameLoop.reset();
    holdFrameLoop(id, *effect);
}

void CEffectManager::setFrame(int id, int frame) {
    CEffect* effect = this->effect(id);
    if (!effect) return;
    // playFrom needs a player, so an effect placed in this frame is begun early.
    begin(id, *effect);
    // Even one from shotEffect now plays on until it is hidden, as update waits for the player to
    // stop.
    playFrom(id, *effect, frame, 0);
}

// --- taps ---

void CEffectManager::onDown(engine::Vec2 position) {
    // Made at the first tap and kept for the later ones.
    if (!m_touchEffect) m_touchEffect = Template("SpritePlay/tap/tap_Control");
    shotEffect(m_touchEffect, position * (1 / CData::PIXEL_PER_UNIT), {1, 1, 1}, 0, {}, FRONT);
}

void CEffectManager::setOnTouch(engine::Callback<void()> tapped) {
    if (!m_ScreenTouch) return;
    if (auto* button = m_ScreenTouch->get<engine::Button>()) {
        // Leaves one handler at a time: a new call replaces the one before.
        button->click.clear();
        button->click.add(engine::nobody, [tapped] {
            // The second of two quick taps was meant for what the first one has ended.
            if (!engine::Input::pointer().isSecond) tapped();
        });
    }
    m_ScreenTouch->setActive(true);
}

void CEffectManager::setOffTouch() {
    if (!m_ScreenTouch) return;
    if (auto* button = m_ScreenTouch->get<engine::Button>()) button->click.clear();
    m_ScreenTouch->setActive(false);
}
