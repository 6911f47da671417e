#include "battle/rules/Ranges.h"

#include "battle/rules/ToCome.h"

std::vector<TilePos> getMovableTile(const BattleState&, bool, const Combatant&) {
    toCome();
    return {};
}

AttackableTiles getAttackableTile(const BattleState&, const std::vector<TilePos>&, const Combatant&) {
    toCome();
    return {};
}

bool checkEnableAccessRange(const Combatant&, TilePos, int) {
    toCome();
    return {};
}

TilePos getOptimumTilefor(const BattleState&, const Combatant&, TilePos, int) {
    toCome();
    return {};
}

std::vector<std::vector<bool>> dangerGrid(const BattleState&) {
    toCome();
    return {};
}
