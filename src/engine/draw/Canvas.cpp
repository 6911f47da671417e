#include "engine/draw/Canvas.h"

#include "engine/World.h"
#include "engine/draw/Screen.h"

#include <algorithm>

namespace engine {

Canvas::Canvas() : Component(Role::Canvas), order(World::treeChanges) {}
CanvasGroup::CanvasGroup() : Component(Role::CanvasGroup), alpha(World::treeChanges, 1) {}
Clip::Clip() : Component(Role::Clip) {}

float Canvas::scaleFor(Vec2 screen) {
    return std::min(screen.x / design.x, screen.y / design.y);
}

void Canvas::fit() {
    const Vec2 screen = Screen::size();
    if (screen == screen_) return;
    screen_ = screen;
    scale_ = scaleFor(screen);
    const bool isWithinAnother = object().parent() && object().parent()->getAbove<Canvas>();
    if (!isWithinAnother) object().setSize(screen * (1 / scale_));
}

Vec2 Canvas::fromScreen(Vec2 screen) const {
    return (screen - screen_ * 0.5f) * (1 / scale_);
}

Vec2 Canvas::toScreen(Vec2 point) const {
    return point * scale_ + screen_ * 0.5f;
}

} // namespace engine
