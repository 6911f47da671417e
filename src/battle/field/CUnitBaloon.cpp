/*
 * Picks, places and hides the picture over a unit, keeps it bobbing and tells whether a point hits
 * it.
 */
#include "battle/field/CUnitBaloon.h"

#include "toolkit/action/Sequence.h"
#include "toolkit/action/Tweens.h"

void CUnitBaloon::showBaloon(UNIT_BALOON type) {
    object().get<engine::SpriteRenderer>()->sprite = baloon[size_t(type)];
    object().setPosition({0, 1, -1.1f});
    object().setActive(true);
}

void CUnitBaloon::hideBaloon() {
    object().setActive(false);
}

bool CUnitBaloon::contains(engine::Vec2 world) const {
    const auto* const picture = object().get<engine::SpriteRenderer>();
    return object().isActive() && picture->bounds()->contains(object().matrix().unproject(world));
}

void CUnitBaloon::start() {
    // Both halves move by the same 0.05, so a round of one second ends where it began and the
    // balloon does not drift.
    runAction(Vel::Repeat::create(Vel::Sequence::create({
        Vel::MoveBy::create(&object(), {0, -0.05f}, 0.5f, Vel::Ease::QUAD_OUT),
        Vel::MoveBy::create(&object(), {0, 0.05f}, 0.5f, Vel::Ease::QUART_IN),
    })));
}
