/*
 * Turns a step of a reward track into what a list row needs: its reward icons, its range of
 * places, and whether it has been received. The reward data comes from CData, the player's records
 * from CSave.
 */
#include "arena/StepRewards.h"

#include "data/Battle.h"
#include "data/CData.h"
#include "net/CResource.h"
#include "state/CSave.h"
#include "toolkit/Parts.h"

#include <algorithm>

namespace {

constexpr int OPEN_BELOW = 100'000'000; // a last place from here on means that there is none

} // namespace

std::array<std::string, 5> rewardsOf(const CTStepRewardChild& step) {
    return {step.reward1, step.reward2, step.reward3, step.reward4, step.reward5};
}

void showRewards(const engine::Object& row, const CTStepRewardChild& step) {
    int slot = 0;
    for (const std::string& id : rewardsOf(step)) {
        // An id without reward data still sets the picture, from a null reward, and leaves the
        // count's text untouched. The slot number goes up either way, so later rewards keep their
        // places.
        const CTReward* const reward = CData::I()->getRewardData(id);
        const std::string icon = "ItemList/ItemIcon" + std::to_string(++slot);
        parts::setPicture(row, icon, CResource::I()->getRewardSprite(reward));
        if (reward) parts::write(row, icon + "/Text", std::to_string(reward->num));
    }
}

std::string rankRange(const CTStepRewardChild& step) {
    const std::string first = std::to_string(step.min) + "位";
    // Tested first, so a step of one place never gets the "～".
    if (step.max == step.min) return first;
    return first + "～" + (isOpenBelow(step) ? "" : std::to_string(step.max) + "位");
}

bool isOpenBelow(const CTStepRewardChild& step) {
    return step.max >= OPEN_BELOW;
}

bool isReceived(const CTStepRewardChild& step) {
    return std::ranges::any_of(CSave::I()->getStepReward(step.id),
        [&](const auto& record) { return record->isReceived && record->stepRewardIndex == step.idx; });
}

bool isReceived(const CTStepRewardChild& step, int category) {
    const auto& records = CSave::I()->getStepReward(step.id);
    // If no record carries a category, the track doesn't count by category and the plain test
    // decides. That also covers an empty list, which ends as not received. A single record with a
    // category other than 0 makes the match on category strict.
    if (std::ranges::all_of(records, [](const auto& record) { return record->category == 0; }))
        return isReceived(step);
    return std::ranges::any_of(records, [&](const auto& record) {
        return record->isReceived && record->stepRewardIndex == step.idx && record->category == category;
    });
}
