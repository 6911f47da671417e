/*
 * Turns the pointer's state of a frame into calls on the components under it. dispatchPointer()
 * finds the front graphic and passes it to press(), drag() or release(), which look upwards from
 * there for an object with a matching target. What was pressed, dragged, hovered and selected is
 * kept between frames, since a release has to reach whatever took the press, wherever the pointer
 * is by then. It relies on Input having begun the frame.
 */
#include "engine/touch/PointerTarget.h"

#include "engine/draw/Arrivals.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Drawable.h"
#include "engine/draw/Screen.h"
#include "engine/touch/Input.h"
#include "engine/ui/Place.h"

#include <SDL_keycode.h>

namespace engine {
namespace {

struct PointerState {
    PointerEvent event;
    Ref<Object> pressed;   // still waits for its release
    Ref<Object> draggable; // below the press
    Ref<Object> hovered;
    Ref<Object> selected;
    bool isDragging = false;
};
PointerState pointed;

// How far a finger may tremble before it drags, in design pixels.
constexpr float trembling = 10;

template <class Target>
bool takes(const Object& object) {
    for (Target* target : object.all<Target>())
        if (dynamic_cast<Component*>(target)->isEnabled()) return true;
    return false;
}

// None when the player can't see it yet.
template <class Target>
Object* targetAt(Object* from) {
    while (from && !takes<Target>(*from)) from = from->parent();
    // The search ends at the nearest object that takes it. If that one isn't seen yet the answer
    // is none, not an object further up.
    return from && Arrivals::isSeen(*from) ? from : nullptr;
}

Object* frontAt(Vec2 point) {
    const auto graphics = Screen::graphicsAt(point);
    return graphics.empty() ? nullptr : &graphics.front()->object();
}

template <class Target, class Call>
void forEachTarget(Ref<Object> object, const Call& call) {
    if (!object) return;
    for (Target* target : object->all<Target>()) {
        // Asked anew before each call, since a target told earlier may have disabled or destroyed
        // this one.
        const auto* component = dynamic_cast<Component*>(target);
        if (component->isAlive() && component->isEnabled()) guarded(object->path(), [&] { call(*target); });
    }
}

// The decayed types keep the arguments out of the deduction, so Args follow from the method alone.
template <class Target, class... Args>
void tell(Ref<Object> object, void (Target::*call)(Args...), const std::decay_t<Args>&... args) {
    forEachTarget<Target>(object, [&](Target& target) { (target.*call)(args...); });
}

void hover(Object* object) {
    if (pointed.hovered == object) return;
    // The new object is stored before the old one hears of it. With null, the old one is left and
    // none entered.
    tell(std::exchange(pointed.hovered, object), &PressTarget::pointerLeave, pointed.event);
    tell(pointed.hovered, &PressTarget::pointerEnter, pointed.event);
}

// Tells whatever may be dragged there, the nearest first, up to one that means the press for itself alone: that
// one, or none.
Object* catcherAt(Object* under) {
    bool catches = false;
    for (Object* each = targetAt<DragTarget>(under); each; each = targetAt<DragTarget>(each->parent())) {
        forEachTarget<DragTarget>(
            each, [&](DragTarget& target) { catches |= target.dragMayBegin(pointed.event); });
        if (catches) return each;
    }
    return nullptr;
}

void press(Object* under) {
    PointerEvent& event = pointed.event;
    event.pressPosition = event.position;
    event.pressTime = Input::pointer().pressTime;
    event.isSecond = Input::pointer().isSecond;
    event.movement = {};
    Object* const catcher = catcherAt(under);
    // The next press then starts a new count, so stopping something and pressing soon after is no
    // double press.
    if (catcher) Input::forgetPress();
    Object* const target = catcher ? nullptr : targetAt<PressTarget>(under);
    // The second of two quick presses means what the first one has met, and nothing that has come there since or was
    // below it.
    const bool isStray = event.isSecond && pointed.selected.get() != target;
    if (!isStray) pointed.selected = target;
    event.pressed = pointed.pressed = isStray ? nullptr : target;
    pointed.draggable = catcher ? catcher : targetAt<DragTarget>(under);
    pointed.isDragging = false;
    hover(pointed.pressed.get());
    tell(pointed.pressed, &PressTarget::pointerDown, event);
}

void drag() {
    PointerEvent& event = pointed.event;
    if (!pointed.draggable || event.movement == Vec2{}) return;
    if (!pointed.isDragging) {
        const Vec2 way = event.position - event.pressPosition;
        // Measured straight from the press, so trembling back and forth doesn't add up. At a scale
        // of 2 it takes 20 screen pixels.
        if (way.length() < trembling * Canvas::scaleFor(Screen::size())) return;
        pointed.isDragging = true;
        tell(pointed.draggable, &DragTarget::dragBegin, event);
        // The press is emptied here, so the release brings no click. An object that is both
        // pressed and draggable keeps its press.
        if (pointed.pressed && pointed.pressed != pointed.draggable)
            tell(std::exchange(pointed.pressed, {}), &PressTarget::pointerUp, event);
    }
    tell(pointed.draggable, &DragTarget::drag, event);
}

void release(Object* under) {
    const PointerEvent event = pointed.event;
    // Emptied before anyone is told. Then the order is pointerUp, pointerClick, dragEnd,
    // pointerLeave.
    const Ref<Object> pressed = std::exchange(pointed.pressed, {});
    tell(pressed, &PressTarget::pointerUp, event);
    if (pressed && targetAt<PressTarget>(under) == pressed.get())
        tell(pressed, &PressTarget::pointerClick, event);
    // Without a dragBegin there is no dragEnd, even if dragMayBegin was called.
    if (std::exchange(pointed.isDragging, false)) tell(pointed.draggable, &DragTarget::dragEnd, event);
    pointed.draggable = {};
    hover(nullptr);
    pointed.event.pressed = {};
}

} // namespace

Object* pressTargetOver(const Object& object) {
    return targetAt<PressTarget>(frontAt(screenPoint(object)));
}

void dispatchPointer() {
    const Input::Pointer& pointer = Input::pointer();
    // Between two touches this can be a jump from one finger's place to the next; press() sets it
    // to zero.
    pointed.event.movement = pointer.position - pointed.event.position;
    pointed.event.position = pointer.position;

    if (pointer.isDown || pointer.released) {
        Object* const under = frontAt(pointer.position);
        if (pointer.pressed) {
            press(under);
        } else {
            // While held, only what took the press can be hovered: sliding off leaves it, sliding
            // back enters it, and other objects stay untouched. This holds during a drag too, as
            // the event still names it.
            Object* target = targetAt<PressTarget>(under);
            hover(target == pointed.event.pressed.get() ? target : nullptr);
            drag();
        }
        if (pointer.released) release(under);
    } else if (pointed.pressed || pointed.draggable) {
        pointed.event.position = {-1, -1}; // it was let go: beside the screen, where nothing can be dropped
        release(nullptr);
    }
    // Without a target the wheel isn't taken and stays readable for the rest of the frame.
    if (Input::wheel() != 0)
        if (Object* under = targetAt<WheelTarget>(frontAt(pointer.position)))
            tell(Ref(under), &WheelTarget::wheel, pointed.event, Input::takeWheel());
    const auto strokes = Input::strokes(); // a field may take them
    // Submit goes to what a press on the middle of the selected object would reach, so something
    // that covers it gets the key instead.
    for (const Input::Stroke& stroke : strokes)
        if (stroke.key == SDLK_RETURN && pointed.selected)
            tell(Ref(pressTargetOver(*pointed.selected)), &PressTarget::submit);
}

Object* selectedObject() {
    return pointed.selected.get();
}
void selectObject(Object* object) {
    pointed.selected = object;
}

} // namespace engine
