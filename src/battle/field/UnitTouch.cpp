/*
 * Turns the events of a finger into a drag of one unit. onSPRDown() notes the press, frame()
 * decides from time and distance whether to lift the unit or call its mystery, onSPRMove() lets
 * the lifted unit follow and records its way, and onSPRUp() ends the touch and settles the drop.
 * The drop asks the tile's marks for the action and the recorded way for the place to act from.
 * The unit's isLifted says whether a drag runs, and end() clears it.
 */
#include "battle/field/UnitTouch.h"

#include "battle/CBattleInnerManager.h"
#include "battle/field/coords.h"
#include "battle/rules/Ranges.h"
#include "engine/touch/Input.h"
#include "shell/dialogs/CCardStatusView.h"
#include "toolkit/Log.h"

#include <algorithm>

using engine::Vec2;

namespace {

constexpr float LONG_PRESS = 0.25f; // seconds
// Pixels that a finger moves before it lifts the unit; the longer way leaves time to call its mystery.
constexpr float DRAG_DISTANCE = 10, DRAG_DISTANCE_CHARGED = 60;
constexpr float LIFTED_DEPTH = -35;

CBattleInnerManager& battle() {
    return *CBattleInnerManager::I();
}

Vec2 placeUnder(Vec2 finger) {
    return screen2MapPos(finger, battle().mapObjParent->getPosition());
}

} // namespace

// --- press ---

void UnitTouch::onSPRDown(Vec2 position) {
    if (unit.isLifted) return; // a second finger
    m_onDownPosition = m_onMovePosition = position;
    m_bTouching = true;
}

void UnitTouch::end() {
    m_bTouching = false;
    m_onMovePosition = m_onDownPosition;
    unit.resetColliderSize();
    // The flag is cleared before release() is called, and only a lifted unit gets that far, so a
    // second end() does not release again.
    if (std::exchange(unit.isLifted, false)) battle().drag.release();
}

void UnitTouch::frame() {
    if (!m_bTouching) return;
    // A charged unit is lifted late; without a larger collider it would have lost the finger by then.
    if (canBeLifted()) unit.expandColliderSize();
    const bool isCharged = unit.isEnableMystery() && !unit.m_bIsResetFormation;
    const engine::Input::Pointer& pointer = engine::Input::pointer();
    const bool isLong = pointer.liftTime - pointer.pressTime > LONG_PRESS;
    const bool isFar =
        (m_onMovePosition - m_onDownPosition).length() >= (isCharged ? DRAG_DISTANCE_CHARGED : DRAG_DISTANCE);
    // An uncharged unit is lifted after 0.25 seconds or 10 pixels. A charged one calls its mystery
    // after that time and is lifted only by 60 pixels before it, so 30 pixels in 0.2 seconds do
    // nothing yet.
    if ((isLong || isFar) && canBeLifted()) {
        if (isLong && isCharged)
            DoMystery();
        else if (isFar || !battle().selection.isFingerOnBaloon()) // a slow tap on the balloon is no drag
            lift();
    }
}

bool UnitTouch::canBeLifted() const {
    return unit.canAct() && !unit.isLifted && !unit.isTileAnimating() &&
           battle().selection.isEnableUserInteract();
}

void UnitTouch::DoMystery() {
    CCardStatusView::ChangeStatusSingle(unit.myTeam, &unit);
    battle().mystery.DoMystery(&unit);
}

// --- drag ---

void UnitTouch::lift() {
    unit.isLifted = true;
    unit.expandColliderSize();
    m_DraggingLocus = {unit.tilePosition}; // which the finger has left when the map scrolls below it
    m_onMovePosition = m_onDownPosition;
    battle().drag.LongTappedUserUnit(unit);
    follow(m_onDownPosition);
}

void UnitTouch::onSPRMove(Vec2 position, Vec2) {
    if (unit.isTileAnimating()) return;
    if (m_bTouching) m_onMovePosition = position;
    if (!unit.isLifted) return;
    follow(position);
    // Counts as letting go. This area is higher than the field's in decideMovePosition(), so a
    // point outside it is off the field too and the unit goes back.
    if (!acrossScreen(0, 1334).contains(position)) onSPRUp(position);
}

TilePos UnitTouch::tileMeant(Vec2 place) const {
    const CActiveMapData& map = *battle().getActiveMapData();
    // Only the sides count as beside: on a map 6 tiles wide, 6.6 tiles to the right means the tile
    // that the unit left, while a point below the map means row 0.
    const bool isBeside = place.x < -TILE / 2 || place.x > (float(map.w) + 0.5f) * TILE;
    return isBeside ? unit.preMoveTilePosition : getMapPos2TilePos(place, map.w, map.h);
}

void UnitTouch::follow(Vec2 finger) {
    const Vec2 place = placeUnder(finger);
    unit.object().setPosition({place.x, place.y, LIFTED_DEPTH});
    const TilePos tile = tileMeant(place);
    if (tile == unit.tilePosition) return;
    const FieldTile* const below = battle().getBattleTile(tile);
    // Only tiles where the unit could stop join its way; over an enemy it takes that position but
    // leaves no entry.
    if (below && actionOn(*below) == MOVE_TYPE::MOVE) m_DraggingLocus.push_back(tile);
    unit.tilePosition = tile;
    unit.UpdateTileEffect();
}

TilePos UnitTouch::getEnableAttackLocus(TilePos target) {
    return getEnableLocus(target, unit.attackSkill());
}

TilePos UnitTouch::getEnableSupportLocus(TilePos target) {
    return getEnableLocus(target, unit.supportSkill());
}

TilePos UnitTouch::getEnableLocus(TilePos target, const CTSkillData* skill) {
    TilePos place = unit.preMoveTilePosition;
    if (skill) {
        // Searched from the end, for the exact range: if the way's distances to the target ran 3,
        // 2, 1, 2 and the range is 2, the last tile is taken, not the second.
        const auto last = std::find_if(m_DraggingLocus.rbegin(), m_DraggingLocus.rend(),
            [&](TilePos tile) { return distance(tile, target) == skill->range; });
        place =
            last == m_DraggingLocus.rend() ? getOptimumTilefor(battle(), unit, target, skill->range) : *last;
    }
    unit.preDecideTilePosition = place;
    unit.UpdateTileEffect();
    return place;
}

// --- drop ---

UnitTouch::MOVE_TYPE UnitTouch::actionOn(const FieldTile& tile) {
    // A free tile marked for movement comes first; an attack needs its mark and also something to
    // hit on the tile.
    if (tile.isEnableMove() && !tile.isInOtherUnit()) return MOVE_TYPE::MOVE;
    if (tile.isEnableAttack() && (tile.isInEnemyUnit() || tile.isInObjectUnit())) return MOVE_TYPE::ATTACK;
    return tile.isSupport() ? MOVE_TYPE::SUPPORT : MOVE_TYPE::NONE;
}

void UnitTouch::onSPRUp(Vec2 position) {
    if (unit.isTileAnimating()) return;
    // Read before end(), which clears the flag.
    const bool isDropped = unit.isLifted;
    end();
    if (isDropped) decideMovePosition(position);
}

void UnitTouch::decideMovePosition(Vec2 position) {
    // The turn has ended below the finger, or the computer plays now.
    if (!battle().selection.isEnableUserInteract()) return unit.returnToPreMoveTile();

    const TilePos place = tileMeant(placeUnder(position));
    const bool isOnField = acrossScreen(144, 998).contains(position);
    const FieldTile* const tile = isOnField ? battle().getBattleTile(place) : nullptr;
    const TilePos allowed = battle().tutorial.GetAvailableTilePos();
    if (!tile) {
        unit.returnToPreMoveTile();
        battle().drag.decideMovePosition(unit, place, MOVE_TYPE::NONE);
    } else if (allowed != TilePos{} && allowed != place) {
        unit.returnToPreMoveTile();
        battle().clearSelection();
    } else if (battle().isPhase(BattleState::PHASE::USER_RESET_FORMATION)) {
        battle().formation.devideMovePositionFormation(unit, place);
    } else {
        // settle() moves the unit first; the drag then hears what came of it.
        battle().drag.decideMovePosition(unit, place, settle(*tile));
    }
}

UnitTouch::MOVE_TYPE UnitTouch::settle(const FieldTile& tile) {
    const MOVE_TYPE action = actionOn(tile);
    if (action == MOVE_TYPE::MOVE) {
        unit.MoveToAimTappedTile(tile.pos());
        unit.ifMovedEndTurn(true);
        return action;
    }
    const bool isAttack = action == MOVE_TYPE::ATTACK;
    if (action != MOVE_TYPE::NONE && goToAct(tile.pos(), isAttack ? unit.attackSkill() : unit.supportSkill()))
        return action;
    unit.returnToPreMoveTile();
    return MOVE_TYPE::NONE;
}

bool UnitTouch::goToAct(TilePos target, const CTSkillData* skill) {
    // Nothing in getEnableLocus() itself ensures that its fallback lies at the range, so the
    // distance is checked before the unit goes there.
    if (!skill || distance(getEnableLocus(target, skill), target) != skill->range) return false;
    unit.returnToPreDecideTile();
    return true;
}

// --- taps ---

void UnitTouch::onSPRTap(Vec2 position) {
    if (unit.isTileAnimating() || !battle().selection.enableUnitSelect) return;
    // Named with its class, since a plain call would come back here through the unit's override
    // and never end.
    unit.CBattleUnitBase::onSPRTap(position);
    battle().selection.SelectUserUnit(&unit);
}

void UnitTouch::onSPRDoubleTap(Vec2) {
    FieldSelection& selection = battle().selection;
    if (unit.isTileAnimating() || !selection.enableUnitSelect) return;
    Vel::C::LOG("double" + unit.cardId);
    // While its mystery is aimed, two quick taps on the unit itself mean it as the target.
    if (selection.m_SelectedActUnit != &unit || !selection.isEnableUserInteract())
        return selection.SelectUserUnit(&unit);
    ForceTurnEnd();
    selection.DoubleTappedUserUnit();
}

void UnitTouch::ForceTurnEnd() {
    if (unit.activeTurn) return;
    // Comes first, so that the drag lets go of a lifted unit before its turn ends and it goes
    // back.
    end();
    unit.ActiveTurnEnd(true);
    unit.returnToPreMoveTile();
}
