/*
 * Checks the easing curves by their progress at chosen points, and the lookup of a curve by its
 * name. Progress may leave the range from 0 to 1 on the way, as the back and elastic curves do,
 * but the ends are fixed.
 */
#include "toolkit/Ease.h"

#include <gtest/gtest.h>

using Vel::Ease;

namespace {
float at(Ease ease, float x) {
    // A duration of 2 instead of 1 shows that the time is divided by it.
    return Vel::ActionEase::EaseFunc(ease, x * 2, 2);
}
} // namespace

TEST(Ease, EveryCurveGoesFromNothingToAll) {
    for (int ease = 0; ease <= 20; ++ease) {
        EXPECT_NEAR(at(Ease(ease), 0), 0, 1e-6) << ease;
        EXPECT_NEAR(at(Ease(ease), 1), 1, 1e-6) << ease;
    }
}

// Worked out by hand from the curves' definitions.
TEST(Ease, CurvesHaveTheirOwnShape) {
    // QUAD_OUT at 0.25 is 1 - 0.75 * 0.75 = 0.4375. BACK_IN overshoots by 1.7: 2.7 * 0.125 - 1.7 *
    // 0.25 = -0.0875. BACK_INOUT fits 2.5 instead, half of 3.5 * 0.125 - 2.5 * 0.25. The number 25
    // belongs to no tested curve and runs straight.
    const struct {
        Ease ease;
        float x, progress;
    } cases[] = {
        {Ease::SIN_IN, 0.5f, 0.2928932f},
        {Ease::SIN_OUT, 0.5f, 0.7071068f},
        {Ease::SIN_INOUT, 0.25f, 0.1464466f},
        {Ease::QUAD_OUT, 0.25f, 0.4375f},
        {Ease::QUAD_INOUT, 0.75f, 0.875f},
        {Ease::CUBE_OUT, 0.5f, 0.875f},
        {Ease::CUBE_INOUT, 0.75f, 0.9375f},
        {Ease::QUART_OUT, 0.5f, 0.9375f},
        {Ease::QUART_INOUT, 0.5f, 0.5f},
        {Ease::ELASTIC_IN, 0.75f, -0.1767767f},
        {Ease::ELASTIC_OUT, 0.25f, 1.1767767f},
        {Ease::BACK_IN, 0.5f, -0.0875f},
        {Ease::BACK_OUT, 0.5f, 1.0875f},
        {Ease::BACK_INOUT, 0.25f, -0.09375f},
        {Ease::BACK_INOUT, 0.75f, 1.09375f},
        {Ease::BOUNCE_OUT, 0.5f, 0.765625f},
        {Ease::BOUNCE_INOUT, 0.75f, 0.8828125f},
        {Ease(25), 0.3f, 0.3f},
    };
    for (const auto& [ease, x, progress] : cases) EXPECT_NEAR(at(ease, x), progress, 1e-6) << int(ease);
}

TEST(Ease, IsFoundByItsExactName) {
    EXPECT_EQ(Vel::C::EaseByName("easeInOutBounce"), Ease::BOUNCE_INOUT);
    EXPECT_EQ(Vel::C::EaseByName("easeOutBack"), Ease::BACK_OUT);
    // Case matters, and an unknown name gives LINEAR instead of an error.
    for (const char* name : {"EaseInOutBounce", "easeInOutElastic", ""})
        EXPECT_EQ(Vel::C::EaseByName(name), Ease::LINEAR);
}
