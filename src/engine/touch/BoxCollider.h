// Makes an object of the world touchable.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"

namespace engine {

class BoxCollider : public Component {
public:
    // In units, around the object's place. Nothing touches an empty one.
    Vec2 size{1, 1};
    Vec2 offset;

    bool contains(Vec2 world) const;

    // The front one at a point of the world: the nearest to the viewer, and among equals the one that is
    // drawn last. None when nothing is there.
    static BoxCollider* at(Vec2 world);

    void shown() override;
    void hidden() override;
    REFLECT(BoxCollider, size, offset)
};

} // namespace engine
