#include "engine/draw/Brush.h"

#include "engine/draw/Atlas.h"

#include <algorithm>

namespace engine {

void Brush::moveTo(const Matrix& matrix, const View& view, float alpha) {
    // The one place where y turns round: upwards in the game, downwards on the card.
    const auto turn = [&](Vec3 v) { return Vec2{v.x * view.scale, -v.y * view.scale}; };
    x_ = turn(matrix.x);
    y_ = turn(matrix.y);
    const Vec2 origin = view.toScreen(matrix.t.xy());
    origin_ = {origin.x, view.size.y - origin.y};
    scale_ = y_.length();
    viewScale_ = view.scale;
    alpha_ = alpha;
    additive = isIncomplete = false;
    objectFirst_ = int(vertices.size());
}

void Brush::setTexture(Texture* texture) {
    if (texture && !has(*texture)) return setTexture(Texture::OnCard{});
    setTexture(texture ? texture->onCard() : Atlas::white());
}

bool Brush::has(Texture& texture) {
    if (texture.onCard().texture || texture.isBroken()) return true; // a broken one will never come
    isIncomplete = true;
    return false;
}

void Brush::setTexture(const Texture::OnCard& place) {
    uvCorner_ = place.corner;
    uvSize_ = place.size;
    if (runs.empty() || runs.back().texture != place.texture || runs.back().first < objectFirst_)
        runs.push_back({place.texture, int(vertices.size())});
}

void Brush::clear() {
    vertices.clear();
    runs.clear();
}

// Colours go to the card multiplied by their alpha. So light that is added is simply light without alpha.
SDL_Color Brush::tint(Color color) const {
    const float alpha = std::clamp(color.a * alpha_, 0.f, 1.f);
    const auto part = [alpha](
                          float value) { return Uint8(std::clamp(value, 0.f, 1.f) * alpha * 255 + 0.5f); };
    return {part(color.r), part(color.g), part(color.b), additive ? Uint8(0) : Uint8(alpha * 255 + 0.5f)};
}

void Brush::rect(Rect area, Rect uv, Color color) {
    const SDL_Color tinted = tint(color);
    const Vec2 corner = toPixels({area.x, area.y}), right = x_ * area.w, up = y_ * area.h;
    const float low = 1 - uv.y, high = low - uv.h, end = uv.x + uv.w;
    add(corner, tinted, uv.x, low);
    add(corner + right, tinted, end, low);
    add(corner + up, tinted, uv.x, high);
    add(corner + right + up, tinted, end, high);
}

void Brush::quad(const Vec2 (&corners)[4], const Vec2 (&uvs)[4], const Color (&colors)[4]) {
    for (int i = 0; i < 4; ++i) add(toPixels(corners[i]), tint(colors[i]), uvs[i].x, 1 - uvs[i].y);
}

void Brush::pixelRect(Rect p, Rect uv, Color color) {
    const SDL_Color tinted = tint(color);
    const float low = 1 - uv.y, high = low - uv.h, end = uv.x + uv.w;
    add({p.x, p.y + p.h}, tinted, uv.x, low);
    add({p.x + p.w, p.y + p.h}, tinted, end, low);
    add({p.x, p.y}, tinted, uv.x, high);
    add({p.x + p.w, p.y}, tinted, end, high);
}

namespace {

// One stretch of a sprite along one axis, in the area and in the texture.
struct Stretch {
    float from, to, uvFrom, uvTo;
};

// Cuts one axis into its borders and the middle. Borders that do not fit shrink together. Where the sprite
// ends inside of its texture, half a pixel less is shown, so that its neighbours do not shine in.
int cut(Stretch (&out)[3], float from, float size, float before, float after, float pixelSize, float pixel,
    float pixels, float textureSize) {
    const float uvStart = (pixel > 0 ? pixel + 0.5f : pixel) / textureSize;
    const float pixelEnd = pixel + pixels;
    const float uvEnd = (pixelEnd < textureSize ? pixelEnd - 0.5f : pixelEnd) / textureSize;
    if (before + after <= 0) {
        out[0] = {from, from + size, uvStart, uvEnd};
        return 1;
    }
    const float fits = std::min(1.f, size / ((before + after) * pixelSize));
    const float low = from + before * pixelSize * fits, high = from + size - after * pixelSize * fits;
    const float uvLow = (pixel + before) / textureSize, uvHigh = (pixelEnd - after) / textureSize;
    out[0] = {from, low, uvStart, uvLow};
    out[1] = {low, high, uvLow, uvHigh};
    out[2] = {high, from + size, uvHigh, uvEnd};
    return 3;
}

} // namespace

void Brush::sprite(const Sprite& sprite, Rect area, float pixelSize, Color color) {
    if (!sprite.texture || color.a * alpha_ <= 0) return;
    setTexture(sprite.texture.get());
    const Vec2 whole = sprite.texture->size();
    const Border& border = sprite.border;
    Stretch columns[3], rows[3];
    const int across = cut(
        columns, area.x, area.w, border.left, border.right, pixelSize, sprite.rect.x, sprite.rect.w, whole.x);
    const int along = cut(
        rows, area.y, area.h, border.bottom, border.top, pixelSize, sprite.rect.y, sprite.rect.h, whole.y);
    for (int j = 0; j < along; ++j)
        for (int i = 0; i < across; ++i) {
            const Stretch &u = columns[i], &v = rows[j];
            if (u.to > u.from && v.to > v.from)
                rect({u.from, v.from, u.to - u.from, v.to - v.from},
                    {u.uvFrom, v.uvFrom, u.uvTo - u.uvFrom, v.uvTo - v.uvFrom}, color);
        }
}

} // namespace engine
