/*
 * Sums moves only while armed, and disarms itself before it tells onFlick.
 */
#include "toolkit/touch/LSPRFlick.h"

void LSPRFlick::onSPRMove(engine::Vec2, engine::Vec2 move) {
    if (!m_bFlickCheck || !IsActive) return;
    if (const auto flick = flickOf(way_.add(move))) {
        m_bFlickCheck = false;
        onFlick(*flick);
    }
}
