#pragma once

#include "toolkit/action/Action.h"

// A label that rises, fades and goes. Nothing shows it yet.
class CBattleLevelupEffect : public Vel::Action {
public:
    void start() override;
    REFLECT(CBattleLevelupEffect)
};
