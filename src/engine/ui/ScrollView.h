// Moves its content inside of its rectangle, under the finger or with the mouse wheel. It stands on the
// visible area or above it; the clipped viewport is the content's parent.
#pragma once

#include "engine/touch/PointerTarget.h"

namespace engine {

class ScrollView : public Component, public DragTarget, public WheelTarget {
public:
    Ref<Object> content;
    bool horizontal = false, vertical = true;

    // Elastic: it gives way at the ends and springs back.
    enum class Movement { Elastic, Clamped };
    REFLECT_NESTED_ENUM(Movement, Elastic, Clamped)
    Movement movement = Movement::Elastic;

    // It slides on after the finger is lifted; this ends it. Code that moves the content needs no more than to
    // set its position.
    void stop() { speed_ = rolling_ = {}; }

    // Where the content would have to move to lie within the ends; 0 where it does.
    Vec2 overshoot() const;

    // A touch stops the sliding, or the finger would be lifted over another row than it has pressed. Who catches
    // it in its flight means no row at all.
    bool dragMayBegin(const PointerEvent&) override;
    // A subclass that extends these calls them too.
    void dragBegin(const PointerEvent& event) override;
    void drag(const PointerEvent& event) override;
    void dragEnd(const PointerEvent& event) override;
    void wheel(const PointerEvent& event, float notches) override;
    void lateFrame() override;

    REFLECT(ScrollView, content, horizontal, vertical, movement)

private:
    void moveTo(Vec2 position);
    // Content that goes on beyond the upper or lower edge fades out there.
    void softenEdges();
    // The content's lower left corner, seen from the viewport's.
    Vec2 corner() const;

    bool isDragged_ = false;
    Vec2 pointer_, grabbed_; // where the finger and the content were when the drag began
    Vec2 last_, speed_;      // in design pixels, and those a second
    Vec2 rolling_;           // how far the wheel still takes it
};

} // namespace engine
