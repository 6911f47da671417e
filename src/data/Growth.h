// How the stats of units and equipment grow with their level.
#pragma once

#include "toolkit/Maths.h"

#include <cmath>

// In single precision, then to the nearest whole number, a half to the even one: screens and battles share
// these numbers.
inline int grownTo(int level, int base, float growth) {
    const float factor = static_cast<float>(std::pow(double(growth), double(level - 1)));
    const float product = static_cast<float>(base) * factor;
    return Vel::C::toInt(std::nearbyint(double(product)));
}
