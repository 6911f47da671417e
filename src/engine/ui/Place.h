// Where screen points lie on interface objects.
#pragma once

#include "engine/Object.h"

namespace engine {

// A point of the screen in an object's own space, in design pixels from its pivot.
Vec2 localPoint(const Object& object, Vec2 screen);
// The way back: a point of its own space on the screen. For objects of the world too.
Vec2 screenPoint(const Object& object, Vec2 own);
// Its middle on the screen.
Vec2 screenPoint(const Object& object);

} // namespace engine
