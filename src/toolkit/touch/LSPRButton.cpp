/*
 * With ScalingButton it grows on a press, shrinks on the release, and tells OnTap when the
 * shrinking is done. LInnerTouchManager calls onSPRUp before onSPRTap, so the tap only sets
 * isTapWaiting_, and the last step of the sequence begun by onSPRUp picks it up.
 */
#include "toolkit/touch/LSPRButton.h"

#include "engine/draw/SpriteRenderer.h"
#include "shell/effects/CAudio.h"
#include "toolkit/action/Sequence.h"
#include "toolkit/action/Steps.h"
#include "toolkit/action/Tweens.h"

void LSPRButton::start() {
    if (auto* sprite = object().get<engine::SpriteRenderer>(); sprite && !IsActive)
        sprite->color = {0.5f, 0.5f, 0.5f, 1};
}

void LSPRButton::onSPRDown(engine::Vec2) {
    if (!IsActive || !ScalingButton) return;
    // Taken once, before the first growth; at a later press the object may be in mid-bounce.
    if (!rest_) rest_ = object().scale();
    const engine::Vec3 large(rest_->x * 1.1f, rest_->y * 1.1f, rest_->z);
    runAction(Vel::ScaleTo::create(&object(), large, 0.2f, Vel::Ease::BACK_OUT));
}

void LSPRButton::onSPRUp(engine::Vec2) {
    if (!IsActive || !ScalingButton) return;
    stopAllAction(); // it may still be growing; a tap that waits comes with the steps below
    runAction(Vel::Sequence::create({
        Vel::ScaleTo::create(&object(), rest_.value_or(object().scale()), 0.2f, Vel::Ease::BACK_OUT),
        Vel::Callback::create(this,
            [this] {
                if (std::exchange(isTapWaiting_, false)) tap();
            }),
    }));
}

void LSPRButton::onSPRTap(engine::Vec2) {
    if (!IsActive) return;
    if (ScalingButton)
        isTapWaiting_ = true;
    else
        tap();
}

void LSPRButton::tap() {
    if (playSE && CAudio::I()) CAudio::I()->playSE(seId);
    OnTap();
}
