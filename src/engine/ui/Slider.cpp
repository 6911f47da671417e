/*
 * Holds a number within its range and shows it through the anchors of fill and handle. A touch or
 * drag becomes a share of the width in follow(), and setValue() fits it and tells the listeners if
 * it differs.
 */
#include "engine/ui/Slider.h"

#include "engine/ui/Place.h"

#include <algorithm>

namespace engine {

void Slider::created() {
    // A value set before this wins over the one from the scene.
    if (!hasValue_) value_ = fitted(start);
    show();
}

float Slider::fitted(float value) const {
    if (whole) value = std::round(value);
    return std::clamp(value, min, std::max(min, max));
}

void Slider::setValue(float value) {
    hasValue_ = true;
    value = fitted(value);
    if (value_ == value) return;
    value_ = value;
    show();
    changed(value_);
}

void Slider::setRange(float newMin, float newMax) {
    min = newMin;
    max = newMax;
    setValue(value_);
    // setValue() skips this for an unchanged value, but its share may differ: 5 is half of 0 to 10
    // and a quarter of 0 to 20.
    show();
}

float Slider::rate() const {
    return max > min ? (value_ - min) / (max - min) : 0;
}

void Slider::show() {
    if (fill) fill->setAnchors({0, 0}, {rate(), 1});
    if (handle) handle->setAnchors({rate(), 0.5f}, {rate(), 0.5f});
}

void Slider::pointerDown(const PointerEvent& event) {
    Selectable::pointerDown(event);
    follow(event);
}

void Slider::follow(const PointerEvent& event) {
    const Rect area = object().rect();
    if (!isUsable() || area.w <= 0) return;
    const float share = (localPoint(object(), event.position).x - area.x) / area.w;
    setValue(min + std::clamp(share, 0.f, 1.f) * (max - min));
}

} // namespace engine
