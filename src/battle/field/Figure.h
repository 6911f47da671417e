// The figures of player's units and enemies, on the field.
#pragma once

#include "engine/Object.h"

class CBattleUnitBase;

// Makes the unit's figure below it and remembers it as its animationChild. Enemies look the other way.
void placeFigure(CBattleUnitBase& unit, bool isMirrored);
