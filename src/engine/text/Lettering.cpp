#include "engine/text/Lettering.h"

#include "engine/draw/Brush.h"
#include "engine/text/Glyphs.h"
#include "engine/text/Typesetter.h"

namespace engine {

const Layout& Lettering::layout() {
    const Rect rect = object().rect();
    if (!layout_ || laidChanges_ != changes() || laidRect_ != rect) {
        layout_ = std::make_shared<Layout>(arrange());
        laidChanges_ = changes();
        laidRect_ = rect;
    }
    return *layout_;
}

Vec2 Lettering::characterCenter(int index) {
    const auto& centers = layout().centers;
    return index >= 0 && index < int(centers.size()) ? centers[index] : Vec2{};
}

int Lettering::characterCount() {
    return int(layout().centers.size());
}

namespace {

// Glyphs are cut at the very size that they are drawn at, and stand on whole pixels. Only what is scaled by
// itself goes in steps of a fifth, or a growing text would fill the atlas.
class GlyphPainter {
public:
    GlyphPainter(Brush& brush, Font& font)
        : brush_(brush), font_(font), isAtRest_(std::abs(brush.scale() / brush.viewScale() - 1) < 0.01f),
          isExact_(isAtRest_ && brush.isUpright()), origin_(brush.toPixels({})) {
        origin_ = {std::round(origin_.x), std::round(origin_.y)};
    }

    void paint(const Layout::Glyph& letter, Vec2 offset, Color color) {
        const float drawn = letter.size * brush_.scale();
        const int pixels = int(isAtRest_ ? std::round(drawn)
                                         : std::ceil(std::exp2(std::ceil(std::log2(drawn) * 4 - 0.01f) / 4)));
        const Glyph& glyph = glyphOf(font_.face(letter.bold), letter.character, pixels);
        if (glyph.box.w <= 0) return;
        const Rect& box = glyph.box;
        if (isExact_) {
            const float scale = brush_.scale();
            const Vec2 pen{origin_.x + std::round(letter.pen.x * scale) + offset.x * scale,
                           origin_.y - std::round(letter.pen.y * scale) - offset.y * scale};
            brush_.pixelRect({pen.x + box.x, pen.y - box.y - box.h, box.w, box.h}, glyph.uv, color);
        } else {
            const float unit = letter.size / float(pixels);
            const Vec2 pen = letter.pen + offset;
            brush_.rect({pen.x + box.x * unit, pen.y + box.y * unit, box.w * unit, box.h * unit}, glyph.uv,
                        color);
        }
    }

private:
    Brush& brush_;
    Font& font_;
    bool isAtRest_, isExact_;
    Vec2 origin_;
};

} // namespace

void Lettering::paint(Brush& brush) {
    if (color->a <= 0 || text->empty() || brush.scale() <= 0) return;
    const Layout& laid = layout();
    brush.setAtlas();
    GlyphPainter painter(brush, *font);
    const auto colorOf = [&](const Layout::Glyph& glyph) {
        return glyph.color ? glyph.color->withAlpha(glyph.color->a * color->a) : *color;
    };
    for (int i = 0; i < outline->copies; ++i) {
        const float angle = float(i) * 6.2831855f / float(outline->copies);
        const Vec2 offset = Vec2{std::cos(angle), std::sin(angle)} * outline->distance;
        for (const Layout::Glyph& glyph : laid.glyphs) {
            const float fade = outline->fadesWithText ? colorOf(glyph).a : 1;
            painter.paint(glyph, offset, outline->color.withAlpha(outline->color.a * fade));
        }
    }
    for (const Layout::Glyph& glyph : laid.glyphs) painter.paint(glyph, {}, colorOf(glyph));
}

} // namespace engine
