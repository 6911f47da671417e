// How a canvas or a camera looks at its objects.
#pragma once

#include "engine/Math.h"

namespace engine {

struct View {
    Vec2 middle;     // what stands in the middle of the picture
    float scale = 1; // pixels for each unit
    Vec2 size;       // of the picture, in pixels
    bool operator==(const View&) const = default;

    Vec2 toScreen(Vec2 point) const { return (point - middle) * scale + size * 0.5f; }
    Vec2 fromScreen(Vec2 pixel) const { return (pixel - size * 0.5f) * (1 / scale) + middle; }
};

} // namespace engine
