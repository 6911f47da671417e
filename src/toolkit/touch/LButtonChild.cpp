#include "toolkit/touch/LButtonChild.h"

#include "shell/effects/CAudio.h"
#include "toolkit/action/Sequence.h"
#include "toolkit/action/Tweens.h"
#include "toolkit/touch/LButton.h"

void LButtonChild::start() {
    Action::start();
    lButton = object().get<Vel::LButton>();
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
    if (!ScalingButton) return;
    runAction(Vel::Sequence::create({
        Vel::ScaleTo::create(&object(), {1.1f, 1.1f, 1.1f}, 0.2f, Vel::Ease::BACK_OUT),
        Vel::ScaleTo::create(&object(), {1, 1, 1}, 0.2f, Vel::Ease::BACK_OUT),
    }));
}

void LButtonChild::downScaling() {
    if (ScalingButton) runAction(Vel::ScaleTo::create(&object(), {1, 1, 1}, 0.2f, Vel::Ease::BACK_OUT));
}
