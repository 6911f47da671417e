/*
 * Packs a set of pictures into one square texture and cuts sprites out of it by name.
 * makeTextures() creates the texture, pack() shrinks the set until placeInRows() finds room for
 * it, and the resulting rectangles are kept under the names. They are stored as shares of the
 * side, which getSprite() turns back into pixels. Texture and rectangles belong together, so
 * clearTexture() resets both.
 */
#include "net/CTextureAtlas.h"

#include "net/ScaledPixels.h"
#include "toolkit/Log.h"

#include <algorithm>
#include <numeric>
#include <optional>

using engine::Rect;
using engine::TexturePtr;

namespace {

constexpr int SPACE = 2; // pixels between the pictures

// In pixels of the atlas, from the corner where x and y are smallest.
struct Spot {
    int x, y, width, height;
};

// In rows, the highest pictures first. None when they need more room.
std::optional<std::vector<Spot>> placeInRows(std::span<const TexturePtr> textures, float share, int side) {
    std::vector<Spot> spots;
    // Rounding down could leave a small picture with no pixels: 3 pixels at a share of 0.3 give 0,
    // so 1 is the least.
    for (const TexturePtr& texture : textures)
        spots.push_back({0, 0, std::max(int(float(texture->width()) * share), 1),
            std::max(int(float(texture->height()) * share), 1)});
    // Sorts indices and not the spots, so that the result keeps the order of the textures, and
    // with it that of the names.
    std::vector<size_t> order(spots.size());
    std::iota(order.begin(), order.end(), size_t(0));
    std::ranges::stable_sort(order, std::greater(), [&](size_t i) { return spots[i].height; });

    int x = 0, y = 0, rowHeight = 0;
    for (const size_t i : order) {
        Spot& spot = spots[i];
        // With a side of 100, a picture 60 wide puts the next x at 62. One that is 50 wide would
        // end at 112, so it opens a new row.
        if (x + spot.width > side) {
            x = 0;
            y += rowHeight + SPACE;
            rowHeight = 0;
        }
        // Too wide even for an empty row, or past the lower edge: this share does not work.
        if (spot.width > side || y + spot.height > side) return std::nullopt;
        spot.x = x;
        spot.y = y;
        x += spot.width + SPACE;
        rowHeight = std::max(rowHeight, spot.height);
    }
    return spots;
}

std::vector<Rect> pack(std::span<const TexturePtr> textures, engine::Texture& into) {
    const int side = into.width();
    // Starts at full size and shrinks all pictures alike, to 0.9, then 0.81 and so on.
    float share = 1;
    auto spots = placeInRows(textures, share, side);
    while (!spots) spots = placeInRows(textures, share *= 0.9f, side);

    into.fill({});
    std::vector<Rect> rects;
    for (size_t i = 0; i < textures.size(); ++i) {
        const auto [x, y, width, height] = (*spots)[i];
        into.write(x, y, width, height, scaledPixels(*textures[i], width, height));
        // In a texture with a side of 2048, x 512 is stored as 0.25.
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
    // Types without an entry here have no atlas, and the methods below do nothing for them or
    // return null.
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
    // By now the old texture is already replaced; on a mismatch no name is added.
    if (rects.size() != names.size()) return Vel::C::LOG_E("makeTextures failed");
    // A name that is still there keeps its old rectangle, which is why clearing comes first.
    for (size_t i = 0; i < names.size(); ++i) atlas->rects.emplace(names[i], rects[i]);
}

void CTextureAtlas::clearTexture(Type type) {
    CAtlas* const atlas = getAtlas(type);
    if (!atlas) return;
    atlas->rects.clear();
    // A tiny texture takes the place of the big one. The atlas keeps its size, so the next
    // makeTextures() creates it in full again.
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
