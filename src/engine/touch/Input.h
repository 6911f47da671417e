// What fingers, mouse and keyboard did since the frame before. Positions are in screen pixels, from the lower
// left.
#pragma once

#include "engine/Math.h"

#include <deque>
#include <optional>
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
        // By Time::sinceStart(). What happens while a slow picture is drawn is only read after it, so the press
        // counts from the next picture on, and a release in this frame from the one before: drawing is no holding.
        double pressTime = -1, liftTime = 0;
        // This press follows the one before soon, and in the same place. Not the third: who goes on means it.
        bool isSecond = false;
    };
    static const Pointer& pointer();
    // The last press has only cleared the way: the next one is no second one.
    static void forgetPress();

    // By how many notches the mouse wheel was turned; upwards is positive. What scrolls with it takes it.
    static float wheel();
    static float takeWheel();

    // A text that was typed or pasted, or another key: SDL's code, and SDLK_SELECT for Ctrl+A.
    struct Stroke {
        int key = 0;
        std::string text;
    };
    // In order. The field that writes takes one after the other, so that they stand in no other.
    static const std::deque<Stroke>& strokes();
    static std::optional<Stroke> takeStroke();

    // What the input method still composes. Once the input has ended, most never tell of it again; others hand it
    // over when text input next begins, and then it is no stroke.
    static const std::string& composed();
    static void forgetComposed();

    // --- for the frame loop ---

    static void handle(const SDL_Event& event);
    // Takes what has come in, or a share of it when further frames come before the next picture: so a finger's
    // way is spread over them. A press and its release always show in two frames, however quick they were.
    // The wheel waits for the last of them, when the pointer has arrived where it was turned.
    static void beginFrame(int framesToPicture = 1, float seconds = 0);
    // Nothing is held any more, though nobody lifted it: who was pressed is told so, without a click, in a frame
    // of its own before the next press.
    static void letGo();
    // Forgets everything.
    static void reset();
};

} // namespace engine
