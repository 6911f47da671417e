// Banners that turn: by buttons, or when a finger throws them aside. No scene of the game uses it yet.
#pragma once

#include "toolkit/action/Action.h"
#include "toolkit/touch/TickWay.h"

class CBanner : public Vel::Action {
public:
    void SelectLeft() { turn(-1); }
    void SelectRight() { turn(1); }

    engine::Ref<engine::Object> Parent;                 // moves with them
    std::vector<engine::Ref<engine::Object>> m_Banners; // one of them is shown

    void start() override;
    void onDrag(engine::Vec2 position, engine::Vec2 move) override;

    REFLECT(CBanner, Parent, m_Banners, SelectLeft, SelectRight)

private:
    engine::Rect makeRect() const;
    void turn(int direction);

    int m_nNowIndex = 0;
    bool m_bAnimation = false;
    TickWay way_;
};
