/*
 * Keeps a text's layout up to date and paints it, first the outline's copies and then the letters.
 * Subclasses arrange the characters; painting, bounds and character centres all ask for the same
 * layout, which is made again only after a change. For painting, each glyph is fetched once at a
 * fitting pixel size, and that list is then drawn for every copy with another offset and colour.
 */
#include "engine/text/Lettering.h"

#include "engine/draw/Brush.h"
#include "engine/text/Glyphs.h"
#include "engine/text/Typesetter.h"

#include <algorithm>

namespace engine {

const Layout& Lettering::layout() const {
    const Rect rect = object().rect();
    if (!layout_ || laidChanges_ != changes() || laidRect_ != rect) {
        layout_ = std::make_shared<Layout>(arrange());
        laidChanges_ = changes();
        laidRect_ = rect;
    }
    return *layout_;
}

Vec2 Lettering::characterCenter(int index) const {
    const auto& centers = layout().centers;
    return index >= 0 && index < int(centers.size()) ? centers[index] : Vec2{};
}

int Lettering::characterCount() const {
    return int(layout().centers.size());
}

namespace {

// Glyphs are cut at the very size that they are drawn at, and stand on whole pixels. Only what is scaled by
// itself goes in steps of a fifth, or a growing text would fill the atlas.
class GlyphPainter {
public:
    // At rest means within a hundredth of the view's own scale. Only upright text at rest, with a
    // font size of at most 512 pixels, is exact.
    GlyphPainter(Brush& brush, Font& font, const Layout& layout)
        : brush_(brush), isAtRest_(std::abs(brush.scale() / brush.viewScale() - 1) < 0.01f),
          isExact_(isAtRest_ && brush.isUpright() && layout.fontSize * brush.scale() <= largestGlyph) {
        const Vec2 origin = brush.toPixels({});
        origin_ = {std::round(origin.x), std::round(origin.y)};
        // The list is shared by all painters, so only one may be in use at a time.
        placed_.clear();
        for (const Layout::Glyph& letter : layout.glyphs) place(letter, font);
    }

    // All glyphs, moved by an offset, each in the colour that it is given.
    template <class ColorOf>
    void paint(Vec2 offset, ColorOf&& colorOf) const {
        constexpr Rect whole{0, 0, 1, 1};
        // Pixels of the screen run downward, the object's space upward, hence the minus in the
        // exact branch.
        const Vec2 pixels = offset * brush_.scale();
        for (const Placed& each : placed_) {
            const Rect& box = each.box;
            brush_.setTexture(each.picture);
            if (isExact_)
                brush_.pixelRect(
                    {box.x + pixels.x, box.y - pixels.y, box.w, box.h}, whole, colorOf(*each.letter));
            else
                brush_.rect({box.x + offset.x, box.y + offset.y, box.w, box.h}, whole, colorOf(*each.letter));
        }
    }

private:
    struct Placed {
        const Layout::Glyph* letter;
        Texture::OnCard picture;
        Rect box; // in pixels of the screen when exact, else in the object's space
    };

    void place(const Layout::Glyph& letter, Font& font) {
        const float scale = brush_.scale(), drawn = letter.size * scale;
        // Scaled sizes go up to the next quarter power of two: 30 gives 32, and 33 gives 39. The
        // 0.01 keeps 32 itself from slipping a step further through rounding.
        const float cut =
            isAtRest_ ? std::round(drawn) : std::ceil(std::exp2(std::ceil(std::log2(drawn) * 4 - 0.01f) / 4));
        const int pixels = std::clamp(int(cut), 1, largestGlyph);
        const Glyph& glyph = glyphOf(font.face(letter.bold), letter.character, pixels);
        const Rect& box = glyph.box;
        if (box.w <= 0) return;
        if (isExact_) {
            placed_.push_back({&letter, glyph.picture,
                {origin_.x + std::round(letter.pen.x * scale) + box.x,
                    origin_.y - std::round(letter.pen.y * scale) - box.y - box.h, box.w, box.h}});
        } else {
            // Turns pixels of the cut size back into the object's space: a letter of 28 cut at 32
            // has a unit of 0.875.
            const float unit = letter.size / float(pixels);
            placed_.push_back({&letter, glyph.picture,
                {letter.pen.x + box.x * unit, letter.pen.y + box.y * unit, box.w * unit, box.h * unit}});
        }
    }

    // Kept from text to text for its memory.
    static inline std::vector<Placed> placed_;
    Brush& brush_;
    // isExact_ is computed from isAtRest_, so their order of declaration matters.
    bool isAtRest_, isExact_;
    Vec2 origin_;
};

} // namespace

std::optional<Rect> Lettering::bounds() const {
    const Rect& inner = layout().bounds;
    // The outline reaches its distance past each side: 3 makes the bounds 6 wider and higher.
    const float rim = outline->copies > 0 ? outline->distance : 0;
    return Rect{inner.x - rim, inner.y - rim, inner.w + 2 * rim, inner.h + 2 * rim};
}

void Lettering::paint(Brush& brush) {
    if (color->a <= 0 || text->empty() || brush.scale() <= 0) return;
    const GlyphPainter painter(brush, *font, layout());
    // A tag's colour replaces the text's, but the two alphas are multiplied: 0.5 and 0.5 give
    // 0.25.
    const auto colorOf = [&](const Layout::Glyph& glyph) {
        return glyph.color ? glyph.color->withAlpha(glyph.color->a * color->a) : *color;
    };
    for (int i = 0; i < outline->copies; ++i) {
        const float angle = float(i) * 6.2831855f / float(outline->copies);
        painter.paint(
            Vec2{std::cos(angle), std::sin(angle)} * outline->distance, [&](const Layout::Glyph& glyph) {
                return outline->color.withAlpha(
                    outline->color.a * (outline->fadesWithText ? colorOf(glyph).a : 1));
            });
    }
    painter.paint({}, colorOf);
}

} // namespace engine
