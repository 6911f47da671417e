#include "engine/ui/Place.h"

#include "engine/World.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Canvas.h"

namespace engine {

namespace {

// All canvases inside of another one share its middle.
const Canvas* outermostCanvas(const Object& object) {
    const Canvas* outermost = nullptr;
    for (const Object* at = &object; at; at = at->parent())
        if (const Canvas* canvas = at->get<Canvas>()) outermost = canvas;
    return outermost;
}

} // namespace

Vec2 localPoint(const Object& object, Vec2 screen) {
    const Canvas* canvas = outermostCanvas(object);
    if (!canvas) return {};
    return object.matrix().unproject(canvas->object().matrix().point(canvas->fromScreen(screen)).xy());
}

Vec2 screenPoint(const Object& object) {
    return screenPoint(object, object.rect().center());
}

Vec2 screenPoint(const Object& object, Vec2 own) {
    const Vec3 point = object.matrix().point(own);
    if (const Canvas* canvas = outermostCanvas(object))
        return canvas->toScreen(canvas->object().matrix().unproject(point.xy()));
    for (const Camera* camera : World::root().allBelow<Camera>())
        if (camera->isRunning() && !camera->target && camera->draws(object.layer()))
            return camera->toScreen(point);
    return {};
}

} // namespace engine
