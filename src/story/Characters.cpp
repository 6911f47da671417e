// The commands of a story that bring characters onto the stage and move them about.
#include "data/CData.h"
#include "data/Unit.h"
#include "net/CResource.h"
#include "shell/character/CharacterImageController.h"
#include "story/CScenarioManager.h"
#include "toolkit/Parts.h"
#include "toolkit/action/Sequence.h"
#include "toolkit/action/Steps.h"
#include "toolkit/action/Tweens.h"

#include <algorithm>

using engine::Vec3;
using Vel::Ease;

namespace {

// Where "slide" leads to, and by how much "Rmove" moves each slot.
constexpr Vec3 CHARACTER_POS[] = {
    {134, -455}, {0, -455}, {-200, -455}, {200, -455}, {-750, -455}, {750, -455}};
constexpr Vec3 CHARACTER_RETURN[] = {{0, 0, 0}, {0, -455, 50}, {-200, -455, 50}, {200, -455, 50}};

// The character id with which a script empties a slot.
constexpr const char* NOBODY = "0";

// Needs a slot with a child "center" that carries the controller.
CharacterImageController& pictureOf(const engine::Object& chara) {
    return *chara.find("center")->get<CharacterImageController>();
}

} // namespace

// --- coming and going ---

CScenarioManager::Flow CScenarioManager::_setChara(Node node) {
    // Name and count change here at once; scaling and showing are left to the action, which reads
    // the id back from the slot's name.
    Object* const chara = slot(node.value);
    if (!chara) return GOES_ON;
    countCharacter(*chara, node.value2);
    const bool goesOn = node.value6 == "0", waits = node.value6 == "1";
    runAction(Vel::Callback::create(this, [this, chara = engine::Ref(chara), waits] {
        Chara_scale(*chara, chara->name());
        showCharacter(*chara);
        if (waits) ShowNextNode();
    }));
    // With "0" the next command follows at once, with "1" the action plays on after showing the
    // character, and anything else waits for a tap.
    return goesOn ? GOES_ON : waits ? WAITS : waitForTap();
}

// Whoever leaves makes room, and whoever comes into an empty slot takes it. A slot that was left stays
// visible, so the next one there isn't counted.
void CScenarioManager::countCharacter(Object& chara, const Text& characterId) {
    // Has to run before showCharacter, which makes the slot active: whether a newcomer counts
    // depends on the slot still being hidden.
    chara.setName(characterId);
    if (characterId == NOBODY)
        --count_Chr;
    else if (&chara != charaParents[0] && !chara.isActiveSelf())
        ++count_Chr;
    // Emptying a slot on an empty stage would give -1; the count stays within the three slots that
    // speak.
    count_Chr = std::clamp(count_Chr, 0, 3);
}

// The more there are on the stage, the smaller they stand.
void CScenarioManager::Chara_scale(Object& chara, const Text& characterId) {
    // Someone alone in slot 1 stands at full size. With three, or with two while slot 1 is
    // visible, the scale is 0.85 and x depends on the slot: the second to come, in slot 3, gets
    // 0.85 and (50, 35). Other cases keep 0.92 and (0, 35). Only the slot passed in changes.
    if (characterId == NOBODY || count_Chr == 0) return;
    const bool isFirst = &chara == charaParents[1], hasFirst = charaParents[1]->isActiveSelf();
    float scale = 0.92f;
    Vec3 center{0, 35};
    if (count_Chr == 1 && isFirst) {
        scale = 1;
        center = {0, -10};
    } else if (count_Chr == 3 || (count_Chr == 2 && hasFirst)) {
        scale = 0.85f;
        center.x = &chara == charaParents[3] ? 50 : &chara == charaParents[2] ? -10 : 20;
    }
    chara.find("center")->setPosition(center);

    // Body and face are separate pictures; the same scale and place for both keeps the face on the
    // body.
    for (const char* part : {"center/body", "center/face"}) {
        chara.find(part)->setScale({scale, scale, scale});
        chara.find(part)->setPosition(CharacterImageController::centred(characterId));
    }
}

void CScenarioManager::showCharacter(Object& chara) {
    pictureOf(chara).setResource(chara.name(), CHARA_FACE::NORMAL);
    pictureOf(chara).setColor({1, 1, 1, 1});
    chara.setActive(true);
    // Comes after setActive, since the character shown may be the one in slot 0.
    chr_BG->setActive(charaParents[0]->isActiveSelf());
}

CScenarioManager::Flow CScenarioManager::_setPluralChara(Node node) {
    // Both calls stand outside the condition, as || would skip the second once the first had
    // succeeded. One usable slot is enough to wait, because its sequence plays on.
    const bool first = setCharaDictionary(node.value, node.value2);
    const bool second = setCharaDictionary(node.value5, node.value6);
    return first || second ? WAITS : GOES_ON;
}

// Whoever of the two is there first plays on: a newcomer at once, so that the line comes with them.
bool CScenarioManager::setCharaDictionary(const Text& place, const Text& characterId) {
    Object* const chara = slot(place);
    if (!chara) return false;
    // Taken before countCharacter, so that the sequence can tell a newcomer from a change within a
    // slot.
    const int before = count_Chr;
    countCharacter(*chara, characterId);
    // Plays on only while the story still stands at this command, so the sequence of the other
    // character can't skip a command.
    const auto goOnIf = [this, here = m_nNowNodeIndex](auto holds) {
        return Vel::Callback::create(this, [this, here, holds] {
            if (here == m_nNowNodeIndex && holds()) ShowNextNode();
        });
    };
    // A newcomer on an empty stage has before 0 and a count of 1, so the first check plays on
    // ahead of showCharacter. Replacing someone leaves the count equal, and the last check plays
    // on once the new picture is there.
    runAction(Vel::Sequence::create({
        goOnIf([this, before] { return count_Chr != before; }),
        Vel::Callback::create(this, [this, chara = engine::Ref(chara)] { showCharacter(*chara); }),
        goOnIf([this, before] { return count_Chr == before; }),
    }));
    return true;
}

CScenarioManager::Flow CScenarioManager::_setFace(Node node) {
    setEnableTouch(true);
    if (const Object* chara = slot(node.value))
        pictureOf(*chara).setResource(node.value2, CHARA_FACE::NORMAL);
    return GOES_ON;
}

// Changes the picture of the body alone and leaves the face, while _setFace goes through the
// controller.
CScenarioManager::Flow CScenarioManager::_setBody(Node node) {
    if (const Object* chara = slot(node.value))
        parts::setPicture(
            *chara, "center/body", CResource::I()->getCharacterSprite(node.value2, CHARA_FACE::NORMAL));
    return GOES_ON;
}

// --- movements ---

CScenarioManager::Flow CScenarioManager::_charaMove(Node node) {
    Object* const chara = slot(node.value);
    const auto way = number(node.value2);
    const auto time = duration(node.value3);
    if (!chara || !way || !time) return GOES_ON;
    // Counted from where the character stands, so moves add up: "-100" twice ends 200 further
    // left.
    return goOnAfter({Vel::MoveBy::create(chara, {float(*way), 0}, *time)});
}

CScenarioManager::Flow CScenarioManager::_charaResetMove(Node node) {
    Object* const chara = slot(node.value);
    const auto time = duration(node.value2);
    if (!chara || !time) return GOES_ON;
    // Relies on slot() giving only members of charaParents; for another object the index would be
    // 4, past the end of CHARACTER_RETURN.
    const auto index = std::ranges::find(charaParents, chara) - charaParents.begin();
    return goOnAfter({Vel::MoveBy::create(chara, CHARACTER_RETURN[index], *time)});
}

CScenarioManager::Flow CScenarioManager::_setSlide(Node node) {
    setEnableTouch(false);
    Object* const chara = slot(node.value);
    const auto place = number(node.value2);
    const auto time = duration(node.value3);
    // The range also guards the index into CHARACTER_POS: "3" leads to (200, -455), while "0" and
    // "6" are turned down.
    if (!chara || !place || *place < 1 || *place > 5 || !time) return GOES_ON;
    // The end step gives back the touch that was switched off above.
    return goOnAfter(
        {Vel::MoveTo::create(chara, CHARACTER_POS[*place], *time)}, [this] { setEnableTouch(true); });
}

CScenarioManager::Flow CScenarioManager::_setZoom(Node node) {
    Object* const chara = slot(node.value);
    if (!chara) return GOES_ON;
    // "1" enlarges to 1.5 and "2" to 1.8, each lowered to its own y; any other value brings back
    // scale 1 and y 0. The x becomes 0 in every case, whatever the slot.
    const float scale = node.value2 == "1" ? 1.5f : node.value2 == "2" ? 1.8f : 1;
    const float y = node.value2 == "1" ? -456 : node.value2 == "2" ? -735 : 0;
    return goOnAfter({Vel::Spawn::create(
        {Vel::ScaleTo::create(chara, {scale, scale, scale}, 0), Vel::MoveTo::create(chara, {0, y}, 0)})});
}

// A negative height makes the bounce a dip: 20 down, then back up.
CScenarioManager::Flow CScenarioManager::_setUnn(Node node) {
    return bounce(slot(node.value), -20, duration(node.value2));
}

CScenarioManager::Flow CScenarioManager::_setPyon(Node node) {
    static constexpr float HEIGHTS[] = {10, 20, 25, 30};
    // Code "2" gives 25 up and 25 down, each way taking value3. An unknown code gives height 0:
    // nothing moves, but the story still waits for both steps.
    const int code = number(node.value2).value_or(-1);
    return bounce(slot(node.value), code >= 0 && code < 4 ? HEIGHTS[code] : 0, duration(node.value3));
}

// Two opposite moves of equal size, so the character ends where it began. The time given is for
// one way; the whole takes twice as long.
CScenarioManager::Flow CScenarioManager::bounce(Object* chara, float height, std::optional<float> half) {
    if (!chara || !half) return GOES_ON;
    // Only after the check, so a command that is turned down leaves touch as it was.
    setEnableTouch(false);
    return goOnAfter({Vel::MoveBy::create(chara, {0, height}, *half, Ease::QUAD_OUT),
        Vel::MoveBy::create(chara, {0, -height}, *half, Ease::QUAD_OUT)});
}

// --- who stands in front ---

CScenarioManager::Flow CScenarioManager::_setLayer(Node node) {
    Object* const chara = slot(node.value);
    const auto place = number(node.value2);
    if (chara && place) chara->setSiblingIndex(*place);
    return GOES_ON;
}

CScenarioManager::Flow CScenarioManager::_setAllLayer(Node node) {
    const Text* const places[] = {&node.value, &node.value2, &node.value3};
    // Slots 1 to 3 in this order; an argument that is no number leaves its slot where it is, and
    // slot 0 is not touched.
    for (size_t i = 0; i < 3; ++i)
        if (const auto place = number(*places[i])) charaParents[i + 1]->setSiblingIndex(*place);
    return GOES_ON;
}
