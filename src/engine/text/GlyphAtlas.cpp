/*
 * Draws characters with FreeType into one shared square texture and remembers where each lies. A
 * request is looked up by face, size and character; on a miss the glyph is cut, given a place in
 * the rows and written. A full texture drops all glyphs at once and asks the stage to repaint, so
 * a reference got earlier may not outlast the next miss.
 */
#include "engine/text/GlyphAtlas.h"

#include "engine/draw/Stage.h"
#include "engine/text/Face.h"

#include <algorithm>
#include <unordered_map>

namespace engine {
namespace {

constexpr int firstSide = 1024, lastSide = 4096;

struct Atlas {
    TexturePtr texture = Texture::create(firstSide, firstSide);
    std::unordered_map<uint64_t, Glyph> glyphs;
    // Glyphs stand in rows, from below.
    int x = 0, y = 0, rowHeight = 0;

    // The lower left corner of a free place.
    std::pair<int, int> place(int width, int height) {
        const int side = texture->width();
        if (x + width > side) x = 0, y += rowHeight, rowHeight = 0;
        // A side of 1024 grows to 2048, then to 4096; from there on the same texture is cleared
        // and filled again.
        if (y + height > side) {
            beginAnew(std::min(side * 2, lastSide));
            return place(width, height);
        }
        const std::pair corner(x, y);
        x += width;
        rowHeight = std::max(rowHeight, height);
        return corner;
    }

    void beginAnew(int side) {
        if (texture->width() == side)
            texture->fill({});
        else
            texture = Texture::create(side, side);
        glyphs.clear();
        x = y = rowHeight = 0;
        Stage::repaint();
    }

    Glyph cut(FT_Face face, char32_t character, int pixels) {
        if (!face || FT_Set_Pixel_Sizes(face, 0, pixels) != 0 ||
            FT_Load_Char(face, character, FT_LOAD_RENDER | FT_LOAD_TARGET_LIGHT) != 0)
            return {};
        const FT_GlyphSlot slot = face->glyph;
        const FT_Bitmap& bitmap = slot->bitmap;
        if (bitmap.width == 0 || bitmap.rows == 0) return {};

        // A clear rim, so that turned and scaled glyphs have soft edges.
        const int width = int(bitmap.width) + 2, height = int(bitmap.rows) + 2;
        std::vector<Pixel> white(size_t(width) * height, {255, 255, 255, 0});
        // FreeType's rows run from the top, the texture's from below: of three rows in a height of
        // 5, row 0 goes to 3 and row 2 to 1.
        for (int row = 0; row < height - 2; ++row)
            for (int column = 0; column < width - 2; ++column)
                white[size_t(height - 2 - row) * width + column + 1].a =
                    bitmap.buffer[row * bitmap.pitch + column];
        const auto [left, low] = place(width, height);
        texture->write(left, low, width, height, white);

        // Read only after place(), which may have put in a texture of another size.
        const float share = 1.f / float(texture->width());
        return {{left * share, low * share, width * share, height * share},
                {float(slot->bitmap_left - 1), float(slot->bitmap_top - int(bitmap.rows) - 1), float(width),
                 float(height)}};
    }
};

Atlas& atlas() {
    static Atlas only;
    return only;
}

} // namespace

const Glyph& GlyphAtlas::glyph(Font::Face& face, char32_t character, int pixels) {
    pixels = std::clamp(pixels, 1, 512);
    // A code point takes 21 bits and the clamped size 10 more, so the parts do not overlap.
    const uint64_t key = uint64_t(face.id) << 32 | uint64_t(pixels) << 21 | character;
    const auto known = atlas().glyphs.find(key);
    if (known != atlas().glyphs.end()) return known->second;
    // Cut first and stored after, as cut() may empty the map.
    const Glyph cut = atlas().cut(face.face, character, pixels);
    return atlas().glyphs[key] = cut;
}

Texture& GlyphAtlas::texture() {
    return *atlas().texture;
}

} // namespace engine
