// What all texts share: characters in a font, with tags and an outline.
//
// Tags: <color=#RRGGBB> or <color=#RRGGBBAA>, <b>, <size=N>, each until its end tag. LF and CR LF break
// lines.
#pragma once

#include "engine/draw/Drawable.h"
#include "engine/text/Font.h"

namespace engine {

// Which corner or side of its place a text keeps to.
enum class Anchor {
    UpperLeft,
    UpperCenter,
    UpperRight,
    MiddleLeft,
    MiddleCenter,
    MiddleRight,
    LowerLeft,
    LowerCenter,
    LowerRight
};
REFLECT_ENUM(Anchor, UpperLeft, UpperCenter, UpperRight, MiddleLeft, MiddleCenter, MiddleRight, LowerLeft,
    LowerCenter, LowerRight)

// Tinted copies of all glyphs, in a circle behind them.
struct Outline {
    int copies = 0; // none: no outline
    float distance = 3;
    Color color{0, 0, 0, 1};
    bool fadesWithText = false; // multiplies its alpha by that of each glyph
    bool operator==(const Outline&) const = default;
    REFLECT(Outline, copies, distance, color, fadesWithText)
};

struct Layout;

class Lettering : public Drawable {
public:
    Watched<std::string> text{changes_};
    Watched<FontPtr> font{changes_, Font::named("font/japanese")};
    Watched<float> fontSize{changes_, 28};
    Watched<float> lineSpacing{changes_, 1};
    Watched<bool> bold{changes_, false};
    // Whether tags are obeyed; otherwise they are shown.
    Watched<bool> richText{changes_, true};
    Watched<Outline> outline{changes_};

    // The middle of a character in the object's space. Characters count as Unicode code points of the text as
    // it stands, tags and line breaks included; one that shows nothing lies where it would stand.
    Vec2 characterCenter(int index) const;
    int characterCount() const;

    void paint(Brush& brush) override;
    std::optional<Rect> bounds() const override;

    REFLECT(Lettering, text, font, fontSize, lineSpacing, bold, richText, outline)

protected:
    // Sets its characters into lines, around the object's place.
    virtual Layout arrange() const = 0;
    const Layout& layout() const;

private:
    // Made anew when the text or its place has changed since.
    mutable std::shared_ptr<const Layout> layout_;
    mutable uint32_t laidChanges_ = 0;
    mutable Rect laidRect_;
};

} // namespace engine
