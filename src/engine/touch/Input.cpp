/*
 * Gathers SDL's events between frames and turns them into a state that holds still for a frame.
 * handle() queues presses, moves and lifts, and beginFrame() applies a share of them in order, to
 * the pointer and to the list of touches. Wheel and strokes are collected aside and replace those
 * of the frame before, so what nobody took is gone. Composed text is the exception: it changes as
 * soon as its event comes.
 */
#include "engine/touch/Input.h"

#include "engine/Time.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Screen.h"

#include <SDL.h>
#include <algorithm>
#include <memory>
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

struct InputState {
    std::deque<Step> coming;
    std::vector<Input::Touch> touches;
    Input::Pointer pointer;
    int pointerFinger = mouse;
    Vec2 pressPosition;    // of the last press
    int presses = 0;       // that followed each other soon, in the same place
    bool isLetGo = false;  // and no frame has shown it yet
    bool isPainted = true; // a picture has come since the last frame
    float wheel = 0, comingWheel = 0;
    std::deque<Input::Stroke> strokes, comingStrokes;
    std::string composed;
    std::string forgotten; // what the input method may still hand over
};
InputState input;

// The pointer follows one finger from press to lift. A second finger that comes meanwhile is
// ignored, and doesn't take over when the first one lifts: it has to press anew.
void applyToPointer(const Step& step) {
    Input::Pointer& pointer = input.pointer;
    if (step.act == Act::Press && !pointer.isDown) {
        input.pointerFinger = step.finger;
        pointer.isDown = pointer.pressed = true;
    }
    // With nothing held, the mouse moves the pointer even if a finger pressed last.
    const bool hovers = !pointer.isDown && step.finger == mouse;
    if (step.finger != input.pointerFinger && !hovers) return;
    pointer.position = step.position;
    if (step.act == Act::Lift && pointer.isDown) {
        pointer.isDown = false;
        pointer.released = true;
    }
}

void notePress(double time) {
    constexpr double soon = 0.4;
    constexpr float near = 20; // in design pixels
    Input::Pointer& pointer = input.pointer;
    // Place and time are both exchanged whatever the outcome, so each press is compared with the
    // one just before it, not with the first of a row.
    const Vec2 way = pointer.position - std::exchange(input.pressPosition, pointer.position);
    const bool follows = time - std::exchange(pointer.pressTime, time) < soon &&
                         way.length() < near * Canvas::scaleFor(Screen::size());
    // Three quick presses count 1, 2, 3, and only the 2 is a second one. After forgetPress() the
    // next one counts 1 even when it follows soon.
    input.presses = follows ? input.presses + 1 : 1;
    pointer.isSecond = input.presses == 2;
}

void applyToTouches(const Step& step) {
    if (step.finger == mouse) return;
    auto& touches = input.touches;
    const auto touch = std::ranges::find(touches, step.finger, &Input::Touch::finger);
    if (step.act == Act::Press) {
        // A finger already in the list isn't added twice. Moves and lifts of an unknown one do
        // nothing, as after letGo() for fingers that are still down.
        if (touch == touches.end()) touches.push_back({step.finger, step.position, true});
    } else if (touch != touches.end()) {
        touch->position = step.position;
        if (step.act == Act::Lift) touches.erase(touch);
    }
}

std::string clipboard() {
    // SDL hands the text over to be freed with SDL_free.
    const std::unique_ptr<char, void (*)(void*)> text(SDL_GetClipboardText(), SDL_free);
    return text ? text.get() : "";
}

bool pastes(const SDL_Keysym& key) {
    return (key.sym == SDLK_v && key.mod & KMOD_CTRL) || (key.sym == SDLK_INSERT && key.mod & KMOD_SHIFT);
}

bool marksAll(const SDL_Keysym& key) {
    return key.sym == SDLK_a && key.mod & KMOD_CTRL;
}

// A long text comes in parts.
void addText(std::string_view text) {
    input.composed.clear();
    // A forgotten text that still arrives is dropped part by part: of "hello" first "hel", then
    // "lo". With nothing left to drop, any text that isn't empty becomes a stroke.
    if (input.forgotten.starts_with(text))
        input.forgotten.erase(0, text.size());
    else
        input.comingStrokes.push_back({0, std::string(text)});
}

void compose(const char* text) {
    input.composed = text;
    // A new composition ends the wait for the old one; otherwise the same letters, composed again,
    // would be swallowed.
    if (!input.composed.empty()) input.forgotten.clear();
}

Vec2 fingerPosition(const SDL_TouchFingerEvent& finger) {
    const Vec2 screen = Screen::size();
    // SDL gives fractions of the window from the upper left. On a screen of 1000 by 2000, (0.25,
    // 0.1) becomes (250, 1800).
    return {finger.x * screen.x, (1 - finger.y) * screen.y};
}

} // namespace

const std::vector<Input::Touch>& Input::touches() {
    return input.touches;
}
const Input::Pointer& Input::pointer() {
    return input.pointer;
}
void Input::forgetPress() {
    input.presses = 0;
}
float Input::wheel() {
    return input.wheel;
}
float Input::takeWheel() {
    return std::exchange(input.wheel, 0.f);
}
const std::deque<Input::Stroke>& Input::strokes() {
    return input.strokes;
}
std::optional<Input::Stroke> Input::takeStroke() {
    if (input.strokes.empty()) return std::nullopt;
    Stroke first = std::move(input.strokes.front());
    input.strokes.pop_front();
    return first;
}
const std::string& Input::composed() {
    return input.composed;
}
void Input::forgetComposed() {
    // Only when something was composed, so that a second call doesn't wipe what the first one
    // noted.
    if (!input.composed.empty()) input.forgotten = std::exchange(input.composed, {});
}

void Input::handle(const SDL_Event& event) {
    const auto add = [](Act act, int finger, Vec2 position) {
        input.coming.push_back({act, finger, position});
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
    case SDL_MOUSEWHEEL: input.comingWheel += event.wheel.preciseY; return;
    case SDL_TEXTINPUT: return addText(event.text.text);
    case SDL_TEXTEDITING: return compose(event.edit.text);
    case SDL_TEXTEDITING_EXT: // a longer one, which is ours to free
        compose(event.editExt.text);
        SDL_free(event.editExt.text);
        return;
    case SDL_KEYDOWN:
        // Pressed in between, a key tells nothing: the input method waits for the next field.
        if (SDL_IsTextInputActive()) input.forgotten.clear();
        // Held, it confirms once. With Alt it is meant for the desktop.
        if (event.key.keysym.sym == SDLK_RETURN && (event.key.repeat || event.key.keysym.mod & KMOD_ALT))
            return;
        // A paste arrives as text, like typing, and its key is not reported.
        if (pastes(event.key.keysym))
            input.comingStrokes.push_back({0, clipboard()});
        else
            input.comingStrokes.push_back(
                {marksAll(event.key.keysym) ? SDLK_SELECT : event.key.keysym.sym, {}});
        return;
    }
}

// Expects at least 1 for framesToPicture, which it divides by.
void Input::beginFrame(int framesToPicture, float seconds) {
    const double now = Time::sinceStart();
    const bool isLast = framesToPicture == 1;
    // True when the frame before was the last one ahead of a picture. The further frames before
    // the next picture keep this lift time.
    if (std::exchange(input.isPainted, isLast)) input.pointer.liftTime = now;
    input.pointer.pressed = false;
    // The mark of a second press lasts through the frame of its release and ends with the next.
    if (std::exchange(input.pointer.released, false)) input.pointer.isSecond = false;
    for (Touch& touch : input.touches) touch.began = false;
    input.wheel = isLast ? std::exchange(input.comingWheel, 0.f) : 0;
    input.strokes = std::exchange(input.comingStrokes, {});

    // The frame after letGo() applies no steps, so the pointer shows as neither down nor released.
    // Steps that came since stay queued for the next frame.
    if (std::exchange(input.isLetGo, false)) return;
    std::vector<int> changed;
    const size_t frames = size_t(framesToPicture);
    // Rounded up, so that the last frame before the picture can empty the queue: 5 steps over 3
    // frames go as 2, 2 and 1.
    for (size_t share = (input.coming.size() + frames - 1) / frames; share > 0; --share) {
        const Step step = input.coming.front();
        if (step.act != Act::Move) {
            const bool wouldPressAgain = step.act == Act::Press && input.pointer.released;
            // A finger presses or lifts once a frame, and the pointer isn't pressed again in the
            // frame of its release. The step stays at the head of the queue and holds back all
            // behind it, which keeps the order.
            if (wouldPressAgain || std::ranges::find(changed, step.finger) != changed.end()) break;
            changed.push_back(step.finger);
        }
        applyToPointer(step);
        applyToTouches(step);
        input.coming.pop_front();
    }
    // Counted from the last frame before the picture: with 3 frames to go of 0.02 seconds each,
    // 0.04 after now.
    if (input.pointer.pressed) notePress(now + seconds * float(framesToPicture - 1));
}

void Input::letGo() {
    input.coming.clear();
    input.touches.clear();
    input.pointer.isDown = false;
    input.isLetGo = true;
}

void Input::reset() {
    input = {};
}

} // namespace engine
