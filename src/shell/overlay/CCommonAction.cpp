/*
 * Slides an object between its resting place and a place outside of the screen, with the change of
 * activity and the callback tied to the ends of the slide.
 */
#include "shell/overlay/CCommonAction.h"

#include "engine/draw/Canvas.h"
#include "toolkit/action/Sequence.h"
#include "toolkit/action/Steps.h"
#include "toolkit/action/Tweens.h"

namespace {

constexpr float TIME = 0.2f;

} // namespace

// Only the axis of the slide changes: for a destination of {375, 600}, TOP gives {375, 1200}.
engine::Vec3 CCommonAction::outside(ACTION_DIRECTION direction) const {
    engine::Vec3 place = destination;
    switch (direction) {
    case RIGHT: place.x = engine::Canvas::slideWay(); break;
    case LEFT: place.x = -engine::Canvas::slideWay(); break;
    case TOP: place.y = 1200; break;
    case BOTTOM: place.y = -1200; break;
    }
    return place;
}

void CCommonAction::Show(ACTION_DIRECTION direction, engine::Callback<void()> callback) {
    object().setPosition(from == engine::Vec3() ? outside(direction) : from);
    object().setActive(true);
    runAction(Vel::Sequence::create({Vel::MoveTo::create(&object(), destination, TIME, Vel::Ease::QUAD_INOUT),
        Vel::Callback::create(this, [callback] { callback(); })}));
}

void CCommonAction::Hide(ACTION_DIRECTION direction, engine::Callback<void()> callback) {
    object().setActive(true);
    runAction(Vel::Sequence::create(
        {Vel::MoveTo::create(&object(), outside(direction), TIME, Vel::Ease::QUAD_INOUT),
            Vel::Callback::create(this, [this, callback] {
                // Goes inactive before the call, so a callback that shows the panel again isn't
                // undone.
                object().setActive(false);
                callback();
            })}));
}
