// A panel that slides into the screen and out of it.
#pragma once

#include "engine/Callback.h"
#include "toolkit/action/Action.h"

class CCommonAction : public Vel::Action {
public:
    enum ACTION_DIRECTION { RIGHT, LEFT, TOP, BOTTOM };

    // Where the next slide begins; unset (all 0): outside of the screen on the given side.
    void SetFrom(engine::Vec3 position) { from = position; }
    // Where it rests.
    void SetDestination(engine::Vec3 position) { destination = position; }

    void Show(ACTION_DIRECTION direction, engine::Callback<void()> callback = {});
    // Goes inactive outside of the screen, then calls back.
    void Hide(ACTION_DIRECTION direction, engine::Callback<void()> callback = {});

    engine::Vec3 from, destination;
    REFLECT(CCommonAction, from, destination)

private:
    engine::Vec3 outside(ACTION_DIRECTION direction) const;
};
