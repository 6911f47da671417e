/*
 * Checks the random helpers with a prepared source, and rounding and polygons besides. Setting a
 * source returns the former one, which each test must put back because it is shared.
 */
#include "toolkit/Random.h"

#include "toolkit/Maths.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <vector>

using namespace Vel;

TEST(Random, DrawsFromBothEnds) {
    // A draw runs from 0 to 1, both included, and is stretched over the range before rounding: 0.1
    // gives 1 + 0.3, hence 1.
    const auto before = C::setRandomSource(
        [draws = std::vector{0.0f, 0.1f, 0.5f, 1.0f}, i = 0]() mutable { return draws[i++ % 4]; });
    std::vector<int> drawn;
    for (int i = 0; i < 4; ++i) drawn.push_back(C::mt_rand(1, 4));
    EXPECT_EQ(drawn, (std::vector{1, 1, 2, 4})); // 2.5 goes to the even 2
    // A range the wrong way round yields its first bound.
    EXPECT_EQ(C::mt_rand(5, 2), 5);
    EXPECT_EQ(C::mt_randF(2, 1), 2);
    C::setRandomSource(before);
    EXPECT_TRUE(C::prob(100));

    std::vector<int> list{1, 2, 3, 4, 5};
    C::ShuffleList(list);
    std::sort(list.begin(), list.end());
    EXPECT_EQ(list, (std::vector{1, 2, 3, 4, 5}));
}

TEST(Random, DrawsEachOfAListAlike) {
    // A hundred even steps from 0 to 1 must give each of four places 25. The last draw is exactly
    // 1 and must still fall within the list.
    const auto before = C::setRandomSource([i = 0]() mutable { return float(i++) / 99; });
    std::vector<int> list(4);
    for (int i = 0; i < 100; ++i) ++C::drawOne(list);
    C::setRandomSource(before);
    EXPECT_EQ(list, (std::vector{25, 25, 25, 25}));
}

TEST(Random, DrawsByWeight) {
    // -1 means that there is nothing to draw, either no weights or only zeros.
    EXPECT_EQ(C::weightedRand({}), -1);
    EXPECT_EQ(C::weightedRand(std::vector{0, 0}), -1);
    EXPECT_EQ(C::weightedRand(std::vector{0, 5}), 1);
}

TEST(Maths, RoundsHalvesToEven) {
    EXPECT_EQ(C::round(0.5f), 0);
    EXPECT_EQ(C::round(1.5f), 2);
    EXPECT_EQ(C::round(-2.5f), -2);
    EXPECT_EQ(C::floor(-0.5f), -1);
    const std::vector<engine::Vec2> square{{0, 0}, {2, 0}, {2, 2}, {0, 2}};
    EXPECT_TRUE(C::collisionPolygon({1, 1}, square));
    EXPECT_FALSE(C::collisionPolygon({3, 1}, square));
    // A corner of the square does not count as inside.
    EXPECT_FALSE(C::collisionPolygon({0, 0}, square));
}
