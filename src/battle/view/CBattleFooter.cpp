/*
 * Passes state into the battle's footer and button presses out of it. The battle sets counts, time
 * and button states through the setters, which pass over scene references that are empty; presses
 * go on to the parts of CBattleInnerManager. created() registers the footer, so that I() finds it.
 * The gauge is worked out from userTeam and reads as empty until setUserTeam() has been called:
 * resetAllMysteryGauge() jumps to the present value, while changeAllmysteryCount() returns a node
 * that runs there.
 */
#include "battle/view/CBattleFooter.h"

#include "battle/CBattleInnerManager.h"
#include "battle/rules/CBattleTeam.h"
#include "shell/dialogs/Confirm.h"
#include "toolkit/CMSG.h"
#include "toolkit/Format.h"
#include "toolkit/Maths.h"
#include "toolkit/Parts.h"
#include "toolkit/action/Sequence.h"
#include "toolkit/action/Tweens.h"

using PHASE = BattleState::PHASE;

namespace {

constexpr float TIMER_WIDTH = 308;
constexpr engine::Vec2 MYSTERY_SIZE{170, 146}; // of the full gauge

void setPressable(const engine::Ref<engine::Object>& button, bool isPressable) {
    if (auto* pressed = button ? button->get<engine::Button>() : nullptr)
        pressed->setInteractable(isPressable);
}

void writeCount(const engine::Ref<engine::Lettering>& place, int count) {
    if (place) place->text = Vel::formatNumber(count, "000");
}

} // namespace

void CBattleFooter::created() {
    engine::Newest<CBattleFooter>::set(*this);
}

// --- what the battle sets ---

void CBattleFooter::EnableMenuButton(bool on) {
    setPressable(buttonMenu, on);
}

void CBattleFooter::EnableTurnEndButton(bool on) {
    setPressable(buttonTurnEnd, on);
}

void CBattleFooter::enableAutoButton(bool on) {
    setPressable(buttonAuto, on);
}

void CBattleFooter::enableChangeFormationButton(bool on) {
    setPressable(buttonChangeUnit, on);
}

void CBattleFooter::enableDangerAreaButton(bool on) {
    setPressable(buttonDanger, on);
}

void CBattleFooter::changeButtonAutoOn(bool isAuto) {
    if (buttonAuto) buttonAuto->setActive(!isAuto);
}

void CBattleFooter::setAllMysteryButtonEnable(bool enable) {
    // This object stands for the locked state, so it is shown exactly when the button is not
    // enabled.
    if (disableAllMysteryButton) disableAllMysteryButton->setActive(!enable);
}

void CBattleFooter::setTurnCount(int count) {
    writeCount(turnCount, count);
}

void CBattleFooter::setTreasureCount(int count) {
    writeCount(treasureCount, count);
}

void CBattleFooter::setTimer(float now, float max) {
    // A max of 0 gives an empty bar instead of a division by zero. With 30 of 120 left the width
    // is 0.25 * 308 = 77; the clamp keeps it between 0 and 308.
    if (timer) timer->setSize({max > 0 ? Vel::C::clamp(now / max, 0, 1) * TIMER_WIDTH : 0, timer->size().y});
}

// --- the gauge of the all-mystery ---

const CTSkillData* CBattleFooter::allMystery() const {
    const Combatant* const leader = userTeam ? userTeam->leaderUnit : nullptr;
    return leader ? leader->allMysterySkill() : nullptr;
}

float CBattleFooter::allMysteryRate() const {
    const CTSkillData* const skill = allMystery();
    if (!skill) return 0;
    // A skill that needs no count is full from the start; 3 of 8 gives 0.375. userTeam can't be
    // null here, since allMystery() found the skill through it.
    return skill->count > 0 ? Vel::C::clamp(float(userTeam->allMysteryCount) / float(skill->count), 0, 1) : 1;
}

void CBattleFooter::resetAllMysteryGauge() {
    // Pressable as soon as the leader has such a skill, however full the gauge is.
    setPressable(allMysteryButton, allMystery());
    if (!allMysteryButton) return;
    const float rate = allMysteryRate();
    // Rounded down, so that 100% appears only when the gauge is really full: 0.999 still shows
    // 99%.
    parts::write(*allMysteryButton, "Text", std::to_string(Vel::C::floor(rate * 100)) + "%");
    if (engine::Object* mask = allMysteryButton->find("Mask"))
        mask->setSize({MYSTERY_SIZE.x, MYSTERY_SIZE.y * rate});
}

Vel::NodeRef CBattleFooter::changeAllmysteryCount() {
    // An empty sequence stands in when there is nothing to run, so that the caller gets a node in
    // either case.
    if (!allMystery() || !allMysteryButton) return Vel::Sequence::create();
    constexpr float seconds = 0.3f;
    const float rate = allMysteryRate();
    engine::Object* const text = allMysteryButton->find("Text");
    // The number on show is where the count starts: "37%" loses its sign and is read as 37. Text
    // that is no number starts from 0.
    std::string shown = text->get<engine::Lettering>()->text;
    std::erase(shown, '%');
    return Vel::Spawn::create({
        Vel::SizeTo::create(allMysteryButton->find("Mask"), {MYSTERY_SIZE.x, MYSTERY_SIZE.y * rate}, seconds),
        Vel::NumberTo::create(
            text, engine::parseNumber<int>(shown).value_or(0), Vel::C::floor(rate * 100), seconds, "##0\\%"),
    });
}

// --- its buttons ---

void CBattleFooter::showOption() {
    CBattleInnerManager::I()->menu.showOptionMenu();
}

void CBattleFooter::showTurnEnd() {
    // Auto play may end the turn below the question. Then the answer is not meant for the next one.
    const int turn = CBattleInnerManager::I()->m_nTurnCount;
    confirm(CMSG::T("BATTLE_POPUP_END_TURN_TITLE"), CMSG::T("BATTLE_POPUP_END_TURN_MESSAGE"), then([turn] {
        // Looked up again instead of captured, as the battle may be gone when the answer comes.
        auto* const battle = CBattleInnerManager::I();
        if (battle && battle->m_nTurnCount == turn) battle->turns.TurnEnd();
    }));
}

void CBattleFooter::buttonUnitDetail() {
    CBattleInnerManager::I()->menu.showDeckCheck();
}

void CBattleFooter::buttonDangerArea() {
    CBattleInnerManager::I()->colors.showDangerArea();
}

void CBattleFooter::buttonChengeFormation() {
    CBattleInnerManager& battle = *CBattleInnerManager::I();
    // One button opens and closes the change of formation. The phase is read before either call,
    // because the answer is needed again afterwards. If the change is refused, the other buttons
    // stay as they are.
    const bool isOver = battle.isPhase(PHASE::USER_RESET_FORMATION);
    if (isOver)
        battle.formation.endChangeFormaion();
    else if (!battle.formation.IntoChangeFormaion())
        return;
    // Ending the turn and auto play are locked while the formation changes, and free again on the
    // press that closes it.
    EnableTurnEndButton(isOver);
    enableAutoButton(isOver);
}

void CBattleFooter::buttonAutoOn() {
    CBattleInnerManager::I()->menu.buttonRecommend();
}

void CBattleFooter::DoAllMystery() {
    CBattleInnerManager::I()->mystery.DoAllMystery();
}
