/*
 * Hands each action to the battle controller and does the bookkeeping on both sides of it. The
 * player's attack and support meet in actOnUnit(), and share actByHand() with both kinds of
 * mystery; it holds the phase at USER_ATTACKING until the controller calls back. The computer's
 * path goes round actByHand() and so leaves the phase alone. Where the gauge is charged, that
 * happens before the action starts, while the units' mystery counts follow when it has ended.
 */
#include "battle/course/ActionEntry.h"

#include "battle/CBattleInnerManager.h"
#include "battle/rules/CBattleLog.h"
#include "battle/view/CBattleFooter.h"
#include "battle/view/attack/CBattleController.h"

using PHASE = BattleState::PHASE;

namespace {

// The unit has acted from now on, but looks so only when the action is over.
void beginAction(CBattleUnitBase& unit) {
    unit.attackedEndTurn(false);
}

// An action charges the player's side alone: enemies have no gauge, and their skills charge with the turns.
void chargeGauge(const Combatant& unit, const CTSkillData* skill) {
    if (unit.userUnit) unit.myTeam->addAllMysteryCount(skill);
}
void chargeMysteries(Combatant& unit) {
    if (unit.userUnit) unit.TeamMysteryCountUp();
}

} // namespace

// --- the player's ---

void ActionEntry::IntoUnitAttackBattle(CBattleUnitBase& attack, CBattleUnitBase& defence, bool forceSimple) {
    if (!battle.isPhase(PHASE::USER_TURN)) return;
    CBattleLog::I()->addMoveLog(attack, attack.preMoveTilePosition, attack.tilePosition);
    actOnUnit(attack.attackSkill(), attack, defence, forceSimple);
}

void ActionEntry::IntoUnitSupportBattle(CBattleUnitBase& attack, CBattleUnitBase& defence) {
    if (!battle.isPhase(PHASE::USER_TURN)) return;
    actOnUnit(attack.supportSkill(), attack, defence, false);
}

void ActionEntry::actOnUnit(
    const CTSkillData* skill, CBattleUnitBase& user, CBattleUnitBase& target, bool forceSimple) {
    // From here on the two units are known by reference alone, so clearing the selection does not
    // lose them.
    beginAction(user);
    battle.selection.ResetSelectAndTargetUnit();
    chargeGauge(user, skill);
    actByHand(skill, user, {&target}, target.tilePosition, forceSimple, PHASE::USER_CHECK_RESULT, [&user] {
        chargeMysteries(user);
        user.attackedEndTurn(true);
    });
}

void ActionEntry::IntoMystery(
    const CTSkillData& skill, CBattleUnitBase& user, std::vector<Combatant*> targets, TilePos targetTile) {
    const bool isGuided = battle.playerTutorialFlag == TUTORIAL_FLAG::BATTLE1;
    chargeGauge(user, &skill);
    actByHand(&skill, user, std::move(targets), targetTile, false,
        isGuided ? PHASE::TUTORIAL_CHECK : PHASE::USER_CHECK_RESULT, [&user, id = skill.id] {
            // The reset comes after the charge, so nothing that the charge adds to this skill's
            // count survives. The id was copied, because skill is a reference and the callback may
            // run after this call has returned.
            chargeMysteries(user);
            user.resetMysteryCount(id);
        });
    user.attackedEndTurn(true); // at once: an effect of the action may give the user another turn
}

void ActionEntry::IntoAllMystery(
    const CTSkillData& skill, CBattleUnitBase& leader, std::vector<Combatant*> targets, TilePos targetTile) {
    const bool isGuided = battle.playerTutorialFlag == TUTORIAL_FLAG::BATTLE2;
    // The team's gauge pays for this, and at once. No unit's counts go up and the leader's turn is
    // not ended here, which leaves nothing for the callback to do.
    leader.myTeam->setAllMysteryCount(0);
    battle.runAction(CBattleFooter::I()->changeAllmysteryCount());
    actByHand(&skill, leader, std::move(targets), targetTile, false,
        isGuided ? PHASE::TUTORIAL_CHECK : PHASE::USER_CHECK_RESULT, [] {});
}

// Plays an action that the player has ordered. The field takes no orders until it is over.
void ActionEntry::actByHand(const CTSkillData* skill, CBattleUnitBase& user, std::vector<Combatant*> targets,
    TilePos targetTile, bool forceSimple, PHASE afterwards, std::function<void()> ended) {
    // Must precede the call of the controller: if the callback came before that call returned,
    // setting the phase afterwards would undo giveBack and lock the field.
    battle.m_ePhase = PHASE::USER_ATTACKING;
    const auto giveBack = [this, afterwards, ended = std::move(ended)] {
        battle.m_ePhase = afterwards;
        // Runs before the tiles are redrawn, so that they are marked from units whose turn is
        // already closed.
        ended();
        battle.colors.ResetTileMovableColor();
        CBattleFooter::I()->EnableTurnEndButton(true);
    };
    CBattleController& controller = *battle.battleController;
    controller.IntoSkillActionBattle(
        skill, user, std::move(targets), targetTile, forceSimple, {&battle, giveBack});
    controller.setTeam(&battle.m_UserTeam, &battle.m_EnemyTeam);
}

// --- the computer players' ---

void ActionEntry::IntoUnitSkillActionBattleInAI(const CTSkillData* skill, CBattleUnitBase& attack,
    std::vector<Combatant*> defence, TilePos targetTile, engine::Callback<void()> done) {
    beginAction(attack);
    chargeGauge(attack, skill);
    // Worked out before defence is moved away below. The size is tested first, since an empty list
    // has no defence[0]. One map object gives true; two of them, or one ordinary unit, give false.
    const bool forceSimple = defence.size() == 1 && defence[0]->isMapObject();
    const auto ended = [skill, &attack, done = std::move(done)] {
        if (skill) attack.resetMysteryCount(skill->id);
        chargeMysteries(attack);
        attack.attackedEndTurn(true);
        // Comes last, so that whatever it starts finds this unit's turn ended.
        done();
    };
    battle.battleController->IntoSkillActionBattle(
        skill, attack, std::move(defence), targetTile, forceSimple, {&battle, ended});
}
