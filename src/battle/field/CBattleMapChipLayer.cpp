#include "battle/field/CBattleMapChipLayer.h"

#include "battle/rules/ToCome.h"

void CBattleMapChipLayer::init(int, int, engine::TexturePtr, const Vel::Value::List&) {
    toCome();
}

void CBattleMapChipLayer::changeChip(int, TilePos, int) {
    toCome();
}
