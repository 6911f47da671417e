// Before the first action of a battle, the player may rearrange the units on their start tiles.
#pragma once

#include "battle/rules/TilePos.h"

class CBattleInnerManager;
class CBattleUnitBase;
class CBattleUserUnit;

class Formation {
public:
    explicit Formation(CBattleInnerManager& battle) : battle(battle) {}

    bool IntoChangeFormaion(); // false when it is too late
    void endChangeFormaion();
    // Tells every unit of the player whether it is being rearranged.
    void IsResetFormation(bool on);

    // A tap on a unit, or on a tile.
    void selectTileUnitInChangeFormation(CBattleUnitBase* unit, TilePos tile);
    // Whoever stands on the tile goes to the dropped unit's old one.
    void devideMovePositionFormation(CBattleUserUnit& unit, TilePos tile, TilePos moveBy);

private:
    CBattleInnerManager& battle;
};
