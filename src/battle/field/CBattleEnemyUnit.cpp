#include "battle/field/CBattleEnemyUnit.h"

#include "battle/rules/ToCome.h"

void CBattleEnemyUnit::init(
    int, const std::string&, const std::string&, const std::string&, TilePos, engine::Vec2) {
    toCome();
}

void CBattleEnemyUnit::UpdateStatus() {
    toCome();
}

void CBattleEnemyUnit::UpdateTileEffectStatus() {
    toCome();
}

std::optional<Status> CBattleEnemyUnit::makeBufStatus(const CTBuf&) const {
    toCome();
    return {};
}

void CBattleEnemyUnit::addSkillCount() {
    toCome();
}

void CBattleEnemyUnit::onSPRTap(engine::Vec2) {
    toCome();
}

void CBattleEnemyUnit::onSPRDoubleTap(engine::Vec2) {
    toCome();
}
