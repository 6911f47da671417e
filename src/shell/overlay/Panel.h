// A panel that a screen places in the overlay. It is declared beside its component, and its name is the
// operation that makes it, a new object with each call:
//
//     inline constexpr Panel GetQuestMenu{"quest/menu"};
//
//     engine::Object* menu = GetQuestMenu();
//
// It goes when the inner screen is left.
#pragma once

#include "engine/Math.h"

namespace engine {
class Object;
}

struct Panel {
    enum Layer { MAIN, FULL_SCREEN, MODAL };
    enum Activity { INACTIVE, ACTIVE };

    const char* kind; // below resources/templates
    Layer layer = MAIN;
    Activity activity = INACTIVE;
    engine::Vec3 position{}; // in the layer, in design pixels

    // None without an overlay or without the template.
    engine::Object* operator()() const;
};
