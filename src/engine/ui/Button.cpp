#include "engine/ui/Button.h"

namespace engine {
namespace {

Ref<Button> current;

} // namespace

Button* Button::clicked() {
    return current.get();
}

void Button::press() {
    if (!isUsable() || locks_ > 0) return;
    const Ref<Button> before = std::exchange(current, this); // a listener may click another one
    click();
    current = before;
}

} // namespace engine
