// Looks at the world along z, without perspective, from its object's place.
#pragma once

#include "engine/draw/Sprite.h"
#include "engine/draw/View.h"
#include "engine/draw/Watched.h"

#include <vector>

namespace engine {

class Camera : public Component {
public:
    // Half of the height that it sees, in units.
    float size = 6.67f;

    // Its place among the canvases and other cameras: see Canvas::order.
    Watched<int> order;

    // The layers that it draws; empty: all.
    std::vector<int> layers;
    bool draws(int layer) const;

    // What it draws into; none: the screen. A target is cleared to the background each time.
    TexturePtr target;
    Color background{0, 0, 0, 0};

    // Draws once, now, whether its object is active or not.
    void render();

    // Between screen points (or pixels of its target) and the world at depth 0.
    Vec2 toScreen(Vec3 world) const;
    Vec2 toWorld(Vec2 screen) const;

    View view() const;

    Camera();
    REFLECT(Camera, size, order, layers, background)
};

} // namespace engine
