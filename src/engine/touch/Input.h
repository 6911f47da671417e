// What fingers, mouse and keyboard did since the frame before. Positions are in screen pixels, from the lower
// left.
#pragma once

#include "engine/Math.h"

#include <string>
#include <vector>

union SDL_Event;

namespace engine {

class Input {
public:
    struct Touch {
        int finger;
        Vec2 position;
        bool began; // in this frame
    };
    // All fingers that are down, in the order in which they came. The mouse is none of them.
    static const std::vector<Touch>& touches();

    // The first finger, or the mouse's first button.
    struct Pointer {
        Vec2 position;
        bool isDown = false;
        bool pressed = false;  // in this frame
        bool released = false; // in this frame; never in the frame of the press
    };
    static const Pointer& pointer();

    // By how many notches the mouse wheel was turned; upwards is positive. What scrolls with it takes it.
    static float wheel();
    static float takeWheel();

    // What was typed or pasted, what the input method still composes, and the other keys (SDL's codes) in
    // order; Ctrl+A is SDLK_SELECT. The field that writes takes it, so that it stands in no other.
    static std::string takeTyped();
    static const std::string& composed();
    // The system tells nothing more of it once the input has ended.
    static void forgetComposed();
    static const std::vector<int>& keys();
    static std::vector<int> takeKeys();

    // --- for the frame loop ---

    static void handle(const SDL_Event& event);
    // Takes what has come in. A press and its release always show in two frames, however quick they were.
    static void beginFrame();
    // Forgets everything, as if nothing were held.
    static void reset();
};

} // namespace engine
