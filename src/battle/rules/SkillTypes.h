// What the kinds of skills have in common.
#pragma once

#include "data/Enums.h"

constexpr bool isDamage(SKILL_TYPE type) {
    return type == SKILL_TYPE::ATTACK || type == SKILL_TYPE::MYSTERY || type == SKILL_TYPE::ALL_MYSTERY;
}
constexpr bool isHeal(SKILL_TYPE type) {
    return type == SKILL_TYPE::SUPPORT || type == SKILL_TYPE::SAPPORT_MYSTERY ||
           type == SKILL_TYPE::SAPPORT_ALL_MYSTERY;
}
// One unit's own, which its charge pays for.
constexpr bool isUnitMystery(SKILL_TYPE type) {
    return type == SKILL_TYPE::MYSTERY || type == SKILL_TYPE::SAPPORT_MYSTERY;
}
// The leader's, which the side's gauge pays for.
constexpr bool isAllMystery(SKILL_TYPE type) {
    return type == SKILL_TYPE::ALL_MYSTERY || type == SKILL_TYPE::SAPPORT_ALL_MYSTERY;
}
constexpr bool isMystery(SKILL_TYPE type) {
    return isUnitMystery(type) || isAllMystery(type);
}
