// Arrows at the edges of the map, which light up when it is pushed against them.
#pragma once

#include "toolkit/action/Action.h"

#include <array>

class CBattleOverlayScroll : public Vel::Action {
public:
    static constexpr float TIME_DEFAULT = 0.032f; // lost in each tick
    enum DIR { TOP, BOTTOM, LEFT, RIGHT, NUM };

    void addPower(DIR dir, float amount);

    std::array<engine::Ref<engine::Object>, NUM> Image; // by DIR
    void frame() override;
    REFLECT(CBattleOverlayScroll, Image)

private:
    std::array<float, NUM> power{};
};
