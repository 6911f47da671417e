// Beside a toggle: it sounds like every button when a finger uses it, and not when code switches it.
#pragma once

#include "engine/ui/Toggle.h"

class ToggleSound : public engine::Component, public engine::PressTarget {
public:
    void pointerClick(const engine::PointerEvent&) override;
    REFLECT(ToggleSound)
};
