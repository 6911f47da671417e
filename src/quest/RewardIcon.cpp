/*
 * Chooses the sprite for a reward by its type and the place where it is shown.
 */
#include "quest/RewardIcon.h"

#include "net/CResource.h"

engine::SpritePtr rewardIcon(const CTReward* reward, RewardPlace place) {
    if (!reward || (place == RewardPlace::ROW && reward->type == ITEM_TYPE::OD)) return nullptr;
    // In a row only plain items are small; other types keep the normal size there.
    const bool isSmall =
        place == RewardPlace::HEADER || (place == RewardPlace::ROW && reward->type == ITEM_TYPE::ITEM);
    return CResource::I()->getItemIcon(
        reward->param, reward->type, isSmall ? CResource::min : CResource::normal);
}
