// Enlarges its object, a picture of a fixed shape, until it covers its parent.
#pragma once

#include "engine/Object.h"

#include <algorithm>

namespace engine {

class Cover : public Component {
public:
    void created() override { frame(); }
    void frame() override {
        const Vec2 room = object().parent()->size(), own = object().size();
        const float scale = std::max(room.x / own.x, room.y / own.y);
        object().setScale({scale, scale, 1});
    }
    REFLECT(Cover)
};

} // namespace engine
