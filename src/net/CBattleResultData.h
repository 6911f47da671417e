// What the server's reply says about a quest battle that was won, as the result screen shows it.
#pragma once

#include "toolkit/DataStore.h"

#include <vector>

struct CBattleResultData {
    int AddPlayerExp = 0;
    std::vector<Vel::DataRef> rewards;
    int count = 0; // rewards that went to the present box
    bool isLevelUp = false;
    int rank = 0;
    int stamina = 0;
    Vel::Value::List eventStepReward;
};
