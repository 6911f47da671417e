// Taps as the player makes them: what lies above an object, or covers the screen, takes them.
#pragma once

#include "engine/App.h"
#include "engine/steps/Hand.h"
#include "engine/ui/Place.h"

// On the middle of an object, until the frame in which it takes effect.
inline void tapOnly(const engine::Object& object) {
    const engine::Vec2 point = screenPoint(object);
    engine::Hand::press(1, point);
    for (int i = 0; i < 5; ++i) engine::App::frame(0.02f);
    engine::Hand::lift(1, point);
    engine::App::frame(0.02f);
}

// With the time that people take before the next one.
inline void tap(const engine::Object& object) {
    tapOnly(object);
    for (int i = 0; i < 30; ++i) engine::App::frame(0.02f);
}
