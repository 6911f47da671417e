// An element of the interface that can be flicked. A press gives at most one flick, as soon as the finger is
// far enough from where it came down.
#pragma once

#include "engine/Event.h"
#include "engine/touch/PointerTarget.h"
#include "toolkit/touch/Flick.h"

class LFlick : public engine::Component, public engine::PressTarget, public engine::DragTarget {
public:
    using FLICK = ::FLICK;

    bool IsActive = true;
    engine::Event<FLICK> OnFlick;

    void pointerDown(const engine::PointerEvent&) override { m_bFlickCheck = true; }
    void pointerUp(const engine::PointerEvent&) override { m_bFlickCheck = false; }
    void drag(const engine::PointerEvent& event) override;

    REFLECT(LFlick, IsActive, OnFlick)

private:
    bool m_bFlickCheck = false;
};
