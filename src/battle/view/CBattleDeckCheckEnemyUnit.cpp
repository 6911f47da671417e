/*
 * Setting the unit and selecting it both hand over to toCome().
 */
#include "battle/view/CBattleDeckCheckEnemyUnit.h"

#include "battle/rules/ToCome.h"

void CBattleDeckCheckEnemyUnit::setData(CBattleEnemyUnit*) {
    toCome();
}

void CBattleDeckCheckEnemyUnit::Select() {
    toCome();
}
