// The two battles in which a guide teaches a new player. Where such a battle stops, the guide takes over, and
// moves it on with the operations below.
#pragma once

#include "battle/rules/BattleState.h"
#include "engine/Object.h"

class CBattleInnerManager;

class BattleTutorial {
public:
    explicit BattleTutorial(CBattleInnerManager& battle) : battle(battle) {}

    void initializeTutorial();
    void checkTutorial();    // stops the battle and hands over to the guide
    void showNextTutorial(); // its next page; nothing without a guide

    // --- for the guide; nothing outside of the guided battles ---

    void SetPhase(BattleState::PHASE phase);
    void incrementStep() { ++currentTutorialStep; }
    void SetFocus(int index);
    void TutorialMysteryReady(int index);
    void ChargeAllMyteryCount();
    void SetTapInteraction(bool on);
    bool GetTapInteraction() const;

    // The only tile to which a unit may go; (0, 0): any.
    TilePos GetAvailableTilePos() const;

private:
    engine::Ref<engine::Object> TutorialObject; // the guide
    int currentTutorialStep = 0;
    CBattleInnerManager& battle;
};
