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
    if (!rest_) return;
    stopAllAction();
    object().setScale(*rest_);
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
    bounce({1.1f, 1});
}

void LButtonChild::downScaling() {
    bounce({1});
}

void LButtonChild::bounce(std::initializer_list<float> sizes) {
    if (!ScalingButton) return;
    if (!rest_) rest_ = object().scale();
    stopAllAction(); // else the one before would hold the button large, and then let it jump
    const auto steps = Vel::Sequence::create();
    for (const float size : sizes)
        steps->addAction(Vel::ScaleTo::create(&object(), *rest_ * size, 0.2f, Vel::Ease::BACK_OUT));
    runAction(steps);
}
