/*
 * Narrows ShowEffect down to the battle's banners: effect and place are fixed, the caller picks
 * the animation.
 */
#include "battle/view/Banner.h"

#include "battle/field/coords.h"
#include "toolkit/action/Shows.h"

Vel::NodeRef playBanner(std::string animation) {
    return Vel::ShowEffect::create(
        "effect/battle/turn_change", "turn_change", SCREEN_MIDDLE, std::move(animation), false, true);
}
