/*
 * Switches a toggle together with the objects shown while it is on. setOn() also turns off the
 * others of its group, which it finds in a list shared by all.
 */
#include "engine/ui/Toggle.h"

#include <algorithm>

namespace engine {
namespace {

// Every toggle that was ever active, for the groups.
std::vector<Toggle*> toggles;

} // namespace

void Toggle::created() {
    toggles.push_back(this);
    show();
}

void Toggle::destroyed() {
    std::erase(toggles, this);
}

void Toggle::setOn(bool value) {
    if (on == value) return;
    setOnSilently(value);
    if (on && group) {
        // A copy, since listeners may create or destroy toggles during the loop.
        const auto all = toggles;
        for (Toggle* other : all)
            if (other != this && other->isAlive() && other->group == group) other->setOn(false);
    }
    changed(on);
}

void Toggle::setOnSilently(bool value) {
    on = value;
    show();
}

void Toggle::show() {
    for (const Ref<Object>& each : whileOn)
        if (each) each->setActive(on);
}

void Toggle::pointerClick(const PointerEvent&) {
    if (!isUsable()) return;
    // Clicking it off would leave the group with none on.
    if (on && group) return;
    setOn(!on);
}

void Toggle::submit() {
    pointerClick({});
}

} // namespace engine
