// Carries the battle from phase to phase: the turns of both sides, with their banners, time limit and
// effects.
#pragma once

#include "toolkit/action/Sequence.h"

class CBattleInnerManager;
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

    // The player's turn begins anew after a change of formation: what its beginning sets off has happened.
    bool isBegunAnew = false;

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

    // What both sides' turns begin and end with. The end is applied now; the node shows it.
    void beginTurn(const CBattleTeam& own, const CBattleTeam& other);
    Vel::NodeRef endTurn(const CBattleTeam& own, const CBattleTeam& other);

    // The side gets ready while the banner plays; nothing can be touched until then.
    void playTurnBanner(const CBattleTeam& side, const char* animation, std::function<void()> ended);

    bool isAutoDue() const;
    int countFinishedUnits() const; // of the player's: dead, or done with this turn
    void resetTimeLimit();
    bool isTimeOver(); // counts down, when there is a limit

    float m_UserTimeLimit = 0; // seconds left
    CBattleInnerManager& battle;
};
