// Calls its listeners when it is tapped.
#pragma once

#include "engine/ui/Selectable.h"

namespace engine {

class Button : public Selectable {
public:
    Event<> click;

    // What a tap does.
    void pointerClick(const PointerEvent&) override { press(); }
    void submit() override { press(); }

    // The one whose listeners are being called; none at other times.
    static Button* clicked();

    // A locked one looks as before, but isn't clicked. Each lock needs an unlock.
    void lock() { ++locks_; }
    void unlock() { --locks_; }

    REFLECT(Button, click)

private:
    void press();
    int locks_ = 0;
};

} // namespace engine
