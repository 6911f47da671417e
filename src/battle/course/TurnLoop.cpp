/*
 * Drives a battle as a state machine: a call of frame() does the work of battle.m_ePhase, and that
 * work usually ends by writing the next phase. A round goes from TURN_START through the player's
 * init, turn and end, then the enemies' init, turn and end, to TURN_END and back. While a banner
 * or the effects of a turn's end play, the phase is WAIT, which frame() leaves alone, and a
 * callback at the end of the sequence writes the next one. CheckResult() can turn the path aside
 * to SHOW_WIN_LOSE, where PhaseWinLose() chooses between the end and the offer to continue.
 */
#include "battle/course/TurnLoop.h"

#include "battle/CBattleInnerManager.h"
#include "battle/field/HpChange.h"
#include "battle/rules/CBattleLog.h"
#include "battle/rules/SkillMoments.h"
#include "battle/rules/TurnEndChange.h"
#include "battle/rules/WinLose.h"
#include "battle/view/Banner.h"
#include "battle/view/CBattleFooter.h"
#include "battle/view/CBattleOverlayMain.h"
#include "engine/Time.h"
#include "shell/effects/CEffectManager.h"
#include "state/CLocalSave.h"
#include "state/CSave.h"
#include "toolkit/Log.h"
#include "toolkit/action/Shows.h"
#include "toolkit/action/Steps.h"

#include <algorithm>

using PHASE = BattleState::PHASE;
using T = CTSkillCondition::T;

namespace {

// Units may die while the steps run.
template <class Step>
void forLiving(const CBattleTeam& side, Step step) {
    for (Combatant* unit : side.living())
        if (!unit->dead()) step(*unit);
}

} // namespace

// Works on one phase per call, so a phase written here gets its work done at the next call.
void TurnLoop::frame() {
    switch (battle.m_ePhase) {
    case PHASE::START: battle.m_ePhase = PHASE::INITIAL; break;
    case PHASE::INITIAL: battle.setUp.PhaseInitial(); break;
    case PHASE::TURN_START: PhaseTurnStart(); break;
    case PHASE::USER_TURN_INIT: PhaseUserTurnInit(); break;
    case PHASE::USER_TURN: PhaseUserTurn(); break;
    case PHASE::USER_CHECK_RESULT: PhaseUserCheckResult(); break;
    case PHASE::USER_TURN_END: PhaseUserTurnEnd(); break;
    case PHASE::ENEMY_TURN_INIT: PhaseEnemyTurnInit(); break;
    case PHASE::ENEMY_TURN: PhaseEnemyTurn(); break;
    case PHASE::ENEMY_TURN_END: PhaseEnemyTurnEnd(); break;
    case PHASE::TURN_END: PhaseTurnEnd(); break;
    case PHASE::SHOW_WIN_LOSE: PhaseWinLose(); break;
    case PHASE::SHOW_RESULT: battle.ending.PhaseShowResult(); break;
    case PHASE::SHOW_RESULT_LOSE: battle.ending.PhaseShowResultLose(); break;
    case PHASE::SHOW_ARENA_RESULT: battle.ending.PhaseShowArenaResult(); break;
    case PHASE::END_BATTLE: battle.ending.PhaseEndBattle(); break;
    case PHASE::TUTORIAL_INITIAL: battle.tutorial.initializeTutorial(); break;
    case PHASE::TUTORIAL_CHECK: battle.tutorial.checkTutorial(); break;
    default: break; // touches or callbacks go on
    }
}

// --- the turn ---

void TurnLoop::PhaseTurnStart() {
    ++battle.m_nTurnCount;
    if (CheckResult()) return;
    CBattleLog::I()->addTurnStartLog();
    CBattleFooter::I()->setTurnCount(battle.m_nTurnCount);
    CBattleFooter::I()->resetAllMysteryGauge();
    battle.m_ePhase = PHASE::USER_TURN_INIT;
}

// Runs once a round, after both sides have had their turn. CheckBufPhase() in endTurn() differs:
// it runs for both sides at the end of either side's turn, so twice a round.
void TurnLoop::PhaseTurnEnd() {
    forLiving(battle.m_UserTeam, [](Combatant& unit) { unit.CheckBufTurn(); });
    forLiving(battle.m_EnemyTeam, [](Combatant& unit) { unit.CheckBufTurn(); });
    CBattleLog::I()->addTurnEndLog();
    battle.m_ePhase = PHASE::TURN_START;
}

// Both flags are cleared as they are read, so they hold for one beginning. After a restore
// ActiveTurnStart() is skipped, which keeps who has already acted; after a change of formation the
// passives of the beginning are skipped instead.
void TurnLoop::beginTurn(const CBattleTeam& own, const CBattleTeam& other) {
    const bool isInTurn = battle.pauseLog.isRepairedInTurn();
    const bool isResumed = std::exchange(battle.pauseLog.m_bRepairDictionary, false);
    const bool isAnew = std::exchange(isBegunAnew, false);
    if (!isResumed) // the fallen, too: a continue may bring them back in this turn
        for (Combatant* unit : own.units) CBattleUnitBase::of(*unit).ActiveTurnStart(false);
    forLiving(own, [&](Combatant& unit) {
        if (!isAnew) checkPassiveSkillCondition(unit, T::SELF_START_PHASE, isInTurn);
    });
    forLiving(other, [&](Combatant& unit) {
        CBattleUnitBase::of(unit).ChangeIdleAnimation();
        if (!isAnew) checkPassiveSkillCondition(unit, T::OPOS_START_PHASE, isInTurn);
    });
}

// Applies the turn's end at once and collects its display in a sequence that the caller has to
// play. CheckResult() belongs after it, since the changes may be fatal.
Vel::NodeRef TurnLoop::endTurn(const CBattleTeam& own, const CBattleTeam& other) {
    auto shows = Vel::Sequence::create();
    const auto change = [&](Combatant& unit, int value) {
        shows->addAction(unitChengeHpEffect(CBattleUnitBase::of(&unit), value, true, false));
    };
    // Tile changes go to the whole side before the first buf change, and a unit that they kill is
    // left out of the second loop.
    forLiving(own, [&](Combatant& unit) { change(unit, turnEndTileChange(unit)); });
    forLiving(own, [&](Combatant& unit) {
        change(unit, turnEndBufChange(unit));
        unit.CheckBufPhase();
        checkPassiveSkillCondition(unit, T::SELF_END_PHASE);
    });
    forLiving(other, [](Combatant& unit) {
        unit.CheckBufPhase();
        checkPassiveSkillCondition(unit, T::OPOS_END_PHASE);
    });
    return shows;
}

// The side's animation with its wait, the banner and the sound run side by side; after that group,
// touch is given back and then ended is called.
void TurnLoop::playTurnBanner(const CBattleTeam& side, const char* animation, std::function<void()> ended) {
    CEffectManager::I()->setOnTouch({});
    auto getReady = Vel::Spawn::create();
    for (Combatant* unit : side.units)
        getReady->addAction(Vel::ChangeEffectAnim::create(
            CBattleUnitBase::of(unit)->animationChild, int(UNIT_ANIMATION::SET_UP), 0));
    // Runs later and holds side by reference, so the team must outlive the sequence; both callers
    // pass a team that belongs to battle.
    const auto rest = [this, &side] {
        for (Combatant* unit : side.units) battle.runAction(CBattleUnitBase::of(unit)->getIdleAnimation());
    };
    battle.runAction(Vel::Sequence::create({
        Vel::Spawn::create({
            Vel::Sequence::create({getReady, Vel::Wait::create(1), Vel::Callback::create(&battle, rest)}),
            playBanner(animation),
            Vel::PlaySE::create(Audio::SE::TURNEND),
        }),
        Vel::CFookScreenTouch::create(false),
        Vel::Callback::create(&battle, std::move(ended)),
    }));
}

// --- the player's turn ---

void TurnLoop::PhaseUserTurnInit() {
    Vel::C::LOG("PhaseUserTurnInit");
    battle.m_ePhase = PHASE::WAIT;
    if (battle.userAIController->isON()) battle.userAIController->startTurn();
    CBattleLog::I()->addUserTurnStartLog();
    beginTurn(battle.m_UserTeam, battle.m_EnemyTeam);

    battle.pauseLog.SetPauseLog();
    battle.colors.calcDangerArea();
    CBattleFooter::I()->enableDangerAreaButton(true);
    battle.selection.FocusForUserUnit();
    CBattleFooter::I()->resetAllMysteryGauge();
    playTurnBanner(battle.m_UserTeam, "04_player_turn", [this] {
        battle.colors.ResetTileMovableColor();
        CBattleFooter::I()->EnableTurnEndButton(true);
        // The limit is filled after the banner, so watching it costs the player no time.
        resetTimeLimit();
        battle.m_ePhase = PHASE::USER_TURN;
        if (battle.isTutorial()) battle.tutorial.showNextTutorial();
    });
    battle.colors.ResetTileMovableColor();
}

// While the computer player is acting nothing below the first line runs, so the time limit stands
// still too.
void TurnLoop::PhaseUserTurn() {
    if (battle.userAIController->isActive()) return;
    if (isAutoDue()) {
        battle.selection.takeBack();
        return battle.userAIController->startTurn();
    }
    // The turn is the player's own, also when the computer player has left units that cannot act, or was
    // switched off before it began.
    CBattleFooter::I()->EnableTurnEndButton(true);

    battle.drag.frame();
    // Auto play waits for nobody who sleeps.
    const bool isAutoDone =
        battle.userAIController->isON() && std::ranges::none_of(battle.m_UserTeam.units, &Combatant::canAct);
    // isTimeOver() must stay on the left: it also counts the time down, and would be skipped
    // behind a true isAutoDone. TurnEnd() doesn't leave the phase; the count below does, once the
    // units are done.
    if (isTimeOver() || isAutoDone) TurnEnd();

    const int finished = countFinishedUnits();
    if (finished > 0) CBattleFooter::I()->enableChangeFormationButton(false);
    // A decision found here doesn't stay SHOW_WIN_LOSE, because the next line overwrites it. The
    // battle first passes through the turn's end, where CheckResult() is asked again, or through
    // the tutorial's check.
    if (finished >= int(battle.m_UserTeam.units.size()) || CheckResult())
        battle.m_ePhase = battle.isTutorial() ? PHASE::TUTORIAL_CHECK : PHASE::USER_TURN_END;
}

// Auto play that was switched on in the middle of something begins here, where nothing else is going on.
bool TurnLoop::isAutoDue() const {
    // At least one unit must be able to act: PhaseUserTurn() returns right after starting auto
    // play, so with none left it would start it over and over and not reach the end of the turn.
    return battle.userAIController->isON() && !battle.drag.m_FloatingUnit && !isDecided(battle) &&
           std::ranges::any_of(battle.m_UserTeam.units, &Combatant::canAct);
}

int TurnLoop::countFinishedUnits() const {
    return int(std::ranges::count_if(
        battle.m_UserTeam.units, [](const Combatant* unit) { return unit->activeTurn || unit->dead(); }));
}

void TurnLoop::resetTimeLimit() {
    m_UserTimeLimit = float(CSave::I()->m_localSave->getTimeLimitSec());
    CBattleFooter::I()->setTimer(m_UserTimeLimit, m_UserTimeLimit);
}

// To be called once a frame, as a call takes one frame's time off. The clamp makes the comparison
// with 0 exact: 0.01 s left less a step of 0.02 s gives 0, not -0.01. With the limit on, the
// answer then stays true until resetTimeLimit().
bool TurnLoop::isTimeOver() {
    if (!CSave::I()->m_localSave->isOnTimeLimit()) return false;
    m_UserTimeLimit = std::max(m_UserTimeLimit - engine::Time::frameStep(), 0.0f);
    CBattleFooter::I()->setTimer(m_UserTimeLimit, float(CSave::I()->m_localSave->getTimeLimitSec()));
    return m_UserTimeLimit == 0;
}

// A mystery is called off before the phase is looked at. From USER_CHECK_RESULT the phase goes
// back to USER_TURN, where the next frame counts the finished units and moves on.
void TurnLoop::TurnEnd() {
    battle.mystery.cancelMystery();
    if (!battle.isPhase(PHASE::USER_TURN) && !battle.isPhase(PHASE::USER_CHECK_RESULT)) return;
    battle.clearSelection();
    battle.m_ePhase = PHASE::USER_TURN;
    for (const auto& unit : battle.m_UserUnits)
        if (!unit->activeTurn && !unit->dead()) unit->ForceTurnEnd();
    CBattleFooter::I()->resetAllMysteryGauge();
}

void TurnLoop::PhaseUserCheckResult() {
    battle.pauseLog.SetPauseLog();
    if (CheckResult()) return;
    battle.selection.FocusForUserUnit();
    battle.colors.calcDangerArea();
    battle.m_ePhase = battle.isTutorial() ? PHASE::TUTORIAL_CHECK : PHASE::USER_TURN;
}

void TurnLoop::PhaseUserTurnEnd() {
    Vel::C::LOG("PhaseUserTurnEnd");
    if (CBattleUserUnit* lifted = battle.drag.m_FloatingUnit.get()) lifted->ForceTurnEnd();
    resetTimeLimit();
    CBattleLog::I()->addUserTurnEndLog();
    forLiving(battle.m_UserTeam, [](Combatant& unit) { unit.ResetTilePos(); });
    const Vel::NodeRef shows = endTurn(battle.m_UserTeam, battle.m_EnemyTeam);

    // Closed before the check, so that a decided battle doesn't leave the buttons and the danger
    // area behind. After a decision the sequence in shows is dropped, though its HP changes
    // already stand.
    CBattleFooter::I()->EnableTurnEndButton(false);
    CBattleFooter::I()->enableDangerAreaButton(false);
    battle.colors.hideDangerArea();
    battle.clearSelection();
    if (CheckResult()) return;

    battle.m_ePhase = PHASE::WAIT;
    CBattleFooter::I()->resetAllMysteryGauge();
    battle.runAction(Vel::Sequence::create({
        shows,
        Vel::Callback::create(&battle, [this] { battle.m_ePhase = PHASE::ENEMY_TURN_INIT; }),
    }));
}

// --- the enemies' turn ---

void TurnLoop::PhaseEnemyTurnInit() {
    Vel::C::LOG("PhaseEnemyTurnInit");
    // Has to be read before beginTurn(), which clears it; addSkillCount() must not charge the
    // first mystery twice for the same turn.
    const bool isResumed = battle.pauseLog.m_bRepairDictionary;
    forLiving(battle.m_EnemyTeam,
        [&](Combatant& unit) { static_cast<CBattleEnemyUnit&>(unit).addSkillCount(isResumed); });
    beginTurn(battle.m_EnemyTeam, battle.m_UserTeam);
    battle.pauseLog.SetPauseLog(); // before the phase changes, so that a kept battle goes on with the enemies

    battle.m_ePhase = PHASE::WAIT;
    CBattleLog::I()->addEnemyTurnStartLog();
    battle.enemyAIController->setONOFF(true);
    battle.enemyAIController->startTurn();
    battle.Mask->setActive(true);
    playTurnBanner(battle.m_EnemyTeam, "05_enemy_turn", [this] {
        battle.colors.ResetTileMovableColor();
        battle.m_ePhase = PHASE::ENEMY_TURN;
    });
}

void TurnLoop::PhaseEnemyTurn() {
    if (!battle.enemyAIController->isEnd()) return;
    battle.m_ePhase = PHASE::ENEMY_TURN_END;
}

void TurnLoop::PhaseEnemyTurnEnd() {
    Vel::C::LOG("PhaseEnemyTurnEnd");
    battle.Mask->setActive(false); // not before: a view that is opened and closed until here shows it again
    const Vel::NodeRef shows = endTurn(battle.m_EnemyTeam, battle.m_UserTeam);
    CBattleLog::I()->addEnemyTurnEndLog();
    // After endTurn(), so that the log holds its HP changes, and before the check, so that it
    // holds them for a decided battle too.
    battle.pauseLog.SetPauseLog();
    if (CheckResult()) return;

    battle.m_ePhase = PHASE::WAIT;
    battle.colors.ResetTileMovableColor();
    battle.runAction(Vel::Sequence::create({
        shows,
        Vel::Callback::create(&battle, [this] { battle.m_ePhase = PHASE::TURN_END; }),
    }));
}

// --- the decision ---

bool TurnLoop::CheckResult() {
    if (!isDecided(battle)) return false;
    battle.m_ePhase = PHASE::SHOW_WIN_LOSE;
    return true;
}

// No defeat, giving up or the arena leads to the end animation; a defeat otherwise offers to
// continue, even when the win condition holds as well. WAIT comes first, so that the next frame
// doesn't decide again.
void TurnLoop::PhaseWinLose() {
    battle.m_ePhase = PHASE::WAIT;
    battle.colors.ResetTileMovableColor();
    if (!battle.m_bGiveUp) battle.pauseLog.SetPauseLog(); // the decision outlives the app
    const bool win = checkWinCondition(battle), lose = checkLoseCondition(battle);
    if (!lose || battle.m_bGiveUp || battle.isArena()) return battle.ending.toEndAnimation(win);
    battle.continueHeal.m_bLoseContinue = true;
    battle.m_ePhase = PHASE::LOSE_SELECT_HEAL;
    battle.continueHeal.showContinueHealPopup();
}
