/*
 * Runs an action as a chain of phases, of which frame() handles at most one at a time. It waits
 * for the units on the map, copies the fighters for display, and has Exchange work out the hits
 * before any picture starts. Then it plays a close-up, a simple attack or the bare numbers,
 * repeating the attack phase while Exchange has a follow-up. While nodes run the phase is WAIT,
 * and their last callback sets the next one. At the end it becomes idle again and calls the
 * callback.
 */
#include "battle/view/attack/CBattleController.h"

#include "battle/CBattleInnerManager.h"
#include "battle/field/CBattleUnitBase.h"
#include "battle/rules/SkillTypes.h"
#include "battle/view/CBattleFooter.h"
#include "battle/view/attack/NoEffectAttack.h"
#include "battle/view/attack/SimpleAttack.h"
#include "shell/dialogs/CCardStatusView.h"
#include "shell/overlay/COverlayManager.h"
#include "state/CLocalSave.h"
#include "state/CSave.h"
#include "toolkit/action/Sequence.h"
#include "toolkit/action/Steps.h"

#include <algorithm>

void CBattleController::IntoSkillActionBattle(const CTSkillData* useSkill, Combatant& attack,
    std::vector<Combatant*> defence, TilePos targetTile, bool forceSimple,
    engine::Callback<void()> callback) {
    // begin() is asked only when idle, so a refused call does not disturb the action that is
    // running.
    if (!isIdle() || !begin(useSkill, attack, std::move(defence), targetTile)) return callback();
    m_bSimpleBattle = !forceSimple;
    m_CallbackAction = std::move(callback);
    // The teams are first read in the START phase, so a caller can set them after this call
    // returns, before the next frame.
    setTeam(nullptr, nullptr);
    closeUp->reset();
    CBattleFooter::I()->EnableTurnEndButton(false);
    CBattleFooter::I()->EnableMenuButton(false);
    m_ePhase = PHASE::WAIT_UNIT_ANIMATION;
}

void CBattleController::setTeam(CBattleTeam* attack, CBattleTeam* defence) {
    attackTeam = attack;
    defenceTeam = defence;
}

void CBattleController::frame() {
    // A pause holds everything: nodes, phases and the running hit points.
    if (CBattleInnerManager::I()->pause.isOn()) return;
    // Comes before the switch, so that a phase set by a finishing callback is handled in the same
    // frame.
    Action::frame();
    switch (m_ePhase) {
    case PHASE::NONE:
    case PHASE::WAIT: break;
    case PHASE::WAIT_UNIT_ANIMATION: PhaseForWaitUnitAnimation(); break;
    case PHASE::START: PhaseForStart(); break;
    case PHASE::CALC_DAMAGE: PhaseForCalcDamage(); break;
    case PHASE::IN_BG: playThen(closeUp->enter(*this), PHASE::ATTACK); break;
    case PHASE::ATTACK: playThen(closeUp->attack(*this), PHASE::ENDING); break;
    case PHASE::ENDING: endAttack(PHASE::ATTACK, PHASE::OUT_BG); break;
    case PHASE::OUT_BG: PhaseForOutBG(); break;
    case PHASE::SIMPLE_ATTACK: playThen({simpleAttack(*this)}, PHASE::SIMPLE_ENDING); break;
    case PHASE::SIMPLE_ENDING: endAttack(PHASE::SIMPLE_ATTACK, PHASE::CHECK_LEVEL_UP); break;
    case PHASE::NO_EFFECT_START: playThen({noEffectAttack(*this)}, PHASE::NO_EFFECT_END); break;
    case PHASE::NO_EFFECT_END: endAttack(PHASE::NO_EFFECT_START, PHASE::CHECK_LEVEL_UP); break;
    case PHASE::CHECK_LEVEL_UP: PhaseForCheckLevelUp(); break;
    }
    for (auto* fighter : {&m_Attacker, &m_Defencer})
        if (*fighter) (*fighter)->UpdateStatus();
}

void CBattleController::playThen(std::vector<Vel::NodeRef> nodes, PHASE next) {
    // WAIT keeps frame() from starting the same phase again on each frame until the callback sets
    // the next one.
    m_ePhase = PHASE::WAIT;
    nodes.push_back(Vel::Callback::create(this, [this, next] { m_ePhase = next; }));
    runAction(Vel::Sequence::create(std::move(nodes)));
}

// --- the beginning ---

std::vector<CBattleUnitBase*> CBattleController::unitsInvolved() const {
    std::vector<CBattleUnitBase*> units{CBattleUnitBase::of(m_AttackUnit)};
    for (Combatant* unit : defenders()) units.push_back(CBattleUnitBase::of(unit));
    return units;
}

void CBattleController::PhaseForWaitUnitAnimation() {
    // Asked again on each frame until none of the units is still moving on its tile.
    if (std::ranges::none_of(unitsInvolved(), &CBattleUnitBase::isTileAnimating)) m_ePhase = PHASE::START;
}

void CBattleController::PhaseForStart() {
    prepare();
    // Copies the hit points before PhaseForCalcDamage changes them; taken later, the panel would
    // have nothing to run down from. Without a single defender, m_Defencer stays empty.
    m_Attacker.emplace(*m_AttackUnit);
    if (m_DefenceUnit) m_Defencer.emplace(*m_DefenceUnit);
    COverlayManager::I()->showHeader(COverlayManager::BATLE_STATUS, false);
    showForecast();
    showHitPoints();
    m_ePhase = PHASE::CALC_DAMAGE;
}

void CBattleController::showForecast() {
    if (!m_DefenceUnit) return CCardStatusView::ChangeStatusSingle(attackTeam, m_AttackUnit);
    using Side = std::pair<Combatant*, const CTSkillData*>;
    Side left{m_AttackUnit, m_UseSkillData};
    // The right side starts as the defender with the counter it would answer with; the swap then
    // puts each fighter on the side where it stands.
    Side right{m_DefenceUnit, m_DefenceUnit->foreseeCounter(*m_AttackUnit)};
    if (!leftToRight) std::swap(left, right);
    CCardStatusView::ChangeStatusDouble(attackTeam, left.first, right.first,
        m_UseSkillData->type == SKILL_TYPE::SUPPORT, leftToRight, left.second, right.second);
}

// Passes pointers into m_Attacker and m_Defencer, so it is called again whenever those are swapped
// or reset. A lone attacker stays on the left in either direction.
void CBattleController::showHitPoints() {
    CBattlerData* left = m_Attacker ? &*m_Attacker : nullptr;
    CBattlerData* right = m_Defencer ? &*m_Defencer : nullptr;
    if (right && !leftToRight) std::swap(left, right);
    CCardStatusView::UpdateCharaStatus(left, right);
}

void CBattleController::PhaseForCalcDamage() {
    // The result is settled here; the phases chosen below differ only in what is seen.
    strike();
    if (!isShown(m_UseSkillData->type))
        m_ePhase = PHASE::NO_EFFECT_START;
    else
        m_ePhase = m_bSimpleBattle ? PHASE::IN_BG : PHASE::SIMPLE_ATTACK;
}

bool CBattleController::isShown(SKILL_TYPE type) {
    const CLocalSave& settings = *CSave::I()->m_localSave;
    // The mystery kinds are asked first, so their own setting wins even if such a skill also
    // counts as damage or healing. Whatever matches no kind is shown.
    if (isUnitMystery(type)) return settings.isEffectSwitchMystery();
    if (isAllMystery(type)) return settings.isEffectSwitchAllMystery();
    if (isDamage(type) || isHeal(type)) return settings.isEffectSwitchBattle();
    return true;
}

// --- the end ---

void CBattleController::endAttack(PHASE nextAttack, PHASE over) {
    if (over != PHASE::OUT_BG) updateUnits(); // before the next attack changes their hit points
    // A follow-up goes straight back to its attack phase and not through CALC_DAMAGE, so its hits
    // must be worked out by the time followUp() returns.
    if (followUp()) {
        CCardStatusView::calcUpdateSkillEffect();
        m_ePhase = nextAttack;
        return;
    }
    if (nextAttack == PHASE::SIMPLE_ATTACK)
        finishSimple();
    else
        finish();
    // The close-up still needs its fighters for the way out, so PhaseForOutBG calls leave() for it
    // after the movement.
    if (over != PHASE::OUT_BG) leave();
    m_ePhase = over;
}

void CBattleController::PhaseForOutBG() {
    // Brings the map up to date before the stage fades and uncovers it.
    updateUnits();
    const auto left = [this] {
        closeUp->clear();
        leave();
    };
    playThen({closeUp->leave(*this), Vel::Callback::create(this, left)}, PHASE::CHECK_LEVEL_UP);
}

void CBattleController::updateUnits() {
    for (CBattleUnitBase* unit : unitsInvolved()) unit->UpdateUnitStatusHUD();
}

void CBattleController::leave() {
    // The fallen are removed only now, because the close-up's way out still plays the knockout on
    // the defender's map object.
    removeDead();
    CCardStatusView::ResetStatus();
    m_Attacker.reset();
    m_Defencer.reset();
    showHitPoints();
}

void CBattleController::PhaseForCheckLevelUp() {
    // Set before the callback, which may start the next action and would be refused if this were
    // not idle.
    m_ePhase = PHASE::NONE;
    gainExperience();
    CBattleFooter::I()->EnableMenuButton(true); // not before: the callback would undo a retreat
    // The member is emptied before the call, so a callback that starts a new action can store its
    // own here without losing it.
    std::exchange(m_CallbackAction, {})();
}

// Exchange's roles have changed for a counter. Shown values, teams and figures must change
// together, or the hit points of one fighter would run beside the picture of the other.
void CBattleController::swapped() {
    std::swap(m_Attacker, m_Defencer);
    std::swap(attackTeam, defenceTeam);
    closeUp->swapFighters();
    showHitPoints();
}
