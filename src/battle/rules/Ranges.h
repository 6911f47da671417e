// How far a unit gets in its turn, and what it could strike or support from there. The results depend on the
// flags of the tiles as they are now.
#pragma once

#include "battle/rules/TilePos.h"

#include <vector>

class BattleState;
class Combatant;

// The tile where its move began comes first; allies' tiles are in it, since it may pass them.
std::vector<TilePos> getMovableTile(const BattleState& battle, bool user, const Combatant& unit);

struct AttackableTiles {
    std::vector<TilePos> attack, support;
};
// From each of the tiles on which it could stop. Its own first tile is in neither list.
AttackableTiles getAttackableTile(
    const BattleState& battle, const std::vector<TilePos>& movableTiles, const Combatant& unit);

// Whether a skill of that range reaches the tile from where the unit stands now.
bool checkEnableAccessRange(const Combatant& unit, TilePos tile, int range);

// The tile from which the unit acts on the target with that range: of those marked as movable and free, and
// its own first tile, the one nearest to the latter. That one too when there is none.
TilePos getOptimumTilefor(const BattleState& battle, const Combatant& unit, TilePos target, int range);

// What enemies could reach or strike next turn: rows from the bottom, each with its columns.
std::vector<std::vector<bool>> dangerGrid(const BattleState& battle);
