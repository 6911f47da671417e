/*
 * Plays SENI on a click if the toggle is there, enabled and interactable, and CAudio exists.
 */
#include "toolkit/touch/ToggleSound.h"

#include "shell/effects/CAudio.h"

void ToggleSound::pointerClick(const engine::PointerEvent&) {
    const auto* toggle = object().get<engine::Toggle>();
    if (toggle && toggle->isEnabled() && toggle->isInteractable() && CAudio::I())
        CAudio::I()->playSE(Audio::SE::SENI);
}
