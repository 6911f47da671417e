#include "shell/dialogs/Shade.h"

#include "engine/draw/Canvas.h"
#include "engine/draw/Image.h"

#include <algorithm>

namespace {

std::vector<Shade*> shades; // those that are shown, the newest last

} // namespace

void Shade::created() {
    darkness_ = (*object().get<engine::Image>()->color).a;
}

void Shade::shown() {
    shades.push_back(this);
}

void Shade::hidden() {
    std::erase(shades, this);
}

float Shade::opacity() const {
    const auto* group = object().getAbove<engine::CanvasGroup>();
    return group ? group->alpha : 1.0f;
}

// Its colour goes, not its object, which keeps touches from what lies below.
void Shade::lateFrame() {
    float light = 1; // that the newer ones let through
    for (auto newer = shades.rbegin(); *newer != this; ++newer)
        light *= 1 - (*newer)->darkness_ * (*newer)->opacity();
    auto& color = object().get<engine::Image>()->color;
    color = color.get().withAlpha(1 - (1 - darkness_) / std::max(light, 1 - darkness_));
}
