#include "battle/field/coords.h"

#include <gtest/gtest.h>

TEST(CoordsTest, LeadFromATouchToATile) {
    const engine::Vec2 scroll{-1.25f, 0};
    EXPECT_EQ(tileUnder(screen2MapPos({100, 244}, scroll)), (TilePos{1, 0}));
    EXPECT_EQ(tileUnder(screen2MapPos({10, 100}, scroll)).y, -1);
    EXPECT_EQ(getMapPos2TilePos({-3, 99}, 6, 8), (TilePos{0, 7}));
}

TEST(CoordsTest, TellWhatTheWindowShows) {
    const engine::Vec2 scroll{-2.5f, -3.75f};
    EXPECT_EQ(visibility({2, 3}, scroll), 1);
    EXPECT_EQ(visibility({8, 3}, scroll), -1);
    EXPECT_EQ(visibility({9, 3}, scroll), 0);
}
