// A runner on an object of the world that hears of touches on the object's collider. LInnerTouchManager tells
// it.
#pragma once

#include "toolkit/action/Action.h"

class LSPREventer : public Vel::Action {
public:
    // Without it only presses are told.
    bool interact = true;

    // In design pixels from the lower left; a move is in screen pixels, see LInnerTouchManager::drag.
    virtual void onSPRDown(engine::Vec2 /*position*/) {}
    virtual void onSPRUp(engine::Vec2 /*position*/) {} // also when the finger leaves the object
    virtual void onSPRMove(engine::Vec2 /*position*/, engine::Vec2 /*move*/) {}
    virtual void onSPRTap(engine::Vec2 /*position*/) {}
    virtual void onSPRDoubleTap(engine::Vec2 /*position*/) {} // instead of the second tap

    REFLECT(LSPREventer, interact)
};
