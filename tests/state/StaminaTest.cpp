/*
 * Checks the values that change with time or use: stamina worked out from the moment it will be
 * full, money and od that are spent, and the notifications planned while the app rests. The
 * server's numbers come in through receive(), and the clock stands at 12:00:00 throughout, so each
 * expected value follows from the distance to that moment. Pausing the world plans the
 * notifications, resuming it withdraws them.
 */
#include "StateTest.h"

#include "engine/device/Device.h"
#include "state/CLocalSave.h"

using StaminaTest = StateTest;

// A point takes 180 seconds, and one that has begun still counts as absent. Full in 400 seconds
// means 400 / 180 = 2.2, so three are absent: 97, with 400 - 360 = 40 seconds to the next. At
// exactly 360 seconds it is 98. The result never falls below the value received, as with the 50,
// and a value above the maximum is not cut. An unreadable date leaves the value alone.
TEST_F(StaminaTest, RecoversAPointWheneverItsTimeHasPassed) {
    const struct {
        int value, maximum;
        const char* fullAt;
        int recovered, untilNext;
    } cases[]{
        {97, 100, "2018/05/01 12:06:40", 97, 40},
        {97, 100, "2018/05/01 12:06:00", 98, 0},
        {97, 100, "2018/05/01 11:59:50", 100, -10},
        {120, 100, "2018/05/01 11:00:00", 120, 0},
        {50, 100, "2018/05/02 12:02:30", 50, 150}, // the device's clock is a day behind
        {97, 100, "", 97, 0},
        {97, 100, "May 1st", 97, 0},
    };
    for (const auto& each : cases) {
        receive({{"stamina", each.value}, {"maxStamina", each.maximum}, {"staminaRecoverTime", each.fullAt}});
        EXPECT_EQ(save().getStamina(), each.recovered) << each.fullAt;
        EXPECT_EQ(save().getStaminaRecoverTime().count(), each.untilNext) << each.fullAt;
    }
}

// The same reckoning with a longer step: two and a half hours before the end, three of five points
// are absent, which leaves 2. A passed time fills up to 5, but 6 stays 6.
TEST_F(StaminaTest, ArenaStaminaIsFullOnceItsTimeHasPassed) {
    const struct {
        int value;
        const char* fullAt;
        int recovered;
    } cases[]{
        {1, "2018/05/01 14:30:00", 2},
        {2, "2018/05/01 11:00:00", 5},
        {6, "2018/05/01 11:00:00", 6},
        {6, "2018/05/01 12:00:10", 6},
        {3, "2018/05/02 12:00:00", 3}, // the device's clock is a day behind
        {2, "never", 2},
    };
    for (const auto& each : cases) {
        receive(
            {{"arenaStamina", each.value}, {"maxArenaStamina", 5}, {"arenaStaminaRecoverTime", each.fullAt}});
        EXPECT_EQ(save().getArenaStamina(), each.recovered) << each.fullAt;
    }
}

// Spending more than there is takes what is left and returns that amount: 300 asked of 200 gives
// 200, and the balance stops at 0.
TEST_F(StaminaTest, SpendsWhatIsThere) {
    receive({{"money", 200}, {"od", 80}});
    EXPECT_EQ(save().useMoney(300), 200);
    EXPECT_EQ(save().getMoney(), 0);
    EXPECT_EQ(save().useOd(50), 50);
    EXPECT_EQ(save().getOd(), 30);
}

TEST_F(StaminaTest, TellsWhenItIsFullWhileTheAppRests) {
    using engine::Device::notifications;
    receive({{"stamina", 50}, {"maxStamina", 100}, {"staminaRecoverTime", "2018/05/01 12:50:00"},
        {"arenaStamina", 1}, {"maxArenaStamina", 5},
        {"arenaStaminaRecoverTime", "2018/05/01 11:00:00"}}); // passed: nothing to tell
    // Pausing twice in a row must not plan the same notification twice.
    for (int pauses = 0; pauses < 2; ++pauses) engine::World::pause(true);
    ASSERT_EQ(notifications().size(), 1u);
    EXPECT_EQ(notifications()[0].text, "APが全回復しました");
    EXPECT_EQ(notifications()[0].due, Vel::C::DateString2UnixTime("2018/05/01 12:50:00"));
    engine::World::pause(false);
    EXPECT_TRUE(notifications().empty());

    save().m_localSave->SetPushStaminaRecovery(false);
    // Stamina is still due at 12:50, but its switch is off, so only the arena's new time is
    // announced.
    receive({{"arenaStaminaRecoverTime", "2018/05/01 16:00:00"}});
    engine::World::pause(true);
    ASSERT_EQ(notifications().size(), 1u);
    EXPECT_EQ(notifications()[0].text, "闘技場挑戦権が全回復しました");
    save().m_localSave->SetPushArenaStaminaRecovery(false);
    // No resume lies between the two pauses, so the pause itself has to withdraw what was planned
    // before the switch went off.
    engine::World::pause(true);
    EXPECT_TRUE(notifications().empty());

    save().m_localSave->SetPushEventStart(true);
    EXPECT_EQ(engine::Device::topics(), std::vector<std::string>{"/topics/qmt"});
    save().m_localSave->SetPushEventStart(false);
    EXPECT_TRUE(engine::Device::topics().empty());
}
