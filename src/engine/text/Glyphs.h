// The white pictures of characters in the atlas, each at the sizes that it is drawn at.
#pragma once

#include "engine/draw/Texture.h"
#include "engine/text/Font.h"

namespace engine {

struct Glyph {
    Texture::OnCard picture;
    Rect box; // in pixels, seen from the pen on the base line; empty: it shows nothing
};

// Larger ones are cut at this size and stretched.
inline constexpr int largestGlyph = 512;

// At a font size of so many pixels.
const Glyph& glyphOf(Font::Face& face, char32_t character, int pixels);

} // namespace engine
