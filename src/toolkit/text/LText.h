// The look of a text of the interface, beside it on its object: the game's fonts and its palette, where some
// colours come with an outline.
#pragma once

#include "engine/text/Text.h"

class LText : public engine::Component {
public:
    // A member's digits are its colour.
    enum L_FONT_COLOR {
        TRUE_WHITE_fafadf,
        WHITE_e7d6bc,
        YELLOW_f7c461,
        BROWN_b29c80,
        RED_ba2f4a,
        ORANGE_ee5c29,
        GREEN_65ad84,
        BROWN_7b5b46,
        BROWN_9a765e,
        DARK_BROWN_372924,
        BLACK_221816,
        WHITE_OUTLINE,
        BLUE_OUTLINE,
        BLUE_OUTLINE2,
        RED_OUTLINE,
        YELLOW_OUTLINE,
        PURE_WHITE_ffffff
    };
    REFLECT_NESTED_ENUM(L_FONT_COLOR, TRUE_WHITE_fafadf, WHITE_e7d6bc, YELLOW_f7c461, BROWN_b29c80,
        RED_ba2f4a, ORANGE_ee5c29, GREEN_65ad84, BROWN_7b5b46, BROWN_9a765e, DARK_BROWN_372924, BLACK_221816,
        WHITE_OUTLINE, BLUE_OUTLINE, BLUE_OUTLINE2, RED_OUTLINE, YELLOW_OUTLINE, PURE_WHITE_ffffff)

    enum class TEXT_TYPE { JAPANESE, NUMBER, SCENARIO };
    REFLECT_NESTED_ENUM(TEXT_TYPE, JAPANESE, NUMBER, SCENARIO)

    TEXT_TYPE textType = TEXT_TYPE::JAPANESE;
    L_FONT_COLOR fontColor = TRUE_WHITE_fafadf;

    // The outline: how far out, of how many copies, and whether it fades with the text.
    float m_EffectDistance = 3;
    int m_nEffectNumber = 12;
    bool m_UseGraphicAlpha = false;

    bool m_resizeTextToFit = true; // makes a text smaller that has no room

    void SetFontColor(L_FONT_COLOR fontColor);
    // Between these font sizes; 0 stands for 10 and for the text's own.
    void SetTextFit(bool fit, int min, int max);

    void created() override;
    REFLECT(
        LText, textType, fontColor, m_EffectDistance, m_nEffectNumber, m_UseGraphicAlpha, m_resizeTextToFit)
};
