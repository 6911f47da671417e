/*
 * Checks how many points an item gives back against a maximum of 75: value1 is a fixed amount, and
 * when it is zero value2 counts as a percentage of the maximum.
 */
#include "data/Item.h"
#include "shop/CStaminaRecover.h"

#include <gtest/gtest.h>

TEST(StaminaRecover, AnItemRestoresPointsOrAShareOfTheMaximum) {
    const auto points = [](ITEM_EFFECT_TYPE type, const char* value1, const char* value2) {
        return CStaminaRecover::pointsOf({.type = type, .value1 = value1, .value2 = value2}, 75);
    };
    EXPECT_EQ(points(ITEM_EFFECT_TYPE::RECORVER, "30", "50"), 30);
    // 50 percent of 75 is 37.5, and the fraction is dropped.
    EXPECT_EQ(points(ITEM_EFFECT_TYPE::RECORVER, "0", "50"), 37);
    EXPECT_EQ(points(ITEM_EFFECT_TYPE::RECORVER, "0", "0"), std::nullopt);
    EXPECT_EQ(
        points(ITEM_EFFECT_TYPE::ARENA_RECOVER, "0", "50"), std::nullopt); // shares are for stamina alone
}
