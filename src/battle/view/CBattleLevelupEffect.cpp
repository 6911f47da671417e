/*
 * start() runs the base class's start(), then hands over to toCome().
 */
#include "battle/view/CBattleLevelupEffect.h"

#include "battle/rules/ToCome.h"

void CBattleLevelupEffect::start() {
    Action::start();
    toCome();
}
