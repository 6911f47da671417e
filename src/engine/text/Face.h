// A typeface file, opened.
#pragma once

#include "engine/text/Font.h"

#include <ft2build.h>
#include FT_FREETYPE_H

#include <unordered_map>

namespace engine {

struct Font::Face {
    // The installed typeface that fits a description such as "M PLUS 1:bold" best.
    explicit Face(const char* description);
    ~Face() { FT_Done_Face(face); }
    Face(const Face&) = delete;

    // Itself, or the typeface that stands in for characters that it lacks.
    FT_Face with(char32_t character) const;

    FT_Face face = nullptr;
    uint32_t id; // unique for the whole run
    std::unordered_map<char32_t, float> advances;
};

} // namespace engine
