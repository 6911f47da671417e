/*
 * Sets the width to a share of the full one, noted before the first resize unless given.
 */
#include "engine/ui/Gauge.h"

#include <algorithm>

namespace engine {

void Gauge::created() {
    if (full == 0) full = object().size().x;
}

void Gauge::setRate(float rate) {
    if (full == 0) full = object().size().x;
    object().setSize({std::clamp(rate, 0.f, 1.f) * full, object().size().y});
}

} // namespace engine
