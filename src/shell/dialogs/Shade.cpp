#include "shell/dialogs/Shade.h"

#include "engine/Time.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Image.h"

#include <algorithm>
#include <utility>

namespace {

std::vector<Shade*> shades; // those that are shown, the newest last

// One may come or go after the late hooks. Until the next ones, the screen would be too bright or too dark.
void adjustAll() {
    for (Shade* each : shades) each->lateFrame();
}

} // namespace

void Shade::created() {
    darkness_ = (*object().get<engine::Image>()->color).a;
}

void Shade::shown() {
    shades.push_back(this);
    adjustAll();
}

void Shade::hidden() {
    std::erase(shades, this);
    for (Shade* last : shades)
        if (last->lingers) last->takePlaceOf(object());
    adjustAll();
}

float Shade::opacity() const {
    const auto* group = object().getAbove<engine::CanvasGroup>();
    return group ? group->alpha : 1.0f;
}

// It lies where that lay: what covered the one covers the other.
void Shade::takePlaceOf(const engine::Object& gone) {
    const engine::Object* window = &gone;
    while (window && window->parent() != object().parent()) window = window->parent();
    object().setSiblingIndex(window ? window->siblingIndex() : 0);
}

// Holds while newer ones grow darker, so that it lasts until they are as dark.
void Shade::linger(float newer) {
    constexpr float fading = 2.4f; // a second, as quickly as the small loading view
    if (newer <= std::exchange(newer_, newer)) darkness_ -= fading * engine::Time::frameStep();
    darkness_ = std::max(darkness_, newer);
}

// Its colour goes, not its object, which keeps touches from what lies below.
void Shade::lateFrame() {
    float light = 1, darkest = 0; // of the newer ones: what they let through, and the darkest by itself
    for (auto newer = shades.rbegin(); *newer != this; ++newer) {
        const float darkness = (*newer)->darkness_ * (*newer)->opacity();
        light *= 1 - darkness;
        darkest = std::max(darkest, darkness);
    }
    if (lingers) linger(darkest);
    auto& color = object().get<engine::Image>()->color;
    color = color.get().withAlpha(1 - (1 - darkness_) / std::max(light, 1 - darkness_));
}
