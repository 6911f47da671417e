/*
 * Works out how the fixed design fits the screen. The smaller of the two ratios sets the scale,
 * and views and the visible size follow from it; fit() passes that size on to the canvas's object.
 */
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

// All canvases inside of another one share its middle.
View Canvas::view() const {
    const Object* outermost = &object();
    for (const Object* above = outermost->parent(); above; above = above->parent())
        if (above->get<Canvas>()) outermost = above;
    const Vec2 screen = Screen::size();
    return {outermost->worldPosition().xy(), scaleFor(screen), screen};
}

View Canvas::designView() {
    return {design * 0.5f, scaleFor(Screen::size()), Screen::size()};
}

// A screen of 750 x 1624 has scale 1, as the width decides, and shows 290 design pixels more in
// height.
Vec2 Canvas::visibleSize() {
    return Screen::size() * (1 / scaleFor(Screen::size()));
}

void Canvas::fit() {
    const Vec2 screen = Screen::size();
    if (screen == screen_) return;
    screen_ = screen;
    const bool isWithinAnother = object().parent() && object().parent()->getAbove<Canvas>();
    // A canvas inside another keeps the size it was given.
    if (!isWithinAnother) object().setSize(visibleSize());
}

} // namespace engine
