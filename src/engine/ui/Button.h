// Calls its listeners when it is tapped.
#pragma once

#include "engine/ui/Selectable.h"

namespace engine {

class Button : public Selectable {
public:
    Event<> click;

    // What a tap does.
    void pointerClick(const PointerEvent&) override;
    void submit() override;

    REFLECT(Button, click)
};

} // namespace engine
