/*
 * Measures a sprite around its pivot and paints it there; size(), area() and paint() rest on the
 * same drawn size.
 */
#include "engine/draw/SpriteRenderer.h"

#include "engine/draw/Brush.h"

namespace engine {

Vec2 SpriteRenderer::size() const {
    return drawnSize ? *drawnSize : sprite ? sprite->units() : Vec2{};
}

void SpriteRenderer::setSize(Vec2 size) {
    if (drawnSize == size) return;
    drawnSize = size;
    repaint();
}

Rect SpriteRenderer::area() const {
    const Vec2 whole = size(), pivot = sprite ? sprite->pivot : Vec2{0.5f, 0.5f};
    // Pivot (0.5, 0) and size 2 x 3 give {-1, 0, 2, 3}.
    return {-pivot.x * whole.x, -pivot.y * whole.y, whole.x, whole.y};
}

void SpriteRenderer::paint(Brush& brush) {
    const Sprite* const now = shown_.of(sprite, brush);
    if (!now) return;
    brush.additive = additive;
    brush.sprite(*now, area(), 1 / now->pixelsPerUnit, color);
}

} // namespace engine
