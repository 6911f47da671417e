// One step of the guide: a story to read, a place to touch, or a wait until the battle goes on.
#pragma once

#include "engine/Math.h"

#include <functional>
#include <optional>
#include <string>

namespace engine {
class Button;
}

struct TutorialProgram {
    // What is lit, and alone can be touched. A tap on a button ends the step; without one, the touches reach
    // what lies there, and the battle tells when it has happened.
    struct Box {
        engine::Rect place; // on the screen
        engine::Button* button = nullptr;
    };
    // Asked in every frame, since things slide; none while it isn't there.
    std::function<std::optional<Box>()> box;

    // What the hand shows. Its way leads from one end of the box to the other.
    enum Gesture { NONE, TAP, DRAG_UP, DRAG_DOWN } gesture = NONE;

    std::string scenarioId; // empty: none

    // Instead of the next step, when the story ends or the button was tapped.
    std::function<void()> callback;
};
