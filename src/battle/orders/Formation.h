// Before the first action of a battle, the player may rearrange the units on their start tiles.
#pragma once

#include "battle/rules/TilePos.h"

class CBattleInnerManager;
class CBattleUnitBase;
class CBattleUserUnit;
class Combatant;

class Formation {
public:
    explicit Formation(CBattleInnerManager& battle) : battle(battle) {}

    bool IntoChangeFormaion(); // false when it is too late
    void endChangeFormaion();
    // Tells every unit of the player whether it is being rearranged.
    void IsResetFormation(bool on);

    // A tap on a unit, or on a tile.
    void selectTileUnitInChangeFormation(CBattleUnitBase* unit, TilePos tile);
    // The unit was dropped on the tile. It goes back from any but a start tile; whoever stands there changes
    // places with it.
    void devideMovePositionFormation(CBattleUserUnit& unit, TilePos tile);

private:
    bool swapTo(CBattleUnitBase& unit, TilePos tile); // whether somebody else stood there
    static void place(Combatant& unit, TilePos tile);

    CBattleInnerManager& battle;
};
