/*
 * Checks when a step of a reward track counts as received, using records put directly into a bare
 * CSave.
 */
#include "arena/StepRewards.h"
#include "engine/World.h"
#include "state/CSave.h"

#include <gtest/gtest.h>

namespace {

struct StepRewardsTest : testing::Test {
    StepRewardsTest() { engine::Object::create("lasting").add<CSave>(); }
    // Takes the CSave away with its records, so that the next test starts with none.
    ~StepRewardsTest() override { engine::World::clear(); }

    static void receive(int step, int category) {
        auto record = std::make_shared<CPlayerStepReward>();
        record->stepRewardId = "track";
        record->stepRewardIndex = step;
        record->category = category;
        record->isReceived = true;
        CSave::I()->m_save.stepRewards.list.push_back(record);
        CSave::I()->m_save.stepRewards.Update();
    }
    static bool isMarked(int step, int category) {
        return isReceived(CTStepRewardChild{"track", step}, category);
    }
};

TEST_F(StepRewardsTest, AStepIsMarkedInTheCategoryInWhichItWasReached) {
    receive(0, 0);
    EXPECT_TRUE(isMarked(0, 2)); // the track has no categories
    EXPECT_FALSE(isMarked(1, 2));
    receive(1, 2);
    EXPECT_TRUE(isMarked(1, 2));
    EXPECT_FALSE(isMarked(1, 3));
    // The same question was true above. The record in category 2 has since shown that the track
    // has categories, so the one of category 0 no longer counts for 2.
    EXPECT_FALSE(isMarked(0, 2));
}

} // namespace
