#pragma once

#include "engine/draw/Canvas.h"
#include "engine/draw/Drawable.h"

#include <initializer_list>

namespace Vel {

// The colour of whatever an object draws itself with.
class Paint {
public:
    enum Kind { CANVAS_GROUP, GRAPHIC, SPRITE, TEXT_MESH }; // a graphic is a picture or text of the interface

    Paint() = default;
    // The first of these kinds that the object has; none when it has none of them, or for no object.
    Paint(const engine::Object* object, std::initializer_list<Kind> order);

    explicit operator bool() const { return drawable_ || group_; }

    // Without effect, and white, when there is nothing. Of a canvas group only the alpha counts.
    engine::Color color() const;
    void setColor(engine::Color color);
    void setAlpha(float alpha) { setColor(color().withAlpha(alpha)); }

private:
    engine::Ref<engine::Drawable> drawable_;
    engine::Ref<engine::CanvasGroup> group_;
};

} // namespace Vel
