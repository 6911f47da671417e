/*
 * Showing and hiding both hand over to toCome(); the string is not read.
 */
#include "battle/view/CBattleBGAnimation.h"

#include "battle/rules/ToCome.h"

void CBattleBGAnimation::showBG(const std::string&) {
    toCome();
}

void CBattleBGAnimation::hideBG() {
    toCome();
}
