#include "battle/field/CBattleMapTile.h"

#include "battle/rules/ToCome.h"

void CBattleMapTile::TileColorUpdate() {
    toCome();
}

void CBattleMapTile::showSelectTile(SELECT_TYPE) {
    toCome();
}

void CBattleMapTile::hideSelectTile() {
    toCome();
}

void CBattleMapTile::setArrowTile(int) {
    toCome();
}
