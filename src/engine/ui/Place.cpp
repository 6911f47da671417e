/*
 * Converts between the screen and an object's own space through the view of the canvas above it.
 * An object without a canvas gets its screen point from the first running camera without a target
 * that draws its layer.
 */
#include "engine/ui/Place.h"

#include "engine/World.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Canvas.h"

namespace engine {

Vec2 localPoint(const Object& object, Vec2 screen) {
    const Canvas* canvas = object.getAbove<Canvas>();
    // Without a canvas the answer is the zero point.
    return canvas ? object.matrix().unproject(canvas->view().fromScreen(screen)) : Vec2{};
}

Vec2 screenPoint(const Object& object) {
    return screenPoint(object, object.rect().center());
}

Vec2 screenPoint(const Object& object, Vec2 own) {
    const Vec3 point = object.matrix().point(own);
    if (const Canvas* canvas = object.getAbove<Canvas>()) return canvas->view().toScreen(point.xy());
    for (const Camera* camera : World::root().allBelow<Camera>())
        if (camera->isRunning() && !camera->target && camera->draws(object.layer()))
            return camera->toScreen(point);
    return {};
}

} // namespace engine
