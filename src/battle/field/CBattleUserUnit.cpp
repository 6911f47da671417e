#include "battle/field/CBattleUserUnit.h"

#include "battle/rules/ToCome.h"

void CBattleUserUnit::init(
    int, const std::string&, const std::string&, const std::string&, TilePos, engine::Vec2) {
    toCome();
}

void CBattleUserUnit::UpdateStatus() {
    toCome();
}

void CBattleUserUnit::UpdateTileEffectStatus() {
    toCome();
}

void CBattleUserUnit::ApplyLeaderSkill(const CTSkillData*) {
    toCome();
}

void CBattleUserUnit::addStatusSkill(const CTSkillData&) {
    toCome();
}

std::optional<Status> CBattleUserUnit::makeBufStatus(const CTBuf&) const {
    toCome();
    return {};
}
