/*
 * The click and the setting of the character go straight to toCome(); start() runs the base
 * class's start() first.
 */
#include "battle/view/CBattleLevelUp.h"

#include "battle/rules/ToCome.h"

void CBattleLevelUp::setCharacter(
    int, int, std::optional<CTCharacter>, std::optional<CTCharacter>, engine::Callback<void()>) {
    toCome();
}

void CBattleLevelUp::ClickFrame() {
    toCome();
}

void CBattleLevelUp::start() {
    Action::start();
    toCome();
}
