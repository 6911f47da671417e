// A sprite in the world, its pivot at the object's place.
#pragma once

#include "engine/draw/Drawable.h"
#include "engine/draw/Shown.h"

#include <optional>

namespace engine {

class SpriteRenderer : public Drawable {
public:
    // None draws nothing.
    Watched<SpritePtr> sprite{changes_};
    // Adds its light to what lies below.
    Watched<bool> additive{changes_, false};

    // How large it is drawn, in units, apart from the object's scale: the sprite's own size until one is set.
    // A sprite with borders is stretched in the middle only.
    Vec2 size() const;
    void setSize(Vec2 size);

    void paint(Brush& brush) override;
    std::optional<Rect> bounds() const override { return area(); }

    std::optional<Vec2> drawnSize; // from scene files
    REFLECT(SpriteRenderer, sprite, additive, drawnSize)

private:
    Rect area() const;

    Shown shown_;
};

} // namespace engine
