#include "battle/field/CBattleMakeMapChip.h"

#include "battle/rules/ToCome.h"

void CBattleMakeMapChip::init(int, int, engine::TexturePtr, const Vel::DataStore&) {
    toCome();
}

void CBattleMakeMapChip::changeChip(int, TilePos, int) {
    toCome();
}
