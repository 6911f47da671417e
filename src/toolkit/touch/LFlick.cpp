/*
 * Measures the whole way since the press, and disarms itself before it tells OnFlick.
 */
#include "toolkit/touch/LFlick.h"

void LFlick::drag(const engine::PointerEvent& event) {
    if (!m_bFlickCheck || !IsActive) return;
    if (const auto flick = flickOf(event.position - event.pressPosition)) {
        m_bFlickCheck = false;
        OnFlick(*flick);
    }
}
