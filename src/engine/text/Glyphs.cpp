/*
 * Cuts characters with FreeType, puts them into the shared atlas and remembers the result by face,
 * size and character. A new Card::age drops all that is remembered, so glyphs are cut again when
 * next asked for. A returned reference holds only until then.
 */
#include "engine/text/Glyphs.h"

#include "engine/draw/Atlas.h"
#include "engine/draw/Card.h"
#include "engine/text/Face.h"

#include <algorithm>
#include <unordered_map>

namespace engine {
namespace {

Glyph cut(FT_Face face, char32_t character, int pixels) {
    if (!face || FT_Set_Pixel_Sizes(face, 0, pixels) != 0 ||
        FT_Load_Char(face, character, FT_LOAD_RENDER | FT_LOAD_TARGET_LIGHT) != 0)
        return {};
    const FT_GlyphSlot slot = face->glyph;
    const FT_Bitmap& bitmap = slot->bitmap;
    if (bitmap.width == 0 || bitmap.rows == 0) return {};

    // A clear rim of two pixels. One is drawn, so that turned and scaled glyphs have soft edges; the other
    // keeps what lies beside it in the atlas from shining through there.
    constexpr int rim = 2;
    const int columns = int(bitmap.width), rows = int(bitmap.rows), width = columns + 2 * rim;
    std::vector<Pixel> white(size_t(width) * (rows + 2 * rim));
    for (int row = 0; row < rows; ++row)
        for (int column = 0; column < columns; ++column) {
            const uint8_t cover = bitmap.buffer[row * bitmap.pitch + column];
            // The cover goes into all four channels, so the colour is already multiplied by its
            // alpha.
            white[size_t(row + rim) * width + column + rim] = {cover, cover, cover, cover};
        }
    const Atlas::Place place = Atlas::take(width, rows + 2 * rim);
    Atlas::fill(place, white);

    // The box counts only the drawn rim: 30 columns take 34 pixels in the atlas, but the box is 32
    // wide.
    return {Atlas::onCard(place, 1), {float(slot->bitmap_left - 1), float(slot->bitmap_top - rows - 1),
                                         float(columns + 2), float(rows + 2)}};
}

} // namespace

const Glyph& glyphOf(Font::Face& face, char32_t character, int pixels) {
    static std::unordered_map<uint64_t, Glyph> known;
    static uint32_t age = 0;
    if (std::exchange(age, Card::age) != Card::age) known.clear();
    const uint64_t key = uint64_t(face.id) << 32 | uint64_t(pixels) << 21 | character;
    const auto found = known.find(key);
    if (found != known.end()) return found->second;
    return known[key] = cut(face.with(character), character, pixels);
}

} // namespace engine
