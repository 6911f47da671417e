/*
 * Every function here calls toCome(); once that returns, the target list is empty and no unit has
 * been changed.
 */
#include "battle/rules/BufTargets.h"

#include "battle/rules/ToCome.h"

std::vector<Combatant*> makeBufRadiusTarget(
    Combatant*, Combatant*, CTBuf::BUF_TARGET, const std::vector<CTRadiusPoint>&) {
    toCome();
    return {};
}

void ApplyBufInSkillCondition(
    Combatant&, const Combatant&, const CTSkillData&, const CTBuf&, std::string_view) {
    toCome();
}

void ApplyUnitPushBuf(Combatant&, TilePos, int) {
    toCome();
}
