// The picture of a reward, as large as the place where it stands asks for.
#pragma once

#include "data/Battle.h"
#include "engine/draw/Sprite.h"

enum class RewardPlace {
    ROW,    // of a battle list, which shows no Od
    DETAIL, // of a battle
    HEADER  // of a quest, in miniature
};

// None for what has no picture, and without a reward.
engine::SpritePtr rewardIcon(const CTReward* reward, RewardPlace place);
