// The tiles that an area covers when it is placed on a target.
#pragma once

#include "battle/rules/TilePos.h"
#include "data/Skill.h"

#include <vector>

// In the order of the area's points, repeats included. NEAR turns the area with the direction from the user
// to the target, and spreads it by their distance; every other kind takes it as it is.
std::vector<TilePos> patternTiles(const CTSkillData& skill, TilePos target, TilePos user);
