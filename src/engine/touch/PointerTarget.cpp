#include "engine/touch/PointerTarget.h"

#include "engine/Time.h"
#include "engine/draw/Drawable.h"
#include "engine/draw/Screen.h"
#include "engine/touch/Input.h"

#include <SDL_keycode.h>

namespace engine {
namespace {

struct State {
    PointerEvent event;
    Ref<Object> pressed;   // still waits for its release
    Ref<Object> draggable; // below the press
    Ref<Object> hovered;
    Ref<Object> selected;
    bool isDragging = false;
};
State state;

// How far a finger may tremble before it drags, as a share of the screen's width: 10 design pixels.
constexpr float trembling = 10.f / 750;

template <class Target>
bool takes(const Object& object) {
    for (Target* target : object.all<Target>())
        if (dynamic_cast<Component*>(target)->isEnabled()) return true;
    return false;
}

template <class Target>
Object* targetAt(Object* from) {
    while (from && !takes<Target>(*from)) from = from->parent();
    return from;
}

template <class Target, class... Args>
void tell(Ref<Object> object, void (Target::*call)(Args...), const std::decay_t<Args>&... args) {
    if (!object) return;
    for (Target* target : object->all<Target>()) {
        const auto* component = dynamic_cast<Component*>(target);
        if (component->isAlive() && component->isEnabled())
            guarded(object->path(), [&] { (target->*call)(args...); });
    }
}

void hover(Object* object) {
    if (state.hovered == object) return;
    tell(std::exchange(state.hovered, object), &PressTarget::pointerLeave, state.event);
    tell(state.hovered, &PressTarget::pointerEnter, state.event);
}

void press(Object* under) {
    PointerEvent& event = state.event;
    event.pressPosition = event.position;
    event.pressTime = Time::sinceStart();
    event.movement = {};
    event.pressed = state.pressed = state.selected = targetAt<PressTarget>(under);
    state.draggable = targetAt<DragTarget>(under);
    state.isDragging = false;
    hover(state.pressed.get());
    tell(state.pressed, &PressTarget::pointerDown, event);
}

void drag() {
    PointerEvent& event = state.event;
    if (!state.draggable || event.movement == Vec2{}) return;
    if (!state.isDragging) {
        const Vec2 way = event.position - event.pressPosition;
        if (way.length() < trembling * Screen::size().x) return;
        state.isDragging = true;
        tell(state.draggable, &DragTarget::dragBegin, event);
        if (state.pressed && state.pressed != state.draggable)
            tell(std::exchange(state.pressed, {}), &PressTarget::pointerUp, event);
    }
    tell(state.draggable, &DragTarget::drag, event);
}

void release(Object* under) {
    const PointerEvent event = state.event;
    const Ref<Object> pressed = std::exchange(state.pressed, {});
    tell(pressed, &PressTarget::pointerUp, event);
    if (pressed && targetAt<PressTarget>(under) == pressed.get())
        tell(pressed, &PressTarget::pointerClick, event);
    if (std::exchange(state.isDragging, false)) tell(state.draggable, &DragTarget::dragEnd, event);
    state.draggable = {};
    hover(nullptr);
    state.event.pressed = {};
}

} // namespace

void dispatchPointer() {
    const Input::Pointer& pointer = Input::pointer();
    state.event.movement = pointer.position - state.event.position;
    state.event.position = pointer.position;

    if (pointer.isDown || pointer.released) {
        const auto graphics = Screen::graphicsAt(pointer.position);
        Object* under = graphics.empty() ? nullptr : &graphics.front()->object();
        if (pointer.pressed) {
            press(under);
        } else {
            Object* target = targetAt<PressTarget>(under);
            hover(target == state.event.pressed.get() ? target : nullptr);
            drag();
        }
        if (pointer.released) release(under);
    }
    for (const int key : Input::keys())
        if (key == SDLK_RETURN) tell(state.selected, &PressTarget::submit);
}

Object* selectedObject() {
    return state.selected.get();
}
void selectObject(Object* object) {
    state.selected = object;
}

} // namespace engine
