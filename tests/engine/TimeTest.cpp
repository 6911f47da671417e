#include "engine/Time.h"

#include <gtest/gtest.h>

#include <vector>

namespace {

// How many of so many frames are ticks. They come late by the milliseconds given, in turn.
int ticksAmong(int frames, int rate, const std::vector<float>& late) {
    engine::Time::advance(1); // what came before does not count
    int ticks = 0;
    for (size_t i = 0; i < size_t(frames); ++i) {
        engine::Time::advance(1 / float(rate) + (late[(i + 1) % late.size()] - late[i % late.size()]) / 1000);
        ticks += engine::Time::isTick();
    }
    return ticks;
}

TEST(TimeTest, SixtyTicksComeInASecondOnAnyDisplay) {
    for (const int rate : {60, 61, 65, 72, 75, 85, 90, 100, 110, 120})
        EXPECT_NEAR(ticksAmong(10 * rate, rate, {0}), 600, 1) << rate;
    for (const int rate : {75, 100, 120})
        EXPECT_NEAR(ticksAmong(10 * rate, rate, {0, 2, 1, 0, 1}), 600, 1) << rate << ", uneven";
}

TEST(TimeTest, UpToSixtyFramesASecondAreAllTicksHoweverUneven) {
    for (const int rate : {30, 59, 60})
        for (const std::vector<float>& late : {std::vector<float>{0}, {0, 1}, {0, 7}, {0, 6, 4, 2}})
            EXPECT_EQ(ticksAmong(600, rate, late), 600) << rate << ", " << testing::PrintToString(late);
}

} // namespace
