// What lies over the field during a battle: the mystery button, and the arrows at the edges.
#pragma once

#include "toolkit/action/Action.h"

class CBattleOverlayScroll;

class CBattleOverlayMain : public Vel::Action {
public:
    CBattleOverlayScroll* getScroll() const;
    void setMysteryButton(engine::Callback<void()> pressed);
    void enableMysteryButton(bool active);

    engine::Ref<engine::Object> mystery;
    REFLECT(CBattleOverlayMain, mystery)
};
