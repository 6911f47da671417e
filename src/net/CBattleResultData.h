// What the server answers to a won quest battle, as the result screen shows it.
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
