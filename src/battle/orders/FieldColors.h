// Marks the tiles of the field: who stands where, and how far units reach. The rules read these marks, too.
//
// Marks are never changed one by one. Whoever changes anything clears and marks all tiles anew with
// ResetTileMovableColor(), and then adds the ranges that are to be seen. Select markers come last, because
// every new mark of a tile hides its marker.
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

    // Who stands where, and all tiles that the unit could reach, strike and support.
    void showReach(const Combatant& unit);
    // Marks how far the unit gets, and returns those tiles.
    std::vector<TilePos> applyMovableTileColor(bool user, const Combatant& unit);
    // Marks what it could strike and support from them.
    void applyAttackableTileColor(const std::vector<TilePos>& movableTiles, const Combatant& unit);
    // Hides the select markers of all units of the player.
    void HideUserUnitSelectTile();

    // The way of the selected unit: along x as far as it goes, then along y, at most nine steps.
    void showTileMoveArrow(TilePos start, TilePos end);
    void hideTileMoveArrow();
    // The piece for a tile that is entered in one direction and left in another; 0 for none.
    static int tileArrowDir(bool start, bool end, TilePos entered, TilePos left);

    // What the enemies could reach or strike.
    void calcDangerArea();
    void showDangerArea(); // hides it when it is shown already
    void hideDangerArea();

private:
    CBattleInnerManager& battle;
};
