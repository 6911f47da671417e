// The layer that carries the map with all that stands on it, and scrolls. It never rests outside of its
// limits.
#pragma once

#include "battle/rules/TilePos.h"
#include "toolkit/action/Action.h"

class CBattleOverlayScroll;

class CBattleMapMoving : public Vel::Action {
public:
    void setMapSize(int w, int h);                // in tiles
    void setScroll(CBattleOverlayScroll* arrows); // which show how it is pushed against its edges

    engine::Vec2 getPosition() const { return object().position().xy(); }

    // In units. Ignored while it scrolls by itself.
    void DragMoveBy(engine::Vec2 move);
    // Brings the tile to the middle of the window. Ignored while it scrolls by itself.
    void AnimationMoveTo(TilePos center, bool animate);
    // A node that does so, and lasts as long.
    Vel::NodeRef makeAnimationMoveTo(TilePos center);

    void frame() override;
    REFLECT(CBattleMapMoving)

private:
    void PositionClamp(engine::Vec2 push);

    bool m_bAnimating = false;
    // On a phone x lies within [right, left]; y lies within [top, bottom].
    float left = 0, top = 0, bottom = 0, right = 0;
    engine::Ref<CBattleOverlayScroll> m_Scroll;
};
