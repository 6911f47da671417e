#include "engine/ui/Button.h"

namespace engine {

void Button::pointerClick(const PointerEvent&) {
    if (isUsable()) click();
}

void Button::submit() {
    if (isUsable()) click();
}

} // namespace engine
