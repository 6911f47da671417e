/*
 * Paints a texture, else a sprite, else a plain rectangle, whole or as the share of a clock's
 * round.
 */
#include "engine/draw/Image.h"

#include "engine/draw/Brush.h"

#include <algorithm>

namespace engine {
namespace {

constexpr float designPixelsPerUnit = 100;

// Where the hand of a clock at this share of its round meets the edge of the square from (0, 0) to (1, 1).
Vec2 onEdge(float share) {
    // Clockwise from the top: 0 gives (0.5, 1) and 0.125 the corner (1, 1). Dividing by the longer
    // side of the hand stretches it to the edge.
    const float angle = share * 6.2831855f;
    const Vec2 hand{std::sin(angle), std::cos(angle)};
    return Vec2{0.5f, 0.5f} + hand * (0.5f / std::max(std::abs(hand.x), std::abs(hand.y)));
}

// Wedges from the middle, cut at the corners.
void paintRadial(Brush& brush, const Sprite& sprite, Rect area, float amount, Color color) {
    const Vec2 whole = sprite.texture ? sprite.texture->size() : Vec2{1, 1};
    brush.setTexture(sprite.texture.get());
    const auto place = [&](Vec2 p) { return Vec2{area.x, area.y} + p * Vec2{area.w, area.h}; };
    const auto uv = [&](Vec2 p) {
        return Vec2{
            (sprite.rect.x + p.x * sprite.rect.w) / whole.x, (sprite.rect.y + p.y * sprite.rect.h) / whole.y};
    };
    // The top, the four corners and the top again. An amount of 0.5 makes three wedges, the last
    // from 0.375 to 0.5.
    constexpr float stops[] = {0, 0.125f, 0.375f, 0.625f, 0.875f, 1};
    for (int i = 0; i < 5 && stops[i] < amount; ++i) {
        const Vec2 middle{0.5f, 0.5f}, from = onEdge(stops[i]), to = onEdge(std::min(stops[i + 1], amount));
        // The last corner comes twice, so the quad's second triangle has no area.
        brush.quad({place(middle), place(from), place(to), place(to)}, {uv(middle), uv(from), uv(to), uv(to)},
            {color, color, color, color});
    }
}

} // namespace

void Image::setNativeSize() {
    object().setSize(texture ? texture->size() : sprite ? sprite->units() * designPixelsPerUnit : Vec2{});
}

void Image::paint(Brush& brush) {
    if (color->a <= 0) return;
    const Rect area = object().rect();
    const float part = filled ? std::clamp(amount.get(), 0.f, 1.f) : 1;
    if (part <= 0) return;

    Sprite shown;
    if (texture)
        shown = {texture, {0, 0, texture->size().x, texture->size().y}};
    else if (const Sprite* now = shown_.of(sprite, brush))
        shown = *now;
    // A picture is wanted but not there yet: nothing is drawn, rather than the plain rectangle
    // meant for images without one.
    if ((sprite || texture) && !shown.texture) return;

    if (part < 1) return paintRadial(brush, shown, area, part, color);
    // A sprite with 200 pixels per unit has its borders drawn at half size.
    if (shown.texture) return brush.sprite(shown, area, designPixelsPerUnit / shown.pixelsPerUnit, color);
    brush.setTexture(nullptr);
    brush.rect(area, {}, color);
}

} // namespace engine
