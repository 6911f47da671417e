/*
 * Each frame first scrolls the map beneath a lifted unit and then redraws the arrow and the mark
 * for the tile it is over. Lifting a unit fills m_FloatingUnit and hands it the selection.
 * showWay() works from the selection, not from m_FloatingUnit, and only a dragged unit gets a
 * target and a forecast. The drop starts a fight or a support, or sets the next phase; release()
 * then has to clear m_FloatingUnit, or frame() would go on scrolling.
 */
#include "battle/orders/UnitDrag.h"

#include "battle/CBattleInnerManager.h"
#include "battle/field/coords.h"
#include "engine/Time.h"
#include "shell/dialogs/CCardStatusView.h"
#include "shell/overlay/COverlayManager.h"
#include "toolkit/Log.h"

#include <algorithm>

using engine::Vec2;
using PHASE = BattleState::PHASE;

namespace {

constexpr float EDGE = 250;            // pixels
constexpr float FASTEST_SCROLL = 0.1f; // units in a tick

// From 1 at the lower edge over 0 to -1 at the upper one.
float pushAtEdge(float at, float from, float length) {
    // Both measure how deep the point lies in the band of EDGE pixels at its end, and are negative
    // outside of it. With from 0 and length 1000, 125 gives 125 / 250 = 0.5, 900 gives -150 / 250
    // = -0.6, and 500 gives 0. Beyond the ends the clamp holds it at full push.
    const float low = from + EDGE - at, high = at - (from + length - EDGE);
    return std::clamp((std::max(low, 0.0f) - std::max(high, 0.0f)) / EDGE, -1.0f, 1.0f);
}

} // namespace

// --- the drag ---

void UnitDrag::LongTappedUserUnit(CBattleUserUnit& unit) {
    if (!battle.selection.isEnableUserInteract()) return;
    m_FloatingUnit = &unit;
    CBattleUnitBase* const before = battle.selection.m_SelectedActUnit.get();
    // A unit that was moved but has not acted yet goes back to where its move began. This must
    // come before the reset, which gives up the selection it was found by.
    if (before && before != &unit && !before->activeTurn) before->returnToPreMoveTile();
    battle.selection.ResetSelectAndTargetUnit();
    battle.selection.command(unit);
}

void UnitDrag::DragMovingTile(Vec2 move) {
    if (battle.isPhase(PHASE::USER_TURN)) battle.mapObjParent->DragMoveBy(move * 0.01f);
}

void UnitDrag::release() {
    m_FloatingUnit = nullptr;
    battle.selection.ResetTargetUnit();
}

void UnitDrag::frame() {
    if (m_FloatingUnit) DragMovingUserUnit();
    showWay();
}

void UnitDrag::DragMovingUserUnit() {
    const Vec2 place = getMapTilePos2ScreenPos(
                           m_FloatingUnit->object().position().xy(), battle.mapObjParent->getPosition()) *
                       100;
    // Near its edges the unit moves the map.
    const engine::Rect area = acrossScreen(202, 1001);
    // Sideways outside of the area there is no horizontal push at all, while the vertical one
    // still counts.
    const bool isBeside = place.x < area.x || place.x > area.x + area.w;
    const Vec2 push{isBeside ? 0 : pushAtEdge(place.x, area.x, area.w), pushAtEdge(place.y, area.y, area.h)};
    // Scaled by the ticks passed, so the speed does not hang on the frame rate.
    battle.mapObjParent->DragMoveBy(push * FASTEST_SCROLL * engine::Time::ticks());
    // After the scroll, so that the touch is handled with the map in its new place.
    m_FloatingUnit->touch.onMoveEventOld();
}

// --- what the unit would do ---

// Shows the way anew when the selected unit has come to another tile, dragged or by itself.
void UnitDrag::showWay() {
    FieldSelection& selection = battle.selection;
    const CBattleUnitBase* const unit = selection.m_SelectedActUnit.get();
    const TilePos before = selection.m_SelectUserOnTile;
    // Nothing is redrawn while the unit stays on its tile. With NO_TILE there is no earlier tile
    // to start from, so this never sets the first one itself.
    if (!unit || before == NO_TILE || before == unit->tilePosition) return;
    // The old mark may lie on the tile last visited, on the start or on the tile chosen before, so
    // all three are cleared.
    for (const TilePos place : {before, unit->preMoveTilePosition, unit->preDecideTilePosition})
        if (FieldTile* tile = battle.getBattleTile(place)) tile->hideSelectTile();
    selection.m_SelectUserOnTile = unit->tilePosition;

    const FieldTile* const tile = battle.getBattleTile(unit->tilePosition);
    if (!tile) return;
    const MOVE_TYPE action = UnitTouch::actionOn(*tile);
    // Only a plain move ends on the tile itself; for any other action the arrow falls back to the
    // start, unless showTarget() finds a tile to act from.
    TilePos end = action == MOVE_TYPE::MOVE ? tile->pos() : unit->preMoveTilePosition;
    if (m_FloatingUnit) end = showTarget(tile->pos(), action).value_or(end);
    battle.colors.showTileMoveArrow(unit->preMoveTilePosition, end);
    if (FieldTile* last = battle.getBattleTile(end))
        last->showSelectTile(FieldTile::SELECT_TYPE::CONTROLL_TARGET);
}

// Returns the tile from which the dragged unit would act; none when there is nobody to act on.
std::optional<TilePos> UnitDrag::showTarget(TilePos place, MOVE_TYPE action) {
    FieldSelection& selection = battle.selection;
    // The former target and its header go first, since the early return below must leave none of
    // them on show.
    selection.ResetTargetUnit();
    COverlayManager::I()->showHeader(COverlayManager::BATLE_STATUS, false);
    CCardStatusView::ChangeStatusSingle(&battle.m_UserTeam, m_FloatingUnit.get());

    Combatant* const target = battle.getUnitInTile(place);
    const bool support = action == MOVE_TYPE::SUPPORT;
    if (!target || (!support && action != MOVE_TYPE::ATTACK)) return std::nullopt;
    selection.markTarget(CBattleUnitBase::of(*target), support);
    UnitTouch& touch = m_FloatingUnit->touch;
    const TilePos from = support ? touch.getEnableSupportLocus(place) : touch.getEnableAttackLocus(place);
    // An object gets its mark and a tile to act from, but no forecast.
    if (!target->isMapObject()) selection.showForecast(support);
    return from;
}

// --- the drop ---

void UnitDrag::decideMovePosition(CBattleUserUnit& unit, TilePos tile, MOVE_TYPE type) {
    // The action below needs only the parameters, so the selection can be dropped before it.
    battle.selection.ResetSelectAndTargetUnit();
    Combatant* const target = battle.getUnitInTile(tile);
    if (type == MOVE_TYPE::NONE) {
        battle.mapObjParent->AnimationMoveTo(unit.preMoveTilePosition, true);
    } else if (type == MOVE_TYPE::ATTACK && target) {
        if (battle.isTutorial() && target->isEnemy()) battle.tutorial.showNextTutorial();
        CBattleUnitBase& defender = CBattleUnitBase::of(*target);
        if (target->isMapObject()) Vel::C::LOG("attack to" + defender.object().name());
        battle.actions.IntoUnitAttackBattle(unit, defender, target->isMapObject());
    } else if (type == MOVE_TYPE::SUPPORT && target) {
        battle.actions.IntoUnitSupportBattle(unit, CBattleUnitBase::of(*target));
    } else {
        // Reached by a plain move, and also by an attack or support whose tile holds nobody.
        battle.m_ePhase = PHASE::USER_CHECK_RESULT;
    }
    battle.colors.ResetTileMovableColor();
}
