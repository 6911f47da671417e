/*
 * addPower() and frame() hand over to toCome(), frame() after the base class's frame().
 */
#include "battle/view/CBattleOverlayScroll.h"

#include "battle/rules/ToCome.h"

void CBattleOverlayScroll::addPower(DIR, float) {
    toCome();
}

void CBattleOverlayScroll::frame() {
    Action::frame();
    toCome();
}
