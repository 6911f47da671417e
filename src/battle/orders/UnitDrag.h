// Shows on the field what a dragged unit would do, and carries it out when the unit is dropped. How the unit
// follows the finger is UnitTouch's.
#pragma once

#include "battle/field/UnitTouch.h"
#include "engine/Ref.h"

#include <optional>

class CBattleInnerManager;
class CBattleUnitBase;
class CBattleUserUnit;

class UnitDrag {
public:
    explicit UnitDrag(CBattleInnerManager& battle) : battle(battle) {}

    using MOVE_TYPE = UnitTouch::MOVE_TYPE;

    engine::Ref<CBattleUserUnit> m_FloatingUnit;

    void LongTappedUserUnit(CBattleUserUnit& unit); // it was lifted
    void DragMovingTile(engine::Vec2 move);         // the ground is dragged, in pixels

    // Every frame of the player's turn: the map scrolls when the unit is near an edge, and what it would do
    // where it is now is shown.
    void frame();

    // Carries out what the unit has decided by its drop.
    void decideMovePosition(CBattleUserUnit& unit, TilePos tile, MOVE_TYPE type);

    // Forgets the dragged unit. To be called however the drag ends.
    void release();

private:
    void DragMovingUserUnit();
    void showWay();
    std::optional<TilePos> showTarget(TilePos place, MOVE_TYPE action);

    CBattleInnerManager& battle;
};
