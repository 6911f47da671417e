/*
 * Keeps a guided battle in WAIT while the guide's object is in charge, and writes the guide's
 * wishes straight into the battle's phase, selection and mystery counts. initializeTutorial comes
 * first: it creates the object that showNextTutorial sends to, and resets the step that
 * GetAvailableTilePos reads. The battle leaves WAIT when the guide sets another phase.
 */
#include "battle/course/BattleTutorial.h"

#include "battle/CBattleInnerManager.h"
#include "battle/view/CBattleFooter.h"
#include "shell/dialogs/CCardStatusView.h"
#include "shell/effects/CEffectManager.h"
#include "shell/overlay/COverlayManager.h"

using PHASE = BattleState::PHASE;

void BattleTutorial::initializeTutorial() {
    battle.m_ePhase = PHASE::WAIT;
    currentTutorialStep = 0;
    battle.m_nTurnCount = 1; // the guide leads right into the first turn
    CBattleFooter::I()->setTurnCount(battle.m_nTurnCount);
    TutorialObject = COverlayManager::I()->ShowTutorialUI();
    CEffectManager::I()->setOffTouch(); // the guide takes the touches
}

void BattleTutorial::checkTutorial() {
    battle.m_ePhase = PHASE::WAIT;
    showNextTutorial();
}

void BattleTutorial::showNextTutorial() {
    if (TutorialObject) TutorialObject->send("ShowNext");
}

// --- for the guide ---

void BattleTutorial::SetPhase(PHASE phase) {
    if (battle.isTutorial()) battle.m_ePhase = phase;
}

void BattleTutorial::SetFocus(int index) {
    // An index outside the player's units changes nothing, so the earlier selection stays.
    if (index < 0 || size_t(index) >= battle.m_UserUnits.size()) return;
    CBattleUserUnit* const unit = battle.m_UserUnits[size_t(index)].get();
    battle.selection.m_SelectedActUnit = unit;
    CCardStatusView::ChangeStatusSingle(&battle.m_UserTeam, unit);
}

void BattleTutorial::TutorialMysteryReady(int index) {
    if (index < 0 || size_t(index) >= battle.m_UserUnits.size()) return;
    battle.m_UserUnits[size_t(index)]->MysteryCountUp(100);
    SetFocus(index);
}

void BattleTutorial::ChargeAllMyteryCount() {
    const Combatant* const leader = battle.m_UserTeam.leaderUnit;
    // The team's counter is set to exactly the count of the leader's skill, so a leader without
    // such a skill leaves it alone.
    if (battle.playerTutorialFlag == TUTORIAL_FLAG::BATTLE2 && leader && leader->allMysterySkill())
        battle.m_UserTeam.setAllMysteryCount(leader->allMysterySkill()->count);
}

void BattleTutorial::SetTapInteraction(bool on) {
    battle.selection.enableUnitSelect = on;
}

bool BattleTutorial::GetTapInteraction() const {
    return battle.selection.enableUnitSelect;
}

TilePos BattleTutorial::GetAvailableTilePos() const {
    static const std::vector<TilePos> BATTLE1{{2, 3}, {3, 4}, {3, 3}, {3, 4}}, BATTLE2{{2, 1}};
    if (!TutorialObject) return {};
    const auto& steps = battle.playerTutorialFlag == TUTORIAL_FLAG::BATTLE2 ? BATTLE2 : BATTLE1;
    // In the first battle step 0 gives (2, 3) and step 3 gives (3, 4). Step 4 is past the four
    // entries and gives the empty position, which frees the choice again.
    return size_t(currentTutorialStep) < steps.size() ? steps[size_t(currentTutorialStep)] : TilePos{};
}
