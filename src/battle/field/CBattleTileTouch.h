// Takes the touches that hit the ground and no unit: taps on tiles, and drags that scroll the map.
#pragma once

#include "toolkit/touch/LSPREventer.h"

class CBattleTileTouch : public LSPREventer {
public:
    bool inertia = true; // the map slides on after the finger has left

    void onSPRDown(engine::Vec2 position) override;
    void onSPRUp(engine::Vec2 position) override;
    void onSPRMove(engine::Vec2 position, engine::Vec2 move) override;
    void onSPRTap(engine::Vec2 position) override;
    void frame() override;

    REFLECT(CBattleTileTouch, inertia)

private:
    bool m_bTouching = false;
    engine::Vec2 m_NowPointerPosition;
    engine::Vec2 m_OldMove; // the speed at which it slides on, in design pixels a frame
};
