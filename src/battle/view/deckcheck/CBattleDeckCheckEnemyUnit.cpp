/*
 * Fills an enemy's entry with a gauge 87 wide when full; without a unit it stays as it is.
 */
#include "battle/view/deckcheck/CBattleDeckCheckEnemyUnit.h"

#include "net/CResource.h"
#include "toolkit/Parts.h"

void CBattleDeckCheckEnemyUnit::setData(CBattleUnitBase* unit) {
    if (!unit) return;
    show(*unit, 87);
    parts::setPicture(object(), "element", CResource::I()->getElemnetSprite(unit->element, unit->weapon));
}
