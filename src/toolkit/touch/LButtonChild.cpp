#include "toolkit/touch/LButtonChild.h"

#include "shell/effects/CAudio.h"
#include "toolkit/action/Sequence.h"
#include "toolkit/action/Tweens.h"
#include "toolkit/touch/LButton.h"

void LButtonChild::start() {
    lButton = object().get<Vel::LButton>();
}

// Else the bounce would go on when the button is shown again.
void LButtonChild::hidden() {
    if (!std::exchange(hasBounced_, false)) return;
    stopAllAction();
    object().setScale({1, 1, 1});
}

bool LButtonChild::isInteractable() const {
    return lButton && lButton->isInteractable();
}

void LButtonChild::press() {
    if (isInteractable()) upScaling();
}

void LButtonChild::release() {
    if (isInteractable()) downScaling();
}

void LButtonChild::click() {
    if (buttonSE == ON_OFF::ON) submit();
}

void LButtonChild::submit() {
    if (!isInteractable()) return;
    if (CAudio::I()) CAudio::I()->playSE(seId);
    downScaling();
}

void LButtonChild::upScaling() {
    bounce(Vel::Sequence::create({
        Vel::ScaleTo::create(&object(), {1.1f, 1.1f, 1.1f}, 0.2f, Vel::Ease::BACK_OUT),
        Vel::ScaleTo::create(&object(), {1, 1, 1}, 0.2f, Vel::Ease::BACK_OUT),
    }));
}

void LButtonChild::downScaling() {
    bounce(Vel::ScaleTo::create(&object(), {1, 1, 1}, 0.2f, Vel::Ease::BACK_OUT));
}

void LButtonChild::bounce(Vel::NodeRef steps) {
    if (!ScalingButton) return;
    hasBounced_ = true;
    runAction(std::move(steps));
}
