/*
 * Entry points for building a battle; each calls toCome(), and AddEnemyUnit's own return value is
 * null.
 */
#include "battle/BattleSetUp.h"

#include "battle/rules/ToCome.h"

void BattleSetUp::start() {
    toCome();
}

void BattleSetUp::PhaseInitial() {
    toCome();
}

CBattleEnemyUnit* BattleSetUp::AddEnemyUnit(int, const std::string&, TilePos) {
    toCome();
    return {};
}
