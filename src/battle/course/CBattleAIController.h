// The computer player of one side: the enemies', and the player's own in auto play.
//
// It plays a turn action by action. It chooses a unit by lot, makes up many things at random that the
// unit could do, scores each by what it would bring (see rules/ai/Scoring.h), and carries out the best one.
#pragma once

#include "battle/rules/ai/EvalAction.h"
#include "toolkit/action/Action.h"

class CBattleInnerManager;
class CBattleUnitBase;

class CBattleAIController : public Vel::Action {
public:
    using EvalUnit = ::EvalUnit;
    using EvalTeam = ::EvalTeam;
    using EvalAction = ::EvalAction;
    using ShortestPath = ::ShortestPath;
    using SPath = ::SPath;

    // Once for each battle. The ids name the weights by which each side chooses who acts next.
    void initTeam(
        CBattleTeam& own, CBattleTeam& other, const std::string& ownMove, const std::string& otherMove);

    // Begins to play the side's turn. (start() is the hook that every component has.)
    void startTurn();

    // Goes on with the next unit after each action. Switching it off lets the present action end; switching
    // it on begins nothing, since only the turn knows when it may.
    void setONOFF(bool on) { m_bSwitch = on; }
    bool isON() const { return m_bSwitch; }
    bool isActive() const { return m_bActive; } // playing now
    bool isEnd() const { return m_bisEnd; }     // the side's turn is over
    // Ends at once, in the middle of whatever it does.
    void stop();

    void frame() override;
    REFLECT(CBattleAIController)

private:
    enum class PHASE {
        NONE,
        IN_TURN_START,
        SHORTEST_PATH,
        START_EVALUATION,
        IN_EVALUATION,
        PRE_ACTION,
        DECIDE_ACTOR,
        MOVE_ACTION,
        IN_ACTION,
        WAIT_ACTION,
        END_ACTION,
        IN_TURN_END,
        TUTORIAL
    };

    void PhaseInTurnStart();
    void PhaseShortestPath();
    void PhasePreAction();
    void PhaseTutorial();
    void PhaseMoveAction();
    void PhaseInAction();
    void PhaseEndAction();
    void handBack(); // to the player, or to the turn
    void endTurn();

    void refreshTeams();
    engine::Routine startEvaluation();
    CBattleUnitBase& actor() const;

    PHASE m_ePhase = PHASE::NONE;
    bool m_bActive = false, m_bSwitch = false, m_bisEnd = false;
    EvalTeam myTeam, otherTeam;
    ShortestPath shortestPath;
    EvalAction decideEvalAction; // what the present unit does
};
