// Taps as the player makes them: what lies above an object, or covers the screen, takes them.
#pragma once

#include "engine/App.h"
#include "engine/steps/Hand.h"
#include "engine/ui/Place.h"

// On the middle of an object, with the time that people take before the next one.
inline void tap(const engine::Object& object) {
    const auto pass = [](float seconds) {
        for (float time = 0; time < seconds; time += 0.02f) engine::App::frame(0.02f);
    };
    const engine::Vec2 point = screenPoint(object);
    engine::Hand::press(1, point);
    pass(0.1f);
    engine::Hand::lift(1, point);
    pass(0.6f);
}
