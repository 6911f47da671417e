/*
 * Breaks characters into lines and gives each letter a pen position. The constructor fetches the
 * characters and their advances once, in shares of the font size, so that trying another size is
 * mere arithmetic. measure() breaks the lines for a size and width and adds up the block;
 * largestFit() repeats that in a search, and set() does it once more and places the block in its
 * area. They share lines_, which holds the result of the last breaking, and y runs upward.
 */
#include "engine/text/Typesetter.h"

#include <algorithm>
#include <cmath>

namespace engine {
namespace {

// In shares of the font size: the square of a Japanese character, and the way from line to line.
constexpr float belowBaseLine = 0.12f, linePitch = 1.3f;

constexpr std::u32string_view neverFirst = U"、。，．・：；？！ー～〜…‥）」』】〕］｝〉》”’ぁぃぅぇぉっゃゅょ"
                                           U"ゎァィゥェォッャュョヮヵヶ々ゝゞヽヾ゛゜％℃,.:;?!)]}%";
constexpr std::u32string_view neverLast = U"（「『【〔［｛〈《“‘￥＄([{¥$";

// With room for what strokes take beyond the square.
Rect around(const std::vector<Layout::Glyph>& glyphs) {
    if (glyphs.empty()) return {};
    constexpr float infinite = Typesetter::unlimited;
    Vec2 low{infinite, infinite}, high{-infinite, -infinite};
    for (const auto& [character, bold, color, size, pen] : glyphs) {
        // A letter of 20 with its pen at 0 reaches from -10 to 30 both ways.
        low = {std::min(low.x, pen.x - size / 2), std::min(low.y, pen.y - size / 2)};
        high = {std::max(high.x, pen.x + size * 1.5f), std::max(high.y, pen.y + size * 1.5f)};
    }
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

// Words of these stay together.
bool isOfWord(char32_t c) {
    return c > ' ' && c < 0x2000 && c != '-' && c != '/';
}

} // namespace

Typesetter::Typesetter(const Lettering& lettering)
    : lettering_(lettering),
      characters_(charactersOf(lettering.text.get(), lettering.richText, lettering.bold)) {
    advances_.reserve(characters_.size());
    for (const Character& character : characters_) {
        const bool takesRoom =
            character.kind == Character::Kind::Shown || character.kind == Character::Kind::Blank;
        advances_.push_back(takesRoom ? lettering.font->advance(character.code, character.bold) : 0);
    }
}

// Sizes from tags shrink with a text that is made to fit.
float Typesetter::sizeOf(size_t index, float fontSize) const {
    const auto& own = characters_[index].size;
    // With a font size of 28 that is set at 14, a tag of 56 gives 28.
    return own ? *own * fontSize / lettering_.fontSize : fontSize;
}

float Typesetter::widthOf(size_t index, float fontSize) const {
    return advances_[index] * sizeOf(index, fontSize);
}

// The index must lie past the line's first character. Tags before it are skipped, so that the
// rules see real neighbours, and a break falls behind tags, not before them.
bool Typesetter::mayBreakBefore(size_t index) const {
    const Character& next = characters_[index];
    size_t before = index - 1;
    while (before > 0 && characters_[before].kind == Character::Kind::Tag) --before;
    const Character::Kind kind = characters_[before].kind;
    if (kind == Character::Kind::Tag || kind == Character::Kind::Break)
        return false; // the line has only tags yet
    const char32_t last = characters_[before].code;
    if (next.kind == Character::Kind::Blank || next.kind == Character::Kind::Tag) return false;
    // Comes before the lists: behind a blank even a closing mark may begin a line.
    if (kind == Character::Kind::Blank) return true;
    if (neverFirst.find(next.code) != neverFirst.npos || neverLast.find(last) != neverLast.npos) return false;
    return !(isOfWord(last) && isOfWord(next.code));
}

void Typesetter::breakLines(float fontSize, float width) {
    lines_.clear();
    size_t first = 0, chance = 0; // where the line began, and the last place where it may end
    float length = 0, lengthAtChance = 0;
    // Ends the line before the given index. Tags do not count for its height, and a line with
    // nothing else gets the font size.
    const auto end = [&](size_t at, float lengthThere) {
        float size = 0;
        for (size_t i = first; i < at; ++i)
            if (characters_[i].kind != Character::Kind::Tag) size = std::max(size, sizeOf(i, fontSize));
        // Blanks at the end hang over.
        for (size_t i = at; i > first && characters_[i - 1].kind == Character::Kind::Blank; --i)
            lengthThere -= widthOf(i - 1, fontSize);
        lines_.push_back({first, at, lengthThere, size > 0 ? size : fontSize});
        first = chance = at;
    };
    for (size_t i = 0; i < characters_.size(); ++i) {
        if (characters_[i].kind == Character::Kind::Break) {
            end(i, length);
            first = chance = i + 1;
            length = 0;
            continue;
        }
        if (i > first && mayBreakBefore(i)) chance = i, lengthAtChance = length;
        const float more = widthOf(i, fontSize);
        // A hair of room, for sums that were rounded.
        if (length + more > width + 0.01f && characters_[i].kind == Character::Kind::Shown && i > first) {
            // With a width of 100 and characters 28 wide, the fourth would reach 112. If it may
            // begin a line, this one ends before it, at 84. If it is "、", the last chance was one
            // character earlier, at 56, and 84 - 56 = 28 is carried over. Without a chance, a long
            // word is cut where it stands.
            const bool hasChance = chance > first;
            const float lengthThere = hasChance ? lengthAtChance : length;
            end(hasChance ? chance : i, lengthThere);
            length -= lengthThere;
        }
        length += more;
    }
    // Added even for an empty text, so lines_[0] exists after each call.
    end(characters_.size(), length);
}

float Typesetter::pitch(const Line& line) const {
    return line.size * linePitch * lettering_.lineSpacing;
}

// The first line counts its size, later ones their pitch: three of 20 make 20 + 26 + 26 = 72 at a
// spacing of 1.
Vec2 Typesetter::sizeOfLines() const {
    Vec2 size{0, lines_[0].size};
    for (const Line& line : lines_) size.x = std::max(size.x, line.width);
    for (size_t i = 1; i < lines_.size(); ++i) size.y += pitch(lines_[i]);
    return size;
}

Vec2 Typesetter::measure(float fontSize, float width) {
    breakLines(fontSize, width);
    return sizeOfLines();
}

// The search takes it that whatever is smaller than a fitting size fits too. The smallest size
// comes back untested when no other fits, and maxSize does when minSize lies above it.
int Typesetter::largestFit(int minSize, int maxSize, Vec2 room, bool wraps) {
    const auto fits = [&](int size) {
        const Vec2 needed = measure(float(size), wraps ? room.x : unlimited);
        return needed.x <= room.x + 0.01f && needed.y <= room.y + 0.01f;
    };
    int low = std::min(minSize, maxSize), high = maxSize;
    while (low < high) {
        // Rounded up, or with 10 and 11 left a fitting 10 would be tried forever.
        const int middle = (low + high + 1) / 2;
        if (fits(middle))
            low = middle;
        else
            high = middle - 1;
    }
    return low;
}

Layout Typesetter::set(float fontSize, Rect area, bool wraps, Anchor anchor) {
    // Rests on the order of Anchor, three columns by three rows: LowerCenter is 7, which gives 0.5
    // across and 1 down.
    const float across = float(int(anchor) % 3) / 2, down = float(int(anchor) / 3) / 2;
    Layout layout;
    layout.fontSize = fontSize;
    const Vec2 block = measure(fontSize, wraps ? area.w : unlimited);
    layout.centers.resize(characters_.size());
    layout.glyphs.reserve(characters_.size());

    const float left = area.x + (area.w - block.x) * across;
    float line = area.y + area.h - (area.h - block.y) * down - lines_[0].size * (1 - belowBaseLine);
    for (size_t i = 0; i < lines_.size(); ++i) {
        const Line& each = lines_[i];
        if (i > 0) line -= pitch(each);
        Vec2 pen{left + (block.x - each.width) * across, line};
        const size_t end = i + 1 < lines_.size() ? lines_[i + 1].first : characters_.size(); // with its break
        for (size_t k = each.first; k < end; ++k) {
            const float size = sizeOf(k, fontSize), width = widthOf(k, fontSize);
            // Tags and breaks have no width but get a centre too, so indices match the characters.
            layout.centers[k] = pen + Vec2{width / 2, size * (0.5f - belowBaseLine)};
            if (characters_[k].kind == Character::Kind::Shown)
                layout.glyphs.push_back(
                    {characters_[k].code, characters_[k].bold, characters_[k].color, size, pen});
            pen.x += width;
        }
    }
    layout.bounds = around(layout.glyphs);
    return layout;
}

} // namespace engine
