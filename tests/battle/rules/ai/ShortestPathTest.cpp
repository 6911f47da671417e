/*
 * Checks the search for the cheapest way over the map and the lookup of a place along a way. Tests
 * change the ground of single tiles and then search again on the same small map. A way lists the
 * tiles after the start up to the goal and is empty if there is none.
 */
#include "battle/rules/ai/Thinkers.h"

namespace {

struct ShortestPathTest : Thinkers {
    ShortestPath search;

    SPath way(TilePos from, TilePos to) {
        // Reads the map anew, so that grounds changed since the last search count.
        search.init(battle);
        return search.bake(from, walk, {{&user, to}}).at(&user);
    }
};

TEST_F(ShortestPathTest, GoesAroundWhatCostsMoreThanTheWayAround) {
    EXPECT_EQ(way({0, 0}, {2, 0}), (SPath{{{1, 0}, {2, 0}}}));
    grounds[1][0].type = TILE_TYPE::FOREST; // 3, and 2 more steps lead around it
    // Straight on costs 3 + 1 and the way around 4 times 1, so the tie goes to the shorter way.
    EXPECT_EQ(way({0, 0}, {2, 0}), (SPath{{{1, 0}, {2, 0}}}));
    grounds[1][0].type = TILE_TYPE::WALL;
    EXPECT_EQ(way({0, 0}, {2, 0}), (SPath{{{0, 1}, {1, 1}, {2, 1}, {2, 0}}}));
}

TEST_F(ShortestPathTest, FindsNoWayIntoWhatIsWalledOffNorFromOutsideOfTheMap) {
    for (const TilePos wall : {TilePos{3, 4}, {4, 3}}) grounds[wall.x][wall.y].type = TILE_TYPE::CLIFF;
    EXPECT_TRUE(way({0, 0}, {4, 4}).empty()); // at the cost of 9 that kinds without one have
    EXPECT_TRUE(way({0, 0}, {0, 0}).empty());
    EXPECT_TRUE(way(OFF_MAP, {0, 0}).empty());
}

TEST(SPathTest, KnowsHowFarAUnitBesideItHasCome) {
    const SPath path{{{1, 0}, {2, 0}, {2, 1}, {1, 1}}};
    // A tile on the way gives its own index, though its neighbours at 0 and 2 are beside it too.
    EXPECT_EQ(path.PathPosition({2, 0}), 1);
    EXPECT_EQ(path.PathPosition({0, 0}), 0);
    EXPECT_EQ(path.PathPosition({3, 0}), 1);
    EXPECT_EQ(path.PathPosition({0, 1}), 3);
    EXPECT_EQ(path.PathPosition({3, 2}), -1); // across a corner
    EXPECT_EQ(SPath().PathPosition({0, 0}), -1);
}

} // namespace
