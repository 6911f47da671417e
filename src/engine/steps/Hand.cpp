/*
 * Builds SDL events by hand and gives them straight to App::handle, without SDL's queue. So they
 * survive when the queue is emptied, and they are handled before the call returns.
 */
#include "engine/steps/Hand.h"

#include "engine/App.h"
#include "engine/draw/Screen.h"
#include "engine/text/Characters.h"

#include <SDL.h>

#include <algorithm>

namespace engine::Hand {
namespace {

// Turns pixels from the lower left into shares of the screen from the upper left, as SDL tells
// them: on a screen 1000 high, y = 250 becomes 0.75.
void touch(uint32_t type, int finger, Vec2 point) {
    const Vec2 screen = Screen::size();
    SDL_Event event{};
    event.tfinger.type = type;
    event.tfinger.fingerId = finger;
    event.tfinger.x = point.x / screen.x; // in shares, from the upper left
    event.tfinger.y = 1 - point.y / screen.y;
    App::handle(event);
}

} // namespace

void press(int finger, Vec2 point) {
    touch(SDL_FINGERDOWN, finger, point);
}
void move(int finger, Vec2 point) {
    touch(SDL_FINGERMOTION, finger, point);
}
void lift(int finger, Vec2 point) {
    touch(SDL_FINGERUP, finger, point);
}

void wheel(Vec2 point, float notches) {
    // The wheel's event is sent without a place, so a motion of the mouse goes first and puts the
    // pointer there.
    const Vec2 place = Screen::toWindow(point);
    SDL_Event event{};
    event.motion.type = SDL_MOUSEMOTION;
    event.motion.x = int(place.x);
    event.motion.y = int(place.y);
    App::handle(event);
    event = {};
    event.wheel.type = SDL_MOUSEWHEEL;
    event.wheel.preciseY = notches;
    App::handle(event);
}

void type(std::string_view text) {
    if (!SDL_IsTextInputActive()) return; // nobody opened the keyboard
    while (!text.empty()) {
        // Seven characters of at most 4 bytes make 28, and the event is zeroed, so the text stays
        // terminated. Cutting by characters keeps one from being split between two events.
        const std::string_view part = firstCharacters(text, 7); // an event has room for 31 bytes
        SDL_Event event{};
        event.type = SDL_TEXTINPUT;
        std::ranges::copy(part, event.text.text);
        App::handle(event);
        text.remove_prefix(part.size());
    }
}

void compose(std::string_view text) {
    if (!SDL_IsTextInputActive()) return;
    SDL_Event event{};
    event.type = SDL_TEXTEDITING;
    // Unlike type(), this sends a single event, and what goes beyond seven characters is dropped.
    std::ranges::copy(firstCharacters(text, 7), event.edit.text);
    App::handle(event);
}

void key(int code, int held) {
    SDL_Event event{};
    event.type = SDL_KEYDOWN;
    event.key.keysym.sym = code;
    // Only the key going down is sent, never its release.
    event.key.keysym.mod = uint16_t(held);
    App::handle(event);
}

} // namespace engine::Hand
