/*
 * Plays a side's turn as a state machine: frame() handles the present phase, and each phase names
 * its successor. Both teams are refreshed and their ways found, then a routine scores candidates,
 * and the best one is shown, walked and carried out. IN_EVALUATION and WAIT_ACTION have no case in
 * frame(), since the routine or a callback moves them on. initTeam must come before startTurn,
 * because it sets up the teams and the path finder that the turn uses.
 */
#include "battle/course/CBattleAIController.h"

#include "battle/CBattleInnerManager.h"
#include "battle/rules/CBattleLog.h"
#include "battle/rules/WinLose.h"
#include "battle/rules/ai/Scoring.h"
#include "toolkit/Log.h"
#include "toolkit/action/Sequence.h"
#include "toolkit/action/Steps.h"

#include <algorithm>

namespace {

constexpr int CANDIDATES = 50, CANDIDATES_A_FRAME = 10;

CBattleInnerManager& battle() {
    return *CBattleInnerManager::I();
}

void mark(TilePos pos, bool isMarked) {
    FieldTile* const tile = battle().getBattleTile(pos);
    if (!tile) return;
    if (isMarked)
        tile->showSelectTile(FieldTile::SELECT_TYPE::CONTROLL_TARGET);
    else
        tile->hideSelectTile();
}

} // namespace

void CBattleAIController::initTeam(
    CBattleTeam& own, CBattleTeam& other, const std::string& ownMove, const std::string& otherMove) {
    stop();
    m_bSwitch = m_bisEnd = false;
    const auto& objects = battle().getAllMapObjectUnit();
    myTeam = EvalTeam(own, objects, ownMove);
    otherTeam = EvalTeam(other, objects, otherMove);
    shortestPath.init(battle());
}

void CBattleAIController::startTurn() {
    Vel::C::LOG("start AI : " + object().name());
    // Has to come before the flags are set, since stop() clears m_bActive and the phase.
    stop();
    m_bActive = true;
    m_bisEnd = false;
    m_ePhase = PHASE::IN_TURN_START;
}

// m_bisEnd stays as it is, so a turn that is broken off doesn't count as over.
void CBattleAIController::stop() {
    stopAllAction();
    stopRoutines();
    m_ePhase = PHASE::NONE;
    m_bActive = false;
}

void CBattleAIController::frame() {
    // Checked before Action::frame(), so that a pause also holds the waits of a running sequence.
    if (battle().pause.isOn()) return;
    Action::frame();
    switch (m_ePhase) {
    case PHASE::IN_TURN_START: PhaseInTurnStart(); break;
    case PHASE::SHORTEST_PATH: PhaseShortestPath(); break;
    case PHASE::START_EVALUATION:
        // The phase changes before the routine runs: the next frame must not start a second one,
        // and a phase that the routine sets must not be overwritten.
        m_ePhase = PHASE::IN_EVALUATION;
        run(startEvaluation());
        break;
    case PHASE::PRE_ACTION: PhasePreAction(); break;
    case PHASE::TUTORIAL: PhaseTutorial(); break;
    case PHASE::MOVE_ACTION: PhaseMoveAction(); break;
    case PHASE::IN_ACTION: PhaseInAction(); break;
    case PHASE::END_ACTION: PhaseEndAction(); break;
    case PHASE::IN_TURN_END: endTurn(); break;
    default: break; // a callback or the routine goes on
    }
}

// --- the turn ---

void CBattleAIController::PhaseInTurnStart() {
    refreshTeams();
    m_ePhase = PHASE::SHORTEST_PATH;
}

void CBattleAIController::refreshTeams() {
    otherTeam.resetNowStatus();
    myTeam.resetNowStatus();
}

// Done once for each startTurn(); later units of the same turn go from END_ACTION straight to
// START_EVALUATION.
void CBattleAIController::PhaseShortestPath() {
    myTeam.findWays(shortestPath, otherTeam);
    otherTeam.findWays(shortestPath, myTeam);
    m_ePhase = PHASE::START_EVALUATION;
}

// Leaves m_bisEnd false: the controller is idle, but the side's turn is still open. endTurn() adds
// the flag that closes it.
void CBattleAIController::handBack() {
    m_ePhase = PHASE::NONE;
    m_bActive = false;
    battle().colors.calcDangerArea(); // the player may go on, and sees where the enemies reach now
}

void CBattleAIController::endTurn() {
    handBack();
    m_bisEnd = true;
}

// --- thinking ---

// The work is spread over frames, so that the player sees no halt.
engine::Routine CBattleAIController::startEvaluation() {
    Combatant* const actor = myTeam.getNextActor();
    if (!actor) {
        m_ePhase = PHASE::IN_TURN_END;
        co_return;
    }
    // One copy of the field as it is now, against which all candidates are scored. Both teams were
    // built from the same map objects, so those of myTeam are enough.
    EvalUnits previous;
    for (const EvalUnits* units : {&myTeam.units, &otherTeam.units, &myTeam.objects})
        for (const auto& [unit, view] : *units) previous.add(unit, view.Copy());

    EvalAction best, next;
    for (int i = 0; i < CANDIDATES; ++i) {
        makeEvaluation(next, *actor, previous, myTeam, otherTeam);
        // The first candidate is taken whatever its score, so sums below zero work too. With -3,
        // -5, -3 the second is refused and the third replaces the first, as a tie goes to the
        // later one.
        if (i == 0 || next.sumValue >= best.sumValue) std::swap(best, next);
        // Also true for i = 0, so the slices are 1, then four times 10, then 9 candidates.
        if (i % CANDIDATES_A_FRAME == 0) co_await engine::nextFrame();
    }
    decideEvalAction = std::move(best);
    m_ePhase = PHASE::PRE_ACTION;
}

// --- acting ---

CBattleUnitBase& CBattleAIController::actor() const {
    return CBattleUnitBase::of(*decideEvalAction.actor);
}

void CBattleAIController::PhasePreAction() {
    battle().colors.ResetTileMovableColor();
    mark(actor().tilePosition, true);
    m_ePhase = battle().isTutorial() ? PHASE::TUTORIAL : PHASE::MOVE_ACTION;
}

// The guided battles go by a plan.
void CBattleAIController::PhaseTutorial() {
    decideEvalAction.move = {1, -1};
    decideEvalAction.skill = {SkillKey::Kind::ATTACK, 0};
    decideEvalAction.targetTile = {3, 3};
    decideEvalAction.targets.clear();
    for (const auto& [key, view] : otherTeam.units)
        if (view.unit->cardId.find("dummy") != std::string::npos)
            decideEvalAction.targets.push_back(view.unit);
    m_ePhase = PHASE::MOVE_ACTION;
}

void CBattleAIController::PhaseMoveAction() {
    m_ePhase = PHASE::WAIT_ACTION;
    // The aim is worked out before the unit walks, because the move is relative: from (2, 4) a
    // move of (1, -1) leads to (3, 3). Added after the walk, it would count twice.
    const auto go = [this, aim = actor().tilePosition + decideEvalAction.move] {
        mark(actor().tilePosition, false);
        mark(aim, true);
        actor().MoveToAimTappedTile(aim);
        actor().ResetTilePos();
    };
    runAction(Vel::Sequence::create({
        Vel::Wait::create(1),
        Vel::Callback::create(this, go),
        Vel::Wait::create(0.5f),
        Vel::Callback::create(this, [this] { m_ePhase = PHASE::IN_ACTION; }),
    }));
}

void CBattleAIController::PhaseInAction() {
    battle().mapObjParent->AnimationMoveTo(actor().preMoveTilePosition, true);
    const auto& skill = decideEvalAction.skill;
    if (!skill) {
        actor().attackedEndTurn(true);
        m_ePhase = PHASE::END_ACTION;
        return;
    }
    const TilePos end = actor().tilePosition;
    // The unit stands at its goal by now, so the start is found by taking the move off again: (3,
    // 3) less (1, -1) is (2, 4).
    CBattleLog::I()->addMoveLog(actor(), end - decideEvalAction.move, end);
    // A refused action calls back at once.
    m_ePhase = PHASE::WAIT_ACTION;
    const auto ended = [this] {
        if (m_ePhase == PHASE::WAIT_ACTION) m_ePhase = PHASE::END_ACTION; // else it was stopped meanwhile
    };
    battle().actions.IntoUnitSkillActionBattleInAI(
        skill->of(actor()), actor(), decideEvalAction.targets, decideEvalAction.targetTile, then(ended));
}

void CBattleAIController::PhaseEndAction() {
    refreshTeams();
    battle().colors.ResetTileMovableColor();
    battle().pauseLog.SetPauseLog(); // also of the last blow: a victory must outlive the app
    // Comes before the switch is looked at, so a decided battle closes the turn even when auto
    // play was turned off during the action.
    if (isDecided(battle()) || !myTeam.existAlive() || !otherTeam.existAlive()) return endTurn();
    if (!m_bSwitch) return handBack();
    m_ePhase = PHASE::START_EVALUATION;
}
