/*
 * Showing, hiding and starting all call toCome, starting after Action::start.
 */
#include "battle/view/CUnitBaloon.h"

#include "battle/rules/ToCome.h"

void CUnitBaloon::showBaloon(UNIT_BALOON) {
    toCome();
}

void CUnitBaloon::hideBaloon() {
    toCome();
}

void CUnitBaloon::start() {
    Action::start();
    toCome();
}
