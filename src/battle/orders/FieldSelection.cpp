/*
 * Turns taps into orders, with m_SelectedActUnit and m_SelectedTargetUnit as the memory between
 * one tap and the next. A tap on a unit of the player selects it through command(); further taps
 * go to aimAt() for a target, to moveTo() for the ground, or to finish() for the unit itself.
 * Which targets and tiles are allowed is read from the marks that FieldColors has set, so these
 * must be up to date whenever a unit is selected. While a mystery is aimed, taps are handed to
 * MysteryTargeting first.
 */
#include "battle/orders/FieldSelection.h"

#include "battle/CBattleInnerManager.h"
#include "battle/field/CUnitBaloon.h"
#include "battle/rules/Ranges.h"
#include "engine/touch/Input.h"
#include "engine/touch/PointerTarget.h"
#include "shell/dialogs/CCardStatusView.h"
#include "shell/overlay/COverlayManager.h"
#include "toolkit/action/Sequence.h"
#include "toolkit/action/Shows.h"
#include "toolkit/action/Steps.h"

using PHASE = BattleState::PHASE;

bool FieldSelection::isEnableUserInteract() const {
    return !battle.userAIController->isActive() &&
           (battle.isPhase(PHASE::USER_TURN) || battle.isPhase(PHASE::USER_RESET_FORMATION));
}

std::string FieldSelection::getSelectedCardId() const {
    return m_SelectedActUnit ? m_SelectedActUnit->cardId : "";
}

// --- taps on units ---

void FieldSelection::SelectUserUnit(CBattleUserUnit* unit) {
    if (!enableUnitSelect || !unit) return;
    // Either of these may lead to another phase.
    if (battle.isPhase(PHASE::USER_MYSTERY_SELECT)) battle.mystery.selectTileInMystery(unit->tilePosition);
    if (battle.isPhase(PHASE::USER_RESET_FORMATION))
        battle.formation.selectTileUnitInChangeFormation(unit, NO_TILE);
    // A tap that leaves the player still aiming a mystery ends here; one that cancelled the aiming
    // goes on as an ordinary tap.
    if (!isEnableUserInteract()) return;

    if (!m_SelectedActUnit) {
        // A unit that has already acted cannot be selected again.
        if (!unit->activeTurn) command(*unit);
    } else if (m_SelectedActUnit->canAct()) {
        // The balloon of the target may hang over the selected unit itself. It is asked about
        // before finish(), or a tap meant as an attack would end the unit's turn.
        if (m_SelectedActUnit != unit)
            aimAt(*unit);
        else if (isFingerOnBaloon())
            aimAt(*m_SelectedTargetUnit);
        else
            finish(*unit);
    }
}

void FieldSelection::SelectEnemyUnit(CBattleUnitBase* unit) {
    if (!enableUnitSelect) return;
    if (battle.isPhase(PHASE::USER_MYSTERY_SELECT)) battle.mystery.selectTileInMystery(unit->tilePosition);
    if (!isEnableUserInteract()) return;
    if (!m_SelectedActUnit) {
        // Nobody is selected by this; the marks only inform, and a tap on the ground wipes them.
        battle.runAction(Vel::PlaySE::create(Audio::SE::CURSOR));
        battle.colors.showReach(*unit);
    } else if (m_SelectedActUnit->canAct()) {
        aimAt(*unit);
    }
}

void FieldSelection::command(CBattleUserUnit& unit) {
    battle.runAction(Vel::PlaySE::create(Audio::SE::CURSOR));
    m_SelectedActUnit = &unit;
    m_SelectUserOnTile = unit.preMoveTilePosition;
    // showReach() puts a select marker on every unit that can still act. They are all removed
    // before the one marker of the commanded unit is set; in another order that one would vanish,
    // too.
    battle.colors.showReach(unit);
    battle.colors.HideUserUnitSelectTile();
    if (FieldTile* tile = battle.getBattleTile(unit.preMoveTilePosition))
        tile->showSelectTile(FieldTile::SELECT_TYPE::CONTROLL_TARGET);
}

// The second tap on the selected unit: it stays where it has walked to.
void FieldSelection::finish(CBattleUserUnit& unit) {
    unit.ifMovedEndTurn(true);
    // ifMovedEndTurn() may leave the turn open, so the phase changes only if the unit really
    // counts as having acted.
    if (unit.activeTurn) battle.m_ePhase = PHASE::USER_CHECK_RESULT;
    battle.clearSelection();
}

// True only with a target set, so callers may use m_SelectedTargetUnit without a check of their
// own after it.
bool FieldSelection::isFingerOnBaloon() const {
    const engine::Vec2 finger = battle.innerCamera->toWorld(engine::Input::pointer().position);
    return m_SelectedTargetUnit && m_SelectedTargetUnit->baloon->contains(finger);
}

// The first tap marks the target, and the unit walks to where it reaches it. The second one acts.
void FieldSelection::aimAt(CBattleUnitBase& target) {
    CBattleUnitBase& unit = *m_SelectedActUnit;
    const bool support = target.userUnit;
    const FieldTile* const tile = battle.getBattleTile(target.tilePosition);
    // An own unit is supported and anyone else attacked, so the mark asked for depends on the side
    // of the target.
    const bool isMarked = tile && (support ? tile->isSupport() : tile->isEnableAttack());
    // Measured from where the unit is now, whereas the mark says that some tile within its walk
    // would do. A target three tiles off with a range of one can be marked but not yet reached:
    // the first tap brings the unit closer.
    const bool isReached =
        checkEnableAccessRange(unit, target.tilePosition, support ? unit.srange() : unit.range());

    // A silenced unit has no support tiles.
    if (m_SelectedTargetUnit == &target && isReached && (isMarked || !support)) {
        if (support)
            battle.actions.IntoUnitSupportBattle(unit, target);
        else
            battle.actions.IntoUnitAttackBattle(unit, target, target.isMapObject());
        battle.colors.ResetTileMovableColor();
        return;
    }
    // Perhaps the balloon was meant: then a second quick tap must not act on who stands behind it.
    if (m_SelectedTargetUnit != &target && isFingerOnBaloon()) engine::selectObject(nullptr);
    // Must follow the balloon check above, which still needs the previous target.
    ResetTargetUnit();
    m_SelectedTargetUnit = &target;
    // The target is remembered even when it cannot be aimed at, but gets no balloon and no
    // forecast, and the unit does not walk.
    if (!isMarked) return;
    if (!isReached && support) unit.MoveToOptimumForSupportTile(target.tilePosition);
    if (!isReached && !support) unit.MoveToOptimumForAttackTile(target.tilePosition);
    markTarget(target, support);
    showForecast(support);
}

void FieldSelection::markTarget(CBattleUnitBase& target, bool support) {
    m_SelectedTargetUnit = &target;
    target.showBaloon(support ? CUnitBaloon::SUPPORT : CUnitBaloon::ATTACK);
    COverlayManager::I()->showHeader(COverlayManager::BATLE_STATUS, false);
}

void FieldSelection::showForecast(bool support) {
    Combatant &unit = *m_SelectedActUnit, &target = *m_SelectedTargetUnit;
    // Needs both a selected unit and a target. Support is never answered, so no counter skill is
    // handed over for it.
    CCardStatusView::ChangeStatusDouble(&battle.m_UserTeam, &unit, &target, support, true,
        support ? unit.supportSkill() : unit.attackSkill(), support ? nullptr : target.foreseeCounter(unit));
}

// --- taps on the ground ---

void FieldSelection::SingleTapTile(TilePos tile) {
    if (battle.isPhase(PHASE::USER_MYSTERY_SELECT)) return battle.mystery.selectTileInMystery(tile);
    if (!isEnableUserInteract()) {
        if (battle.isPhase(PHASE::USER_RESET_FORMATION))
            battle.formation.selectTileUnitInChangeFormation(nullptr, tile);
        return;
    }
    // Without a selection, a tap on the ground clears the reach that a tap on an enemy has shown.
    if (m_SelectedActUnit)
        moveTo(tile);
    else
        battle.colors.ResetTileMovableColor();
}

void FieldSelection::moveTo(TilePos place) {
    CBattleUnitBase& unit = *m_SelectedActUnit;
    if (!unit.canAct()) return;
    if (isFingerOnBaloon()) return aimAt(*m_SelectedTargetUnit);
    const FieldTile* const tile = battle.getBattleTile(place); // none beside the map
    // The tile where the move began is always allowed, whatever its marks, so the player can walk
    // the unit back. Any other unmarked or occupied tile ends the selection.
    if (place != unit.preMoveTilePosition && (!tile || !tile->isEnableMove() || tile->isInOtherUnit()))
        return takeBack();
    // Somebody else may have been tapped while its mystery was aimed.
    if (!m_SelectedTargetUnit) CCardStatusView::ChangeStatusSingle(&battle.m_UserTeam, &unit);
    unit.MoveToAimTappedTile(place);
}

// --- ends ---

void FieldSelection::DoubleTappedUserUnit() {
    if (!enableUnitSelect) return;
    battle.clearSelection();
    FocusForUserUnit();
}

void FieldSelection::ResetTargetUnit() {
    if (m_SelectedTargetUnit) m_SelectedTargetUnit->hideBaloon();
    m_SelectedTargetUnit = nullptr;
}

void FieldSelection::ResetSelectAndTargetUnit() {
    m_SelectedActUnit = nullptr;
    m_SelectUserOnTile = NO_TILE;
    ResetTargetUnit();
    COverlayManager::I()->showHeader(COverlayManager::BATLE_STATUS, false);
}

void FieldSelection::takeBack() {
    // The walk back comes first, while the selection still names the unit.
    if (m_SelectedActUnit) m_SelectedActUnit->returnToPreMoveTile();
    battle.clearSelection();
}

void FieldSelection::FocusForUserUnit() {
    const CBattleUnitBase* focus = nullptr;
    for (const auto& unit : battle.m_UserUnits) {
        if (unit->dead() || unit->activeTurn) continue;
        unit->UpdateIsInDisplay(); // the map may have scrolled to what a turn's end did
        // One unit in sight that can still act is enough: the map stays where it is.
        if (unit->inDisplay() == 1) return;
        // Units in the ring around the window (-1) win over those further away (0), which keeps
        // the scroll short. For 0, -1, 0 the second is taken; among several in the ring, the last.
        if (unit->inDisplay() == -1 || !focus || focus->inDisplay() == 0) focus = unit.get();
    }
    if (!focus) return;
    battle.runAction(Vel::Sequence::create({
        Vel::Wait::create(0.25f),
        battle.mapObjParent->makeAnimationMoveTo(focus->tilePosition),
    }));
}
