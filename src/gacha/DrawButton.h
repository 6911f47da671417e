// A button that draws: it says how often, what that costs now, and whether a scratch comes with it. A tap
// asks the player.
#pragma once

#include "data/Gacha.h"
#include "engine/Component.h"

class DrawButton : public engine::Component {
public:
    // It hides for a draw that the gacha doesn't have.
    void setDraw(const std::string& gachaId, GACHA_TYPE type);
    void Draw();

    REFLECT(DrawButton, Draw)

private:
    std::string key_;
};
