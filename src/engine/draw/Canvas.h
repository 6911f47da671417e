// The root of interface objects. Everything below it is laid out in design pixels and fitted into the screen:
// the whole design stays visible, and the canvas reaches to the screen's edges.
#pragma once

#include "engine/draw/View.h"
#include "engine/draw/Watched.h"

namespace engine {

class Canvas : public Component {
public:
    static constexpr Vec2 design{750, 1334};

    Canvas();

    // Canvases and cameras are drawn in one sequence, lower numbers first; at the same number cameras come
    // before canvases, and the tree decides the rest. The pointer meets them the other way round.
    Watched<int> order;

    // Screen pixels for each design pixel, on a screen of that size.
    static float scaleFor(Vec2 screen);

    // How it shows its objects on the screen.
    View view() const;
    // How the screen shows the design, seen from its lower left corner.
    static View designView();
    // What the screen shows, in design pixels: the design, and more of it on longer or wider screens.
    static Vec2 visibleSize();
    // How much of that is not the design: half of it on each side.
    static Vec2 spare() { return visibleSize() - design; }
    // How far to the left or right of its place even what is as wide as the screen is out of sight.
    static float slideWay() { return visibleSize().x + 150; }

    // Fits it to the screen's size, if that changed.
    void fit();
    void created() override { fit(); }

    REFLECT(Canvas, order)

private:
    Vec2 screen_;
};

// Fades everything on its object and below together; groups inside of groups multiply.
class CanvasGroup : public Component {
public:
    CanvasGroup();
    Watched<float> alpha;
    REFLECT(CanvasGroup, alpha)
};

// Shows what lies below its object only inside of the object's rectangle: the viewport of a scroll view. The
// pointer keeps to it too. The object's own graphics are not clipped. Clips inside of clips show what is in
// all.
class Clip : public Component {
public:
    Clip();
    // How far from its upper and its lower edge, in units of its object, things begin to fade out. A scroll
    // view sets them where its content goes on.
    float fadesAbove = 0, fadesBelow = 0;
    REFLECT(Clip)
};

} // namespace engine
