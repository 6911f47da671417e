// The rewards of the arenas: what points and places in the ranking bring.
#pragma once

#include "engine/Object.h"
#include "shell/overlay/Panel.h"

inline constexpr Panel GetArenaReward{"arena/reward", Panel::MAIN, Panel::ACTIVE};

class CArenaRewardController : public engine::Component {
public:
    bool buttonRankingFlag = false; // begins with those of the ranking

    REFLECT(CArenaRewardController)
};

// The screen that begins with the rewards of the ranking; none without its template.
inline engine::Object* openRankingReward() {
    engine::Object* const screen = GetArenaReward();
    if (screen) screen->get<CArenaRewardController>()->buttonRankingFlag = true;
    return screen;
}
