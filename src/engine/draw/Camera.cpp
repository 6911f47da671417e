/*
 * Turns the object's position and the camera's size into a view, which both point conversions use;
 * drawing itself is left to the stage.
 */
#include "engine/draw/Camera.h"

#include "engine/World.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Stage.h"

#include <algorithm>

namespace engine {

Camera::Camera() : Component(Role::Camera), order(World::treeChanges) {}

bool Camera::draws(int layer) const {
    return layers.empty() || std::ranges::find(layers, layer) != layers.end();
}

View Camera::view() const {
    const Vec2 pixels = target ? target->size() : Screen::size();
    // A height of 1334 pixels at size 6.67 gives 100 pixels for each unit. The lower limit keeps a
    // size of 0 from dividing by zero.
    return {object().worldPosition().xy(), pixels.y / (2 * std::max(size, 1e-6f)), pixels};
}

void Camera::render() {
    Stage::render(*this);
}

Vec2 Camera::toScreen(Vec3 world) const {
    return view().toScreen(world.xy());
}

Vec2 Camera::toWorld(Vec2 screen) const {
    return view().fromScreen(screen);
}

} // namespace engine
