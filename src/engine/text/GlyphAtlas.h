// One texture with the white pictures of all characters on show, each at the sizes that it is drawn at.
#pragma once

#include "engine/draw/Texture.h"
#include "engine/text/Font.h"

namespace engine {

struct Glyph {
    Rect uv;
    Rect box; // in pixels, seen from the pen on the base line
};

class GlyphAtlas {
public:
    // At a font size of so many pixels. When the texture is full it begins anew, larger if it may, and the
    // stage is told to paint again.
    static const Glyph& glyph(Font::Face& face, char32_t character, int pixels);
    static Texture& texture();
};

} // namespace engine
