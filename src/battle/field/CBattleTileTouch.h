// Takes the touches that hit the ground and no unit: taps on tiles, and drags that scroll the map.
#pragma once

#include "toolkit/touch/LSPREventer.h"

class CBattleTileTouch : public LSPREventer {
public:
    bool inertia = true; // the map slides on after the finger has left

    void onSPRDown(engine::Vec2 position) override;
    void onSPRTap(engine::Vec2 position) override;
    void onSPRDoubleTap(engine::Vec2 position) override { onSPRTap(position); } // just two quick taps
    void frame() override;

    REFLECT(CBattleTileTouch, inertia)

private:
    void followFinger();
    void slideOn();

    // A finger that began on the ground. It carries the map until it is lifted, also when it comes over a
    // unit because the map has reached its edge.
    bool m_bTouching = false;
    engine::Vec2 m_NowPointerPosition;
    engine::Vec2 m_OldMove; // the speed at which the map slides on, in design pixels a tick
    engine::Vec2 way_;      // of the finger since the last tick
    float span_ = 0;        // how many ticks that took: on some displays now less than one, now more
};
