#include "engine/touch/Input.h"

#include "engine/draw/Screen.h"

#include <SDL.h>
#include <algorithm>
#include <deque>
#include <utility>

namespace engine {
namespace {

constexpr int mouse = -1; // counts as a finger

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
    int pointerFinger = mouse;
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
    const bool hovers = !pointer.isDown && step.finger == mouse;
    if (step.finger != state.pointerFinger && !hovers) return;
    pointer.position = step.position;
    if (step.act == Act::Lift && pointer.isDown) {
        pointer.isDown = false;
        pointer.released = true;
    }
}

void applyToTouches(const Step& step) {
    if (step.finger == mouse) return;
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
    const Vec2 screen = Screen::size();
    return {finger.x * screen.x, (1 - finger.y) * screen.y};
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
    const auto add = [](Act act, int finger, Vec2 position) {
        state.coming.push_back({act, finger, position});
    };
    const auto touch = [&](Act act) { add(act, int(event.tfinger.fingerId), fingerPosition(event.tfinger)); };
    // SDL repeats each touch as a mouse.
    const auto click = [&](Act act) {
        const SDL_MouseButtonEvent& button = event.button;
        if (button.which != SDL_TOUCH_MOUSEID && button.button == SDL_BUTTON_LEFT)
            add(act, mouse, Screen::fromWindow({float(button.x), float(button.y)}));
    };
    switch (event.type) {
    case SDL_FINGERDOWN: return touch(Act::Press);
    case SDL_FINGERMOTION: return touch(Act::Move);
    case SDL_FINGERUP: return touch(Act::Lift);
    case SDL_MOUSEBUTTONDOWN: return click(Act::Press);
    case SDL_MOUSEBUTTONUP: return click(Act::Lift);
    case SDL_MOUSEMOTION:
        if (event.motion.which != SDL_TOUCH_MOUSEID)
            add(Act::Move, mouse, Screen::fromWindow({float(event.motion.x), float(event.motion.y)}));
        return;
    case SDL_MOUSEWHEEL: state.comingWheel += event.wheel.preciseY; return;
    case SDL_TEXTINPUT:
        state.comingTyped += event.text.text;
        state.composed.clear();
        return;
    case SDL_TEXTEDITING: state.composed = event.edit.text; return;
    case SDL_KEYDOWN: state.comingKeys.push_back(event.key.keysym.sym); return;
    }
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
