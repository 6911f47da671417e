// A value between two ends, set by a finger along its rectangle.
#pragma once

#include "engine/ui/Selectable.h"

namespace engine {

class Slider : public Selectable, public DragTarget {
public:
    float value() const { return value_; }
    // Kept between the ends, and to whole steps if it has them. Listeners hear of every change.
    void setValue(float value);
    void setRange(float min, float max);
    float rate() const;

    Event<float> changed;
    float min = 0, max = 1; // code uses setRange()
    bool whole = false;
    // Grows from the left up to the value; and what stands at the value.
    Ref<Object> fill, handle;

    void created() override;
    void pointerDown(const PointerEvent& event) override;
    void drag(const PointerEvent& event) override { follow(event); }

    float start = 0; // the first value, from scene files
    REFLECT(Slider, min, max, whole, start, changed, fill, handle)

private:
    void follow(const PointerEvent& event);
    float fitted(float value) const;
    void show();

    float value_ = 0;
    bool hasValue_ = false;
};

} // namespace engine
