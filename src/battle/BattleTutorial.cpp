/*
 * The tutorial's entry points, for its steps, phase, focus and taps. Each passes to toCome(), and
 * the two getters follow it with a default value: false for the tap interaction, a
 * default-constructed TilePos for the tile.
 */
#include "battle/BattleTutorial.h"

#include "battle/rules/ToCome.h"

void BattleTutorial::initializeTutorial() {
    toCome();
}

void BattleTutorial::checkTutorial() {
    toCome();
}

void BattleTutorial::showNextTutorial() {
    toCome();
}

void BattleTutorial::SetPhase(BattleState::PHASE) {
    toCome();
}

void BattleTutorial::SetFocus(int) {
    toCome();
}

void BattleTutorial::TutorialMysteryReady(int) {
    toCome();
}

void BattleTutorial::ChargeAllMyteryCount() {
    toCome();
}

void BattleTutorial::SetTapInteraction(bool) {
    toCome();
}

bool BattleTutorial::GetTapInteraction() const {
    toCome();
    return {};
}

TilePos BattleTutorial::GetAvailableTilePos() const {
    toCome();
    return {};
}
