// A picture in the rectangle of an interface object; without a picture, the rectangle in its colour.
#pragma once

#include "engine/draw/Drawable.h"
#include "engine/draw/Shown.h"

namespace engine {

class Image : public Drawable {
public:
    Image() { takesPointer = true; }

    // One with borders is stretched in the middle only.
    Watched<SpritePtr> sprite{changes_};
    // A whole texture; drawn instead of the sprite.
    Watched<TexturePtr> texture{changes_};

    // A filled one shows only this share of itself, 0 to 1: clockwise from the top, as a clock's hand goes.
    Watched<bool> filled{changes_, false};
    Watched<float> amount{changes_, 1};

    // Gives the object the picture's own size, 0 × 0 without one.
    void setNativeSize();

    void paint(Brush& brush) override;
    std::optional<Rect> bounds() const override { return object().rect(); }

    REFLECT(Image, sprite, texture, filled, amount)

private:
    Shown shown_;
};

} // namespace engine
