/*
 * Gives the Text on the same object its font, size limits and colour when the component is
 * created; colour and limits can be set again later. The enum values serve as indexes into the two
 * tables below, and at() throws for a value beyond them. Without a Text nothing is drawn
 * differently, but a chosen colour is still remembered.
 */
#include "toolkit/text/LText.h"

#include <array>
#include <optional>

using engine::Color;

namespace {

struct FontColor {
    Color text;
    std::optional<Color> outline = {};
};

// Must keep the order of L_FONT_COLOR: BLUE_OUTLINE is 12 and so takes 254258 with an outline of
// fafadf.
constexpr std::array FontColors{
    FontColor{Color::rgb(0xfafadf)},
    FontColor{Color::rgb(0xe7d6bc)},
    FontColor{Color::rgb(0xf7c461)},
    FontColor{Color::rgb(0xb29c80)},
    FontColor{Color::rgb(0xba2f4a)},
    FontColor{Color::rgb(0xee5c29)},
    FontColor{Color::rgb(0x65ad84)},
    FontColor{Color::rgb(0x7b5b46)},
    FontColor{Color::rgb(0x9a765e)},
    FontColor{Color::rgb(0x372924)},
    FontColor{Color::rgb(0x221816)},
    FontColor{Color::rgb(0xe7d6bc), Color::rgb(0x221816)},
    FontColor{Color::rgb(0x254258), Color::rgb(0xfafadf)},
    FontColor{Color::rgb(0xe7d6bc), Color::rgb(0x202549)},
    FontColor{Color::rgb(0xba2f4a), Color::rgb(0xfafadf)},
    FontColor{Color::rgb(0xf7c461), Color::rgb(0x221816)},
    FontColor{Color::rgb(0xffffff)},
};

// In the order of TEXT_TYPE.
constexpr std::array Fonts{"font/japanese", "font/number", "font/scenario"};

} // namespace

void LText::created() {
    auto* text = object().get<engine::Text>();
    if (!text) return;
    text->font = engine::Font::named(Fonts.at(std::size_t(textType)));
    SetTextFit(m_resizeTextToFit, 15, 0);
    SetFontColor(fontColor);
}

void LText::SetFontColor(L_FONT_COLOR color) {
    fontColor = color;
    auto* text = object().get<engine::Text>();
    if (!text) return;
    const FontColor& look = FontColors.at(std::size_t(color));
    text->color = look.text;
    // A colour without an outline assigns an empty one, or the outline of the colour before would
    // stay.
    text->outline = look.outline
                        ? engine::Outline{m_nEffectNumber, m_EffectDistance, *look.outline, m_UseGraphicAlpha}
                        : engine::Outline{};
}

void LText::SetTextFit(bool fit, int min, int max) {
    auto* text = object().get<engine::Text>();
    if (!text) return;
    text->minSize = min ? min : 10;
    // The cast drops fractions: a font size of 24.5 gives a maximum of 24.
    text->maxSize = max ? max : int(text->fontSize);
    text->bestFit = fit;
}
