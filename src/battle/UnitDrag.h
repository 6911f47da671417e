// What the field does for a unit that is being dragged, and with one that is dropped.
#pragma once

#include "battle/rules/TilePos.h"
#include "engine/Math.h"
#include "engine/Ref.h"

class CBattleInnerManager;
class CBattleMapTile;
class CBattleUserUnit;

class UnitDrag {
public:
    explicit UnitDrag(CBattleInnerManager& battle) : battle(battle) {}

    enum class MOVE_TYPE { NONE, MOVE, ATTACK, SUPPORT };

    engine::Ref<CBattleUserUnit> m_FloatingUnit;

    void LongTappedUserUnit(CBattleUserUnit& unit); // it was lifted
    void DragMovingTile(engine::Vec2 move);         // the ground is dragged, in pixels

    // Every frame of the player's turn: the map scrolls when the unit is near an edge, and what it would do
    // where it is now is shown.
    void frame();

    // Carries out what the unit has decided by its drop. No tile: it went back.
    void decideMovePosition(CBattleUserUnit& unit, CBattleMapTile* tile, MOVE_TYPE type);

    // To be called by every end of a lift.
    void release() { m_FloatingUnit = nullptr; }

private:
    void DragMovingUserUnit();
    void showDragTarget();

    engine::Ref<CBattleMapTile> m_SelectUserOnTile; // carries the marker of the selected unit
    CBattleInnerManager& battle;
};
