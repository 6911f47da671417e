#pragma once

#include "battle/rules/TilePos.h"

class BattleState;
class Combatant;

// A tile for a unit that comes back to life: where it died, else the nearest one that nobody stands on and
// that it can enter.
TilePos freeTileNear(const BattleState& battle, const Combatant& unit, TilePos place);
