// Sets the characters of a text into lines.
#pragma once

#include "engine/text/Lettering.h"
#include "engine/text/Markup.h"

#include <limits>

namespace engine {

struct Layout {
    struct Glyph {
        char32_t character;
        bool bold;
        std::optional<Color> color;
        float size;
        Vec2 pen; // its left end on the base line
    };
    std::vector<Glyph> glyphs;
    std::vector<Vec2> centers; // of every character of the text
    Rect bounds;               // around all glyphs
    float fontSize = 0;
};

class Typesetter {
public:
    static constexpr float unlimited = std::numeric_limits<float>::infinity();

    explicit Typesetter(const Lettering& lettering);

    // What it needs at a font size, in lines no longer than the width.
    Vec2 measure(float fontSize, float width);

    // The largest whole size in the range with which it fits; the smallest when none does. Never more than
    // the maximum, even where the minimum is.
    int largestFit(int minSize, int maxSize, Vec2 room, bool wraps);

    // The whole block keeps to one corner or side of the area, and so does each line.
    Layout set(float fontSize, Rect area, bool wraps, Anchor anchor);

private:
    struct Line {
        size_t first, end;
        float width, size;
    };
    float widthOf(size_t index, float fontSize) const;
    float sizeOf(size_t index, float fontSize) const;
    bool mayBreakBefore(size_t index) const;
    void breakLines(float fontSize, float width);
    Vec2 sizeOfLines() const;
    float pitch(const Line& line) const;

    const Lettering& lettering_;
    std::vector<Character> characters_;
    std::vector<float> advances_;
    std::vector<Line> lines_;
};

} // namespace engine
