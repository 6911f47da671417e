// How far a unit gets in its turn, and what it could strike or support from there. The results depend on the
// flags of the tiles as they are now.
#pragma once

#include "battle/rules/TilePos.h"

#include <vector>

class BattleState;
class Combatant;

// The tiles that the unit could reach, first the one where its move began. Tiles of allies are among them,
// since units pass their allies, though they can't stop there.
std::vector<TilePos> getMovableTile(const BattleState& battle, bool user, const Combatant& unit);

struct AttackableTiles {
    std::vector<TilePos> attack, support;
};
// What the unit could strike and support from any of the tiles on which it could stop. Where its move began
// is in neither list.
AttackableTiles getAttackableTile(
    const BattleState& battle, const std::vector<TilePos>& movableTiles, const Combatant& unit);

// Whether a skill of that range reaches the tile from where the unit stands now.
bool checkEnableAccessRange(const Combatant& unit, TilePos tile, int range);

// The tile from which the unit should act on the target with a skill of that range. It stays where its move
// began when the target is in range from there; else it takes the nearest free tile that is marked as
// movable. When there is none, it stays, too.
TilePos getOptimumTilefor(const BattleState& battle, const Combatant& unit, TilePos target, int range);

// What enemies could reach or strike next turn: rows from the bottom, each with its columns.
std::vector<std::vector<bool>> dangerGrid(const BattleState& battle);
