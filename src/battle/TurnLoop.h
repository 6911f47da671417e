// Carries the battle from phase to phase: the turns of both sides, with their banners, time limit and
// effects.
#pragma once

#include "toolkit/action/Sequence.h"

#include <vector>

class CBattleInnerManager;
class CBattleUnitBase;
class CBattleTeam;

class TurnLoop {
public:
    explicit TurnLoop(CBattleInnerManager& battle) : battle(battle) {}

    // The work of the present phase.
    void frame();

    // Ends the player's turn early: units that have not acted go back to where they began. Only in the
    // player's turn; elsewhere it is ignored.
    void TurnEnd();

    // Whether the battle is decided. Then its end begins.
    bool CheckResult();

    // The computer player was switched off and has finished its action.
    void EndAIOneAction();

private:
    void PhaseTurnStart();
    void PhaseUserTurnInit();
    void PhaseUserTurn();
    void PhaseUserCheckResult();
    void PhaseUserTurnEnd();
    void PhaseEnemyTurnInit();
    void PhaseEnemyTurn();
    void PhaseEnemyTurnEnd();
    void PhaseTurnEnd();
    void PhaseWinLose();

    // A side's units get ready while the banner plays.
    Vel::NodeRef turnBanner(const CBattleTeam& side, const char* animation);
    // Tile effects, then those upon the units, applied now; the node shows them one after another.
    Vel::NodeRef turnEndEffects(const CBattleTeam& side);

    float m_UserTimeLimit = 0; // seconds left
    CBattleInnerManager& battle;
};
