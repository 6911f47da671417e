// A component that draws itself at its object's place. Below a Canvas it is an interface graphic, drawn in
// the order of the tree; elsewhere cameras draw it, the far ones first.
#pragma once

#include "engine/Component.h"
#include "engine/draw/Watched.h"

#include <optional>

namespace engine {

class Brush;

class Drawable : public Component {
protected:
    uint32_t changes_ = 0;

public:
    // Tints what it draws.
    Watched<Color> color{changes_, Color{}};

    // In the world: higher ones are in front whatever their depth.
    Watched<int> order;

    // Interface graphics: whether a pointer stops here. It does so also where nothing is seen.
    bool takesPointer = false;

    // It has no sharp edges, like mist: nobody sees that it moves in steps, and it is drawn anew less often.
    bool isSoft = false;

    // A plain ground behind other things: it is seen at once, while they wait for their pictures.
    bool isBackdrop = false;

    // Whether a point of its object's space lies on it.
    virtual bool contains(Vec2 point) const;

    // Puts its shape on the brush, in its object's space. Called only after a change.
    virtual void paint(Brush& brush) = 0;

    // What it paints lies within this, so that a clip can leave it out. None: it may be anywhere.
    virtual std::optional<Rect> bounds() const { return std::nullopt; }

    // Has it painted anew; for changes that no watched field tells of.
    void repaint() { ++changes_; }
    uint32_t changes() const { return changes_; }

    REFLECT(Drawable, color, order, takesPointer, isSoft, isBackdrop)

protected:
    Drawable();
};

} // namespace engine
