// Components that want the pointer implement one of these, or several.
//
// A press goes to the front graphic under the pointer that takes pointers, there to the nearest object
// upwards with a PressTarget. The same for drags and DragTarget, and for the mouse wheel and WheelTarget. All
// targets of that object are told; a disabled one is passed by.
#pragma once

#include "engine/Object.h"

namespace engine {

struct PointerEvent {
    Vec2 position; // in screen pixels, as the others
    Vec2 movement; // since the drag event before
    Vec2 pressPosition;
    double pressTime = 0; // as Input's pointer has it, and whether it is a second one
    bool isSecond = false;
    // What took the press; it stays named when a drag has taken the press away from it.
    Ref<Object> pressed;
};

class PressTarget {
public:
    virtual ~PressTarget() = default;
    virtual void pointerDown(const PointerEvent&) {}
    // Also when it is lifted elsewhere, and when a drag takes the press away.
    virtual void pointerUp(const PointerEvent&) {}
    // Lifted over the object that was pressed.
    virtual void pointerClick(const PointerEvent&) {}
    virtual void pointerEnter(const PointerEvent&) {}
    // A lifted finger leaves too.
    virtual void pointerLeave(const PointerEvent&) {}
    // The confirm key, where the pointer pressed last.
    virtual void submit() {}
};

// Takes the press over from the buttons in it as soon as the pointer has moved a little.
class DragTarget {
public:
    virtual ~DragTarget() = default;
    // Pressed, here or on anything in it; a drag may follow. True when the press is meant for this alone, and not
    // for what the finger has met there.
    virtual bool dragMayBegin(const PointerEvent&) { return false; }
    virtual void dragBegin(const PointerEvent&) {}
    virtual void drag(const PointerEvent&) {}
    virtual void dragEnd(const PointerEvent&) {}
};

class WheelTarget {
public:
    virtual ~WheelTarget() = default;
    // By so many notches; upwards is positive.
    virtual void wheel(const PointerEvent&, float notches) = 0;
};

// Tells the targets what the pointer did in this frame. Called by the frame loop before the frame.
void dispatchPointer();

// What a press on the middle of an interface object would reach: itself, unless something lies above it.
Object* pressTargetOver(const Object& object);

// What was pressed last; none after a press on nothing.
Object* selectedObject();
void selectObject(Object* object);

} // namespace engine
