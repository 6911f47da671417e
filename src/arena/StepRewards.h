// The steps of a reward track, as the rows of lists show them.
#pragma once

#include "data/Arena.h"

#include <array>

namespace engine {
class Object;
}

// The ids of its rewards; empty where there are fewer.
std::array<std::string, 5> rewardsOf(const CTStepRewardChild& step);

// Fills "ItemList/ItemIcon1" to "ItemList/ItemIcon5" of a row, each with its count on "Text".
void showRewards(const engine::Object& row, const CTStepRewardChild& step);

// The places that earn the step: "1位", "2位～3位", "11位～".
std::string rankRange(const CTStepRewardChild& step);

// Whether they have no last place, as in "11位～".
bool isOpenBelow(const CTStepRewardChild& step);

// Whether the player has got its rewards, in any category.
bool isReceived(const CTStepRewardChild& step);
// The same in one category, where the track counts each by itself.
bool isReceived(const CTStepRewardChild& step, int category);
