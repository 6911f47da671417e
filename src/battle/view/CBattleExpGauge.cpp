/*
 * Both methods hand over to toCome(), start() after the base class's start().
 */
#include "battle/view/CBattleExpGauge.h"

#include "battle/rules/ToCome.h"

void CBattleExpGauge::setData(int, int, std::string, engine::Callback<void()>) {
    toCome();
}

void CBattleExpGauge::start() {
    Action::start();
    toCome();
}
