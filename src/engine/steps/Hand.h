// Plays the player: what it does reaches the app as the system's own events, on the way of a real touch.
// Points are in screen pixels, from the lower left. The game notices in the next frame.
#pragma once

#include "engine/Math.h"

#include <string_view>

namespace engine::Hand {

void press(int finger, Vec2 point);
void move(int finger, Vec2 point);
void lift(int finger, Vec2 point);

// Turns the mouse wheel there by so many notches; upwards is positive.
void wheel(Vec2 point, float notches);

// Writes a text, or what an input method shows of one before it is ready.
void type(std::string_view text);
void compose(std::string_view text);
// One of SDL's key codes, with its KMOD_ keys held.
void key(int code, int held = 0);

} // namespace engine::Hand
