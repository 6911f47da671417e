#include "engine/touch/Input.h"

#include "engine/draw/Screen.h"

#include <SDL.h>
#include <algorithm>
#include <deque>
#include <utility>

namespace engine {
namespace {

enum class Act { Press, Move, Lift };
struct Step {
    Act act;
    int finger;
    Vec2 position;
};

struct State {
    std::deque<Step> coming;
    std::vector<Input::Touch> touches;
    Input::Pointer pointer;
    int pointerFinger = Input::mouse;
    float wheel = 0, comingWheel = 0;
    std::string typed, comingTyped, composed;
    std::vector<int> keys, comingKeys;
};
State state;

void applyToPointer(const Step& step) {
    Input::Pointer& pointer = state.pointer;
    if (step.act == Act::Press && !pointer.isDown) {
        state.pointerFinger = step.finger;
        pointer.isDown = pointer.pressed = true;
    }
    const bool hovers = !pointer.isDown && step.finger == Input::mouse;
    if (step.finger != state.pointerFinger && !hovers) return;
    pointer.position = step.position;
    if (step.act == Act::Lift && pointer.isDown) {
        pointer.isDown = false;
        pointer.released = true;
    }
}

void applyToTouches(const Step& step) {
    if (step.finger == Input::mouse) return;
    auto& touches = state.touches;
    const auto touch = std::ranges::find(touches, step.finger, &Input::Touch::finger);
    if (step.act == Act::Press) {
        if (touch == touches.end()) touches.push_back({step.finger, step.position, true});
    } else if (touch != touches.end()) {
        touch->position = step.position;
        if (step.act == Act::Lift) touches.erase(touch);
    }
}

Vec2 fingerPosition(const SDL_TouchFingerEvent& finger) {
    int width = 0, height = 0;
    SDL_GetWindowSize(Screen::window(), &width, &height);
    return Screen::fromWindow({finger.x * float(width), finger.y * float(height)});
}

} // namespace

const std::vector<Input::Touch>& Input::touches() {
    return state.touches;
}
const Input::Pointer& Input::pointer() {
    return state.pointer;
}
float Input::wheel() {
    return state.wheel;
}
const std::string& Input::typed() {
    return state.typed;
}
const std::string& Input::composed() {
    return state.composed;
}
const std::vector<int>& Input::keys() {
    return state.keys;
}

void Input::handle(const SDL_Event& event) {
    const auto mouseAt = [](int x, int y) { return Screen::fromWindow({float(x), float(y)}); };
    switch (event.type) {
    case SDL_FINGERDOWN: return press(int(event.tfinger.fingerId), fingerPosition(event.tfinger));
    case SDL_FINGERMOTION: return move(int(event.tfinger.fingerId), fingerPosition(event.tfinger));
    case SDL_FINGERUP: return lift(int(event.tfinger.fingerId), fingerPosition(event.tfinger));
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
        // SDL repeats each touch as a mouse.
        if (event.button.which == SDL_TOUCH_MOUSEID || event.button.button != SDL_BUTTON_LEFT) return;
        return (event.type == SDL_MOUSEBUTTONDOWN ? press : lift)(
            mouse, mouseAt(event.button.x, event.button.y));
    case SDL_MOUSEMOTION:
        if (event.motion.which != SDL_TOUCH_MOUSEID) move(mouse, mouseAt(event.motion.x, event.motion.y));
        return;
    case SDL_MOUSEWHEEL: state.comingWheel += event.wheel.preciseY; return;
    case SDL_TEXTINPUT: return type(event.text.text);
    case SDL_TEXTEDITING: return compose(event.edit.text);
    case SDL_KEYDOWN: return key(event.key.keysym.sym);
    }
}

void Input::press(int finger, Vec2 position) {
    state.coming.push_back({Act::Press, finger, position});
}
void Input::move(int finger, Vec2 position) {
    state.coming.push_back({Act::Move, finger, position});
}
void Input::lift(int finger, Vec2 position) {
    state.coming.push_back({Act::Lift, finger, position});
}
void Input::type(std::string_view text) {
    state.comingTyped += text;
    state.composed.clear();
}
void Input::compose(std::string_view text) {
    state.composed = text;
}
void Input::key(int code) {
    state.comingKeys.push_back(code);
}

void Input::beginFrame() {
    state.pointer.pressed = state.pointer.released = false;
    for (Touch& touch : state.touches) touch.began = false;
    state.wheel = std::exchange(state.comingWheel, 0);
    state.typed = std::exchange(state.comingTyped, {});
    state.keys = std::exchange(state.comingKeys, {});

    std::vector<int> changed;
    while (!state.coming.empty()) {
        const Step step = state.coming.front();
        if (step.act != Act::Move) {
            const bool wouldPressAgain = step.act == Act::Press && state.pointer.released;
            if (wouldPressAgain || std::ranges::find(changed, step.finger) != changed.end()) break;
            changed.push_back(step.finger);
        }
        applyToPointer(step);
        applyToTouches(step);
        state.coming.pop_front();
    }
}

void Input::reset() {
    state = {};
}

} // namespace engine
