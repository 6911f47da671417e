// What the tiles show. They are never patched: a change clears all of them and marks them anew, and then adds
// the ranges that it needs. Select markers come last, since every redraw hides them.
#pragma once

#include "battle/rules/TilePos.h"

#include <vector>

class CBattleInnerManager;
class Combatant;

class FieldColors {
public:
    explicit FieldColors(CBattleInnerManager& battle) : battle(battle) {}

    // Who stands where, and nothing else.
    void ResetTileMovableColor();

    // The same, and all that the unit could reach, strike and support.
    void showReach(const Combatant& unit);
    // Marks how far the unit gets, and returns those tiles.
    std::vector<TilePos> applyMovableTileColor(bool user, const Combatant& unit);
    // Marks what it could strike and support from them.
    void applyAttackableTileColor(const std::vector<TilePos>& movableTiles, const Combatant& unit);
    void HideUserUnitSelectTile();

    // The way of the selected unit: along x as far as it goes, then along y, at most nine steps.
    void showTileMoveArrow(TilePos start, TilePos end);
    void hideTileMoveArrow();
    // The piece for a tile that is entered in one direction and left in another; 0 for none.
    static int tileArrowDir(bool start, bool end, TilePos entered, TilePos left);

    // What the enemies could reach or strike.
    void calcDangerArea();
    void showDangerArea(); // or hides it, when it is shown
    void hideDangerArea();

private:
    CBattleInnerManager& battle;
};
