/*
 * Both methods hand over to toCome(); AnimationTo() has an empty node as its result.
 */
#include "battle/view/CBattleUnitHPNumber.h"

#include "battle/rules/ToCome.h"

void CBattleUnitHPNumber::setNumber(int) {
    toCome();
}

Vel::NodeRef CBattleUnitHPNumber::AnimationTo(int, float) {
    toCome();
    return {};
}
