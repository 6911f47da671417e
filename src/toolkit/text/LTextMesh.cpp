/*
 * Hands its outline settings to the TextMesh beside it once, when created.
 */
#include "toolkit/text/LTextMesh.h"

void LTextMesh::created() {
    auto* text = object().get<engine::TextMesh>();
    if (text && m_UseTextOutline) text->outline = {m_nEffectNumber, m_EffectDistance, m_EffectColor};
}
