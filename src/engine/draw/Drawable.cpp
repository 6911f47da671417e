/*
 * Ties order to the world's tree changes, and by default hits anywhere in the object's rectangle.
 */
#include "engine/draw/Drawable.h"

#include "engine/World.h"

namespace engine {

Drawable::Drawable() : Component(Role::Drawable), order(World::treeChanges) {}

bool Drawable::contains(Vec2 point) const {
    return object().rect().contains(point);
}

} // namespace engine
