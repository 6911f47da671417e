// What the battles brought that the player skipped with speed tickets, in a dialog: one block a run.
#pragma once

#include "toolkit/DataStore.h"

#include <vector>

using RunRewards = std::vector<Vel::DataRef>;

// The reply of the skip, and what it says of the rewards and the experience of each run.
void showSkipResult(
    const Vel::DataStore& reply, const std::vector<RunRewards>& rewards, const std::vector<int>& exp);
