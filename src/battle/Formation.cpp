/*
 * Each method makes one call, to toCome(), and uses none of its arguments; IntoChangeFormaion()
 * has false behind that call.
 */
#include "battle/Formation.h"

#include "battle/rules/ToCome.h"

bool Formation::IntoChangeFormaion() {
    toCome();
    return {};
}

void Formation::endChangeFormaion() {
    toCome();
}

void Formation::IsResetFormation(bool) {
    toCome();
}

void Formation::selectTileUnitInChangeFormation(CBattleUnitBase*, TilePos) {
    toCome();
}

void Formation::devideMovePositionFormation(CBattleUserUnit&, TilePos, TilePos) {
    toCome();
}
