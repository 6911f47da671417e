// A picture in the rectangle of an interface object; without a picture, the rectangle in its colour.
#pragma once

#include "engine/draw/Drawable.h"
#include "engine/draw/Shown.h"

namespace engine {

class Image : public Drawable {
public:
    // Which way a partly filled image grows. Radial grows clockwise from the top.
    enum class Fill { None, Right, Left, Up, Down, Radial };
    REFLECT_NESTED_ENUM(Fill, None, Right, Left, Up, Down, Radial)

    Image() { takesPointer = true; }

    // One with borders is stretched in the middle only.
    Watched<SpritePtr> sprite{changes_};
    // A whole texture; drawn instead of the sprite.
    Watched<TexturePtr> texture{changes_};

    Watched<Fill> fill{changes_, Fill::None};
    // 0 to 1, when there is a way to fill.
    Watched<float> amount{changes_, 1};

    // Gives the object the picture's own size, 0 × 0 without one.
    void setNativeSize();

    void paint(Brush& brush) override;
    std::optional<Rect> bounds() const override { return object().rect(); }

    REFLECT(Image, sprite, texture, fill, amount)

private:
    Shown shown_;
};

} // namespace engine
