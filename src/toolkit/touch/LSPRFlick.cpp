#include "toolkit/touch/LSPRFlick.h"

#include "engine/Time.h"

void LSPRFlick::frame() {
    LSPREventer::frame();
    if (engine::Time::isTick()) way_ = {};
}

void LSPRFlick::onSPRMove(engine::Vec2, engine::Vec2 move) {
    if (!m_bFlickCheck || !IsActive) return;
    way_ = way_ + move;
    if (const auto flick = flickOf(way_)) {
        m_bFlickCheck = false;
        onFlick(*flick);
    }
}
