#include "net/CTextureAtlas.h"

#include "toolkit/Log.h"

#include <algorithm>
#include <numeric>
#include <optional>

using engine::Pixel;
using engine::Rect;
using engine::TexturePtr;

namespace {

constexpr int SPACE = 2; // pixels between the pictures

struct Spot {
    int x, y, width, height;
};

// In rows, the highest pictures first. None when they need more room.
std::optional<std::vector<Spot>> placeInRows(std::span<const TexturePtr> textures, float share, int side) {
    std::vector<Spot> spots;
    for (const TexturePtr& texture : textures)
        spots.push_back({0, 0, std::max(int(float(texture->width()) * share), 1),
            std::max(int(float(texture->height()) * share), 1)});
    std::vector<size_t> order(spots.size());
    std::iota(order.begin(), order.end(), size_t(0));
    std::ranges::stable_sort(order, std::greater(), [&](size_t i) { return spots[i].height; });

    int x = 0, y = 0, rowHeight = 0;
    for (const size_t i : order) {
        Spot& spot = spots[i];
        if (x + spot.width > side) {
            x = 0;
            y += rowHeight + SPACE;
            rowHeight = 0;
        }
        if (spot.width > side || y + spot.height > side) return std::nullopt;
        spot.x = x;
        spot.y = y;
        x += spot.width + SPACE;
        rowHeight = std::max(rowHeight, spot.height);
    }
    return spots;
}

// What lies so far on the way from one pixel to the other. Each colour counts as much as it is seen.
Pixel between(Pixel a, Pixel b, float way) {
    const float ofA = float(a.a) * (1 - way), ofB = float(b.a) * way, alpha = ofA + ofB;
    if (alpha <= 0) return {};
    const auto mix = [&](int x, int y) { return uint8_t((float(x) * ofA + float(y) * ofB) / alpha + 0.5f); };
    return {mix(a.r, b.r), mix(a.g, b.g), mix(a.b, b.b), uint8_t(alpha + 0.5f)};
}

// The two pixels that a place lies between, in a row of so many.
struct Neighbours {
    int first, second;
    float way; // from the first to the second
    Neighbours(int place, int places, int pixels) {
        const float at = std::max((float(place) + 0.5f) * float(pixels) / float(places) - 0.5f, 0.f);
        first = std::min(int(at), pixels - 1);
        second = std::min(first + 1, pixels - 1);
        way = at - float(first);
    }
};

// Bilinear.
std::vector<Pixel> scaled(engine::Texture& texture, int width, int height) {
    const std::vector<Pixel> all = texture.readAll();
    if (width == texture.width() && height == texture.height()) return all;
    std::vector<Pixel> small;
    small.reserve(size_t(width) * size_t(height));
    for (int y = 0; y < height; ++y) {
        const Neighbours rows(y, height, texture.height());
        const Pixel* const low = &all[size_t(rows.first) * size_t(texture.width())];
        const Pixel* const high = &all[size_t(rows.second) * size_t(texture.width())];
        for (int x = 0; x < width; ++x) {
            const auto [left, right, way] = Neighbours(x, width, texture.width());
            small.push_back(between(
                between(low[left], low[right], way), between(high[left], high[right], way), rows.way));
        }
    }
    return small;
}

std::vector<Rect> pack(std::span<const TexturePtr> textures, engine::Texture& into) {
    const int side = into.width();
    float share = 1;
    auto spots = placeInRows(textures, share, side);
    while (!spots) spots = placeInRows(textures, share *= 0.9f, side);

    into.fill({});
    std::vector<Rect> rects;
    for (size_t i = 0; i < textures.size(); ++i) {
        const auto [x, y, width, height] = (*spots)[i];
        into.write(x, y, width, height, scaled(*textures[i], width, height));
        rects.push_back({float(x) / float(side), float(y) / float(side), float(width) / float(side),
            float(height) / float(side)});
    }
    return rects;
}

} // namespace

CTextureAtlas& CTextureAtlas::I() {
    static CTextureAtlas st_me;
    return st_me;
}

CTextureAtlas::CTextureAtlas() {
    m_atlass.emplace(Type::TEST, CAtlas{TEXTURE_SIZE_HIGH, Type::TEST});
}

CTextureAtlas::CAtlas* CTextureAtlas::getAtlas(Type type) {
    const auto atlas = m_atlass.find(type);
    return atlas == m_atlass.end() ? nullptr : &atlas->second;
}

void CTextureAtlas::makeTextures(
    Type type, std::span<const TexturePtr> textures, std::span<const std::string> names) {
    CAtlas* const atlas = getAtlas(type);
    if (!atlas) return;
    atlas->texture = engine::Texture::create(atlas->size, atlas->size);
    const std::vector<Rect> rects = pack(textures, *atlas->texture);
    if (rects.size() != names.size()) return Vel::C::LOG_E("makeTextures failed");
    for (size_t i = 0; i < names.size(); ++i) atlas->rects.emplace(names[i], rects[i]);
}

void CTextureAtlas::clearTexture(Type type) {
    CAtlas* const atlas = getAtlas(type);
    if (!atlas) return;
    atlas->rects.clear();
    atlas->texture = engine::Texture::create(4, 4);
}

engine::SpritePtr CTextureAtlas::getSprite(Type type, std::string_view name) {
    const CAtlas* const atlas = getAtlas(type);
    return atlas ? atlas->getSprite(name) : nullptr;
}

engine::SpritePtr CTextureAtlas::CAtlas::getSprite(std::string_view name) const {
    const auto found = rects.find(name);
    if (found == rects.end()) return nullptr;
    const Rect& part = found->second;
    const engine::Vec2 all = texture->size();
    return engine::Sprite::create(texture, {part.x * all.x, part.y * all.y, part.w * all.x, part.h * all.y});
}
