/*
 * Setting the unit and selecting it both hand over to toCome().
 */
#include "battle/view/CBattleDeckCheckUserUnit.h"

#include "battle/rules/ToCome.h"

void CBattleDeckCheckUserUnit::setData(CBattleUserUnit*) {
    toCome();
}

void CBattleDeckCheckUserUnit::Select() {
    toCome();
}
