#include "battle/field/CBattleMapObjectUnit.h"

#include "battle/rules/ToCome.h"

void CBattleMapObjectUnit::init(
    int, const std::string&, const std::string&, const std::string&, TilePos, engine::Vec2) {
    toCome();
}

void CBattleMapObjectUnit::UpdateStatus() {
    toCome();
}

void CBattleMapObjectUnit::UpdateTileEffectStatus() {
    toCome();
}

void CBattleMapObjectUnit::onSPRTap(engine::Vec2) {
    toCome();
}

void CBattleMapObjectUnit::deadAction() {
    toCome();
}
