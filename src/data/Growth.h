// How the stats of units and equipment grow with their level.
#pragma once

#include "toolkit/Maths.h"

#include <cmath>
#include <vector>

struct CSaveCard;
struct CTBuf;
struct CTCharacter;

// In single precision, then to the nearest whole number, a half to the even one: screens and battles share
// these numbers.
inline int grownTo(int level, int base, float growth) {
    if (level < 1 && growth == 0) return base; // level 0 is that of what has no curve, and would divide by 0
    const float factor = static_cast<float>(std::pow(double(growth), double(level - 1)));
    const float product = static_cast<float>(base) * factor;
    return Vel::C::toInt(std::nearbyint(double(product)));
}

// One stat of a unit, as its copy by getDataWithStatus has it: in long lists, copies would take too long.
int statAt(const CTCharacter& unit, int CTCharacter::*stat, int level, int additionalLuck,
    const std::vector<const CTBuf*>& bufs);
// That of a player's unit, with its status skills; 0 without master data.
int statOf(const CSaveCard& card, int CTCharacter::*stat);
