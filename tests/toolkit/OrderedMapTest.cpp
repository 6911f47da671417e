/*
 * Checks that the map keeps the order of insertion and still finds its keys after many removals.
 */
#include "toolkit/OrderedMap.h"

#include <gtest/gtest.h>

TEST(OrderedMap, KeepsItsOrderAndFindsAllAfterRemovals) {
    Vel::OrderedMap<int, int> map;
    // 7 and 1000 share no factor, so the keys are all different and well out of order.
    for (int i = 0; i < 1000; ++i) ASSERT_TRUE(map.add(i * 7 % 1000, i));
    EXPECT_FALSE(map.add(3, 0));
    for (int i = 0; i < 1000; i += 2) ASSERT_TRUE(map.remove(i * 7 % 1000));
    EXPECT_FALSE(map.remove(0));
    map.set(0, -1);
    ASSERT_EQ(map.size(), 501u);
    // The odd values remain in order; key 0 was removed and set again, so its -1 comes last.
    int expected = 1;
    for (const auto& [key, value] : map) {
        EXPECT_EQ(value, expected > 999 ? -1 : expected);
        EXPECT_EQ(map.find(key), &value);
        expected += 2;
    }
}

TEST(OrderedMap, FindsWhatIsAddedAfterItBecameSmall) {
    Vel::OrderedMap<int, int> map;
    for (int i = 0; i < 9; ++i) map.add(i, i);
    map.remove(0);
    map.remove(1);
    map.set(20, 20);
    EXPECT_TRUE(map.contains(20));
    EXPECT_FALSE(map.add(20, 0));
}
