/*
 * Keeps a strength from 0 to 1 for each edge; pushes add to it, and frame drains it and uses it as
 * the arrow's height. A full arrow is gone after about 31 ticks.
 */
#include "battle/field/CBattleOverlayScroll.h"

#include "engine/Time.h"
#include "toolkit/Maths.h"

void CBattleOverlayScroll::addPower(DIR dir, float amount) {
    power[dir] = Vel::C::clamp(power[dir] + amount, 0, 1);
}

void CBattleOverlayScroll::frame() {
    Action::frame();
    for (int dir = 0; dir < NUM; ++dir) {
        power[dir] = Vel::C::clamp(power[dir] - TIME_DEFAULT * engine::Time::ticks(), 0, 1);
        const engine::Vec3 scale = Image[dir]->scale();
        Image[dir]->setScale({scale.x, power[dir], scale.z});
    }
}
