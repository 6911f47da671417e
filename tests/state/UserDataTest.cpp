/*
 * Checks how a reply of the server becomes the player's state. receive() passes named values to
 * ApplySaveData() and drives frames until its callback comes, while the getters of CSave show what
 * was taken. Plain values and lists are handled apart: a bad value or list costs only its own
 * part, and what a reply leaves out stays as it was. Some records also touch state kept on the
 * device, such as the login bonus check and the completed missions.
 */
#include "StateTest.h"

using UserDataTest = StateTest;

// The frame counts tell how the work is spread: a reply with only profile values takes 2, and each
// of the two lists further down adds one, which makes 4.
TEST_F(UserDataTest, TakesTheProfileAtOnceAndThenAListAFrame) {
    EXPECT_EQ(receive({{"money", 500}, {"id", 12345}}), 2);
    EXPECT_EQ(save().getMoney(), 500);
    EXPECT_EQ(save().GetDisplayId(), "12345");

    receive({{"ItemList", R"({"list": [{"itemId": "ore", "num": 3}]})"}});
    const auto ore = save().GetItem("ore");
    EXPECT_EQ(receive({{"EventList", R"({"list": [{"eventId": "e", "point": 7}]})"},
                  {"PlayerMission", R"({"list": [{"missionId": "m", "progress": 2}]})"}}),
        4);
    // Compares pointers: the old record itself must survive, not an equal copy.
    EXPECT_EQ(save().GetItem("ore"), ore) << "what a reply does not carry stays";
    EXPECT_EQ(save().GetPlayerEventData("e")->point, 7);
    EXPECT_EQ(save().GetPlayerMission("m")->progress, 2);

    restart();
    EXPECT_EQ(save().GetDisplayId(), "12345") << "known before the first reply";
}

TEST_F(UserDataTest, SaysWhatItHasNoPlaceFor) {
    receive({{"money", 500}, {"luck", 7}, {"ItemList", R"({"list": []})"}});
    // Compares the whole log, so the known names beside "luck" must not cause a line of their own.
    EXPECT_EQ(log, "userData: \"luck\" has no row in PROFILE or RECORDS\n");
}

TEST_F(UserDataTest, CallsBackWithoutData) {
    bool done = false;
    // No frame is driven here: without data the callback has to come before run() returns.
    save().run(save().ApplySaveData(nullptr, {engine::nobody, [&] { done = true; }}));
    EXPECT_TRUE(done);
}

TEST_F(UserDataTest, AnUnreadableProfileValueEndsTheProfileOnly) {
    receive({{"startDate", "2018/04/01"}});
    // The profile is read in an order of its own, not that of the reply: lastQuestId comes before
    // the unreadable lastDifficulty and is taken, money comes after it and stays 0. The list is
    // read all the same.
    receive({{"money", 3}, {"lastQuestId", "050_010_010"}, {"lastDifficulty", "abc"},
        {"ItemList", R"({"list": [{"itemId": "ore", "num": 3}]})"}});
    EXPECT_EQ(save().GetLastQuestId(), "050_010_010");
    EXPECT_EQ(save().getMoney(), 0);
    EXPECT_EQ(save().GetHasItemNum("ore"), 3);
    EXPECT_TRUE(save().GetStartDate());
    // A date that is absent from the reply stays, whereas one that is there but unreadable clears
    // the old one.
    receive({{"startDate", "x"}});
    EXPECT_FALSE(save().GetStartDate());
}

TEST_F(UserDataTest, ABadListNeitherStopsTheReplyNorLosesTheOldOne) {
    // Two step rewards with the same id are both kept, as that list is grouped by id. The loop
    // checks that the group neither shrinks nor doubles.
    receive({{"ItemList", R"({"list": [{"itemId": "ore", "num": 3}]})"},
        {"step_reward", R"({"step_rewards": [{"stepRewardId": "s"}, {"stepRewardId": "s"}]})"}});
    // Goes from values that are no text at all, through JSON of the wrong shape, to a list that
    // breaks off in the middle of a record. Each must leave the old lists standing.
    for (const Vel::Value& bad : std::initializer_list<Vel::Value>{
             nullptr, 7, "", "[]", "{}", R"({"list": 3})", R"({"list": [{"itemId": "ore", "num")"}) {
        receive({{"CardList", bad}, {"Deck", bad}, {"ItemList", bad}, {"step_reward", bad}, {"money", 5}});
        EXPECT_EQ(save().GetHasItemNum("ore"), 3) << bad.text();
        EXPECT_EQ(save().getStepReward("s").size(), 2u) << bad.text();
    }
    receive({{"ItemList", R"({"list": [{"itemId": "ore", "num": 1}, {"itemId": "ore", "num": 2}]})"}});
    EXPECT_EQ(save().GetHasItemNum("ore"), 1) << "of a repeated id the first one counts";
}

TEST_F(UserDataTest, GroupsRecordsByTheirIds) {
    // Three rows give two entries, because gachas are keyed by id and then by type: of the two
    // rows with type 2 the first counts, so 4 and not 9. Quest missions keep every step under
    // quest and difficulty, and arena details are found by arenaId, not by id.
    receive({{"PlayerGachaList", R"({"list": [{"gachaId": "g", "type": 2, "numberOfPurchases": 4},
                                              {"gachaId": "g", "type": 2, "numberOfPurchases": 9},
                                              {"gachaId": "g", "type": 1, "numberOfPurchases": 5}]})"},
        {"PlayerQuestMission", R"({"list": [{"questId": "q", "difficulty": 1, "step": 1},
                                                 {"questId": "q", "difficulty": 1, "step": 2}]})"},
        {"arena_detail", R"({"arena_detail": [{"id": "1", "arenaId": "a", "step": 4}]})"}});
    EXPECT_EQ(save().getPlayerGacha("g").size(), 2u);
    EXPECT_EQ(save().getPlayerGacha("g").at(2)->numberOfPurchases, 4);
    EXPECT_TRUE(save().getPlayerGacha("x").empty());
    EXPECT_EQ(save().GetQuestMissionProgresById("q", 1).size(), 2u);
    EXPECT_TRUE(save().GetQuestMissionProgresById("q", 2).empty());
    EXPECT_EQ(save().getArenaDetail("a")->step, 4);
    EXPECT_FALSE(save().getArenaDetail("1"));
}

TEST_F(UserDataTest, LoginBonusesMoveTheHourlyCheck) {
    setNow("2018/05/01 15:30:00");
    EXPECT_TRUE(save().IsCheckLoginBonus());
    // An empty list does not count as a check; only one with bonuses moves the time on. After that
    // the next check is due at the full hour, here 16:00.
    receive({{"PlayerLoginBonus", R"({"list": []})"}});
    EXPECT_TRUE(save().IsCheckLoginBonus());
    receive({{"PlayerLoginBonus", R"({"list": [{"id": "9"}, {"id": "10"}]})"}});
    EXPECT_FALSE(save().IsCheckLoginBonus());
    EXPECT_EQ(save().GetPlayerLoginBonusList()[0]->id, "10");
    setNow("2018/05/01 15:59:59");
    EXPECT_FALSE(save().IsCheckLoginBonus());
    // A clock that now stands before the last check makes a new one due. Otherwise a device whose
    // clock was once ahead would have to wait until that time came round again.
    setNow("2018/05/01 14:00:00");
    EXPECT_TRUE(save().IsCheckLoginBonus()) << "the clock was ahead";
    setNow("2018/05/01 16:00:00");
    EXPECT_TRUE(save().IsCheckLoginBonus());
    save().WatchedLoginBonusEffect();
    EXPECT_TRUE(save().GetPlayerLoginBonusList().empty());
}

TEST_F(UserDataTest, MissionsThatBeginAnewAreAnnouncedAgain) {
    save().addCompleteMissionIdsLocal({"m1", "m3", "m1", "2"});
    // The reset names its missions as text or as a number, and the 2 has to match the stored "2".
    // The repeated "m1" must be gone altogether.
    receive({{"ResetPlayerMission", R"(["m1", 2])"}});
    EXPECT_EQ(save().getCompletedMissionIds(), std::vector<std::string>{"m3"});

    save().addCompleteMissionIdsLocal({"m4"});
    // A mission that the server lists without isCleared loses its local mark, which covers a reset
    // that never reached this device. The cleared m4 keeps its mark.
    receive(
        {{"PlayerMission", R"({"list": [{"missionId": "m3"}, {"missionId": "m4", "isCleared": true}]})"}});
    EXPECT_EQ(save().getCompletedMissionIds(), std::vector<std::string>{"m4"}) << "the reset was not heard";
}
