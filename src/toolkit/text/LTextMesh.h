// Outlines a text of the world, beside it on its object. No scene of the game uses it yet.
#pragma once

#include "engine/text/TextMesh.h"

class LTextMesh : public engine::Component {
public:
    bool m_UseTextOutline = true;
    engine::Color m_EffectColor{0, 0, 0, 1};
    float m_EffectDistance = 0.1f; // in units
    int m_nEffectNumber = 4;       // copies of the text behind it

    void created() override;
    REFLECT(LTextMesh, m_UseTextOutline, m_EffectColor, m_EffectDistance, m_nEffectNumber)
};
