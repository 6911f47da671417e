/*
 * Plays the server's game against the sample world, mostly as stories of requests and replies. The
 * fixture creates a player, and ask() sends each request through a new Game on the same folder, so
 * one request can build on another only by what was stored. Where a story needs a special moment,
 * luck or state, tests stop the clock, replace a function of the world or edit the stored file
 * between requests. Others skip requests and disk and work on a Player and a Call directly. Two
 * tests of battle maps need no player.
 */
#include "Game.h"
#include "BattleMap.h"
#include "Clock.h"
#include "Friends.h"
#include "Rewards.h"
#include "support/SmallDisk.h"
#include <algorithm>
#include <fstream>
#include <gtest/gtest.h>
#include <unistd.h>

// The disk of these tests: how often somebody waited for it, and whether it can keep anything.
static int settled = 0;
static bool isBroken = false;
// Defined in the test program, this takes the place of the C library's fsync, so server code that
// calls it lands here. It counts failed calls too, and nothing is really flushed to the disk.
extern "C" int fsync(int) {
    settled++;
    return isBroken ? -1 : 0;
}

// A player of the sample world, whose data lies in a folder of its own.
class GameTest : public testing::Test {
protected:
    // The process id keeps test programs that run side by side out of each other's folders.
    // TearDown removes the folder, so within one program each test starts with no players.
    std::filesystem::path folder = testing::TempDir() + "/server" + std::to_string(getpid());
    // The path is relative, so the tests have to run in the directory that holds the sample world.
    // A test may change this world, for example its chance or beginning, and the following
    // requests of the same test see that.
    World world{"world"};
    // The reply to makeUserData, of which userId and uuId are used. Tests replace it to go on as
    // another player or another device.
    Json identity;
    int requests = 0;

    void TearDown() override {
        std::filesystem::remove_all(folder);
        // The clock is shared by the whole program, so a moment stopped by one test must not reach
        // the next one.
        stopClock(0);
    }
    void SetUp() override {
        stopClock(std::time(nullptr)); // or stamina might come back during a test, and a day end
        world.assetVersions = [] { return Json::array(); };
        // Comes last, because creating the player already uses the clock and the world set up
        // above.
        identity = Game(world, folder).run("Initial/makeUserData", "", {});
    }
    // At a moment as now() and dates tell it, in Japan.
    static void stopAt(int64_t moment) { stopClock(moment - 9 * 3600); }

    // Each request meets a server that has just started.
    Json ask(const std::string& path, Json fields = {}) {
        // These four fields overwrite whatever the caller passed under the same names. A test that
        // needs a foreign identity or no requestId has to call Game::run itself.
        fields["userId"] = identity["userId"];
        fields["uuId"] = identity["uuId"];
        fields["dataVersion"] = world.dataVersion;
        // A new number for each call, so even two equal requests count as different ones. Where a
        // test repeats a request as a lost reply, the server has to recognise it by something
        // else, such as the battle's id or the known changes.
        fields["requestId"] = std::to_string(++requests);
        return Game(world, folder).run(path, identity["uuId"].text(), fields);
    }
    // This is more than a look at the data: it is the request with which the app starts. It can
    // take back battles the client does not know of, open new difficulties and make the next start
    // of a battle cost again, so adding a call in the middle of a test can change its outcome.
    Json everything() { return ask("Initial/GetFirstAllData")["userData"]; }

    static Json fields(Json::Object members) { return Json::object(std::move(members)); }
    Json start(const char* battleId, int difficulty = 1, Json support = {}) {
        // No deck is sent along and -1 selects none, so the battle uses what the server has
        // stored. The support stays null unless a test brings a guest.
        return ask("Battle/StartBattle",
            fields({{"mapId", battleId}, {"decks", Json::object()}, {"activeIndex", -1},
                {"activeArenaIndex", -1}, {"difficulty", difficulty}, {"support", support}}));
    }
    Json end(const Json& started, int difficulty = 1, const char* stars = "[true,true,true]",
        const char* log = R"(["{\"users\":[{\"cardId\":\"1\",\"addExp\":30}]}"])") {
        // Only the battleId of the reply to the start is used. The log is text twice over: a list
        // written as JSON whose entries are again JSON in strings, hence the escaped quotes in the
        // default, which gives card 1 30 experience.
        return ask("Battle/EndBattle", fields({{"log", log}, {"battleId", started["battleId"]},
                                           {"difficulty", difficulty}, {"stars", stars}}));
    }
    static Json supportDeck(std::initializer_list<const char*> elements) {
        // Each element gets the same card 1 and equipment 19, so the calls differ in their
        // elements alone. Once stored, equipment 19 is lent out and can't be sold, which
        // RefusedRequestsChangeNothing relies on.
        Json asked = Json::parse(R"({"decks": {}, "activeIndex": -1, "activeArenaIndex": -1})");
        for (auto element : elements)
            asked["supportDeck"].add(fields({{"element", element}, {"cardId", "1"}, {"equipId", "19"}}));
        return asked;
    }
    // What the server has stored of the player.
    template <class Change>
    void changeSaved(Change&& change) {
        // An edit of the file is enough, because the next ask() builds a new Game that reads it.
        // The stream below is a temporary and is closed at the end of its statement, before
        // another request can come.
        const auto file = folder / "players" / (identity["userId"].text() + ".json");
        Json saved = Json::read(file);
        change(saved);
        std::ofstream(file) << saved.write();
    }
    // The player has cleared all missions, on a day that is long over.
    void clearMissionsBeforeToday() {
        changeSaved([](Json& saved) {
            // With this date in the account, the next request is the first one of a new day.
            saved["account"]["day"] = "2018/01/07";
            for (auto& mission : saved["records"]["PlayerMission"]["list"].items()) {
                mission["isCleared"] = true;
                // Mission 2005 alone counts as collected. The others are cleared but not
                // collected, which makes the difference when a new day pays out what was left.
                mission["isReceived"] = mission["missionId"].text() == "2005";
            }
        });
    }
    // Opens whatever the player has earned in this part of the map. The reply's "new" holds the
    // ids as JSON text, and a second call names only what has been added since.
    Json release() { return ask("Quest/CheckRelease", fields({{"midmapId", "100_010"}})); }
};

TEST_F(GameTest, DrawsCostGemsAndStayAfterARestart) {
    int64_t gems = everything()["fruby"].number();
    // Type 2 is the draw of ten, which costs 300 gems at once.
    Json draw = fields({{"gachaId", "1001"}, {"type", 2}});
    Json reply = ask("Shop/Lot", draw);
    Json got = Json::parse(reply["gotList"].text());
    EXPECT_EQ(got["gachaResult"].items().size(), 10u);
    EXPECT_EQ(everything()["fruby"].number(), gems - 300);

    // Draws until the server refuses. The loop ends because each success takes gems away, and the
    // check after it shows that the last draw did not go below zero.
    while (ask("Shop/Lot", draw)["success"].number() == 1) {
    }
    EXPECT_GE(everything()["fruby"].number(), 0);
}

TEST_F(GameTest, GivesWhatWasInBrokenCratesOfTheMap) {
    // Crates 1 and 3 are broken with 0 hp, while crate 2 still has 60. Two rewards of money500 are
    // expected, and since the battle gives one of them, the broken crates bring exactly one. No
    // star is won, so none of the rewards comes from a star.
    Json rewards = end(start("700_010_010_010"), 1, "[false,false,false]",
        R"(["{\"users\":[{\"cardId\":\"1\"}],\"mapObjects\":[{\"cardId\":\"ocrate1\",\"hp\":0},)"
        R"({\"cardId\":\"ocrate2\",\"hp\":60},{\"cardId\":\"ocrate3\",\"hp\":0}]}"])")["rewards"];
    EXPECT_EQ(std::ranges::count_if(
                  rewards.items(), [](const Json& reward) { return reward["id"].text() == "money500"; }),
        2); // the battle itself always gives one
}

TEST_F(GameTest, AFullDiskKeepsTheOldSave) {
    std::string before = everything().write();
    {
        // The small disk ends with this block, so that the request after it runs under normal
        // conditions again.
        SmallDisk disk(1000);
        EXPECT_THROW(ask("Player/Profile", fields({{"name", "リュカ"}})), std::exception);
    }
    // Comparing inside EXPECT_TRUE keeps a failure from printing two whole saves, as EXPECT_EQ
    // would.
    EXPECT_TRUE(everything().write() == before);
}

TEST_F(GameTest, WaitsForTheDiskWhereSomethingChanged) {
    const std::string before = everything().write();
    const Json renamed = fields({{"name", "リュカ"}});
    // Reset after the first reading, so that creating the player and loading do not count.
    settled = 0;
    isBroken = true;
    EXPECT_THROW(ask("Player/Profile", renamed), std::exception);
    isBroken = false;
    EXPECT_TRUE(everything().write() == before);
    // One wait, from the rename that failed. Reading everything just before this line changed
    // nothing and therefore added none; the rename that works makes it two.
    EXPECT_EQ(settled, 1);
    ask("Player/Profile", renamed);
    EXPECT_EQ(settled, 2);
    EXPECT_EQ(everything()["name"].text(), "リュカ");
}

TEST_F(GameTest, RefusedRequestsChangeNothing) {
    // Lends equipment 19 before the state is noted, so that the attempt to sell it below is
    // refused for being lent.
    ask("Deck/ChangeDeckAtOnce", supportDeck({"6"}));
    std::string before = everything().write();
    // Each case names a request, its fields and the code of its refusal. They run one after
    // another on the same player, which works only as long as no refusal leaves a trace; the
    // comparison at the end checks that for all of them together.
    struct {
        const char* path;
        Json asked;
        int code;
    } cases[] = {
        {"Deck/Reinforce", fields({{"cardId", "1"}, {"addExp", 1000000}}), -3},
        {"Deck/Reinforce", fields({{"cardId", "nobody's"}, {"addExp", 1}}), -1},
        {"Deck/Reinforce", fields({{"cardId", "1"}, {"addExp", -500}}), -1},
        {"Deck/SellEquip", fields({{"sellList", Json::array({"18", "11"})}}),
            -1},                                                             // 11 is worn, so 18 stays too
        {"Deck/SellEquip", fields({{"sellList", Json::array({"19"})}}), -1}, // it is lent
        {"Shop/ExchangeShopItem", fields({{"id", "1010"}, {"seq", 1}, {"num", 11}}), -4},
        {"Shop/ExchangeShopItem", fields({{"id", "1010"}, {"seq", 1}, {"num", -1}}), -3},
        {"Battle/SkipBattle", fields({{"mapId", "100_010_010_010"}, {"difficulty", 1}, {"useTicketNum", 1}}),
            -1},
        {"Battle/EndBattle", fields({{"log", "[]"}, {"battleId", "7"}, {"difficulty", 1}, {"stars", "[]"}}),
            -1},
        {"Deck/Evolution", fields({{"cardId", "1"}}), -1}, // below its highest level
        {"Deck/ChangeSkillAtOnce", fields({{"cardId", "1"}, {"skillIds", fields({{"1", "607100"}})}}), -1},
        {"Deck/ChangeSkillAtOnce", fields({{"cardId", "1"}, {"skillIds", fields({{"5", "607100"}})}}), -1},
        {"Player/Profile", fields({{"name", "十三文字もある長すぎる名前"}}), -2},
        {"Communication/FriendRequest", fields({{"friendId", "900-900-001"}}), -103},
        {"Deck/ChangeDeckAtOnce", supportDeck({"7"}), -1}, // no element
        {"Deck/ChangeDeckAtOnce", supportDeck({"6", "6"}), -1},
        // Neither has a story that could clear it.
        {"Quest/CompleteScenario",
            fields({{"questId", "100_010_010"}, {"battleId", "100_010_010_010"}, {"scenarioId", ""}}), -1},
        {"Quest/CompleteQuestScenario", fields({{"questId", "100_010_010"}, {"scenarioId", "100010"}}), -1},
    };
    for (auto& [path, asked, code] : cases) {
        Json reply = ask(path, asked);
        EXPECT_EQ(reply["success"].number(), code) << path;
        // The player sees how things stand, and keeps edits that are not sent yet.
        EXPECT_TRUE(reply["userData"].has("money") && !reply["userData"].has("Deck")) << path;
    }
    EXPECT_TRUE(everything().write() == before);
}

// Each limit is tried with the last thing that it allows, and with one more.
TEST_F(GameTest, LimitsEndExactlyWhereTheySay) {
    Player player = Player::create(world, 1, "");
    // Runs one operation directly on the player, without a Game and without the disk, and turns a
    // Refusal into false. The path has to be one from the given list, as the operation found is
    // run at once. What a successful call changes stays in the player, and the later steps build
    // on it.
    const auto isDone = [&](const std::vector<Operation>& operations, std::string_view path,
                            Json::Object members) {
        const Json asked = fields(std::move(members));
        Call call{world, player, asked, {}, {}, {}};
        try {
            std::ranges::find(operations, path, &Operation::path)->run(call);
            return true;
        } catch (const Refusal&) {
            return false;
        }
    };
    // Gems, items and od are given in plenty, so that a refusal further down means a limit and not
    // an empty purse.
    player.profile["fruby"] = 1000;
    player.give(world, Kind::item, "0000000010", 1000);
    player.card("1")["tid"] = "0000000020"; // at the last rarity, with 10 of 99 luck
    // 10 of its own and 88 more make 98. The first LuckLevelUp reaches 99 and is allowed, the
    // second would go beyond it.
    player.card("1")["additionalLuck"] = 88;
    // One below the highest number of frames, so one extension fits and the next does not.
    player.profile["extraEquipFrame"] = world.parameter("MAX_EXTRA_EQUIP_FRAME") - 1;
    player.profile["maxFriendNum"] = 6; // of whom five are here
    // Of a group of skills one is worn.
    for (auto skill : {"601100", "601200"})
        player.record("CardSkillList", {{"cardId", "1"}, {"skillId", skill}});
    player.profile["od"] = 10'000;
    player.give(world, Kind::item, "200100", 100);
    Json experience = 0;
    // Counts up one by one to the smallest experience that gives level 7, so the card stands
    // exactly on the border and not somewhere inside the level.
    while (world.unitLevel(world.row("character", "0000000020"), experience.number()) < 7)
        experience = experience.number() + 1;
    player.card("1")["exp"] = experience;
    EXPECT_TRUE(isDone(skillOperations, "Deck/MasterSkill",
        {{"cardId", "1"}, {"skillId", "609100"}, {"equipSkillIds", Json::object()}}))
        << "from level 7 on";
    // The first round takes the last step that each limit allows, the second tries the same kind
    // of step once more. The order matters, since the second round is refused because of what the
    // first one has used up.
    for (const bool isLast : {true, false}) {
        const Json accepted = isLast ? 900003 : 800012;
        // Five friends of six are there: 900003 becomes the sixth, and for 800012 no place is
        // left.
        EXPECT_EQ(isDone(friendOperations, "Communication/ProcessRequest",
                      {{"friendId", accepted}, {"actionType", 2}}),
            isLast);
        const Json worn = isLast ? fields({{"4", "601100"}}) : fields({{"5", "601200"}});
        EXPECT_EQ(
            isDone(skillOperations, "Deck/ChangeSkillAtOnce", {{"cardId", "1"}, {"skillIds", worn}}), isLast);
        EXPECT_EQ(isDone(unitOperations, "Deck/LuckLevelUp", {{"cardId", "1"}}), isLast);
        EXPECT_EQ(isDone(equipmentOperations, "Player/ExtendEquipFrameNum", {}), isLast);
    }
    EXPECT_FALSE(isDone(unitOperations, "Deck/ReleaseUnit", {{"characterId", "0000000010"}})) << "he is here";
    // Twelve characters are the most a name may have. In UTF-8 these are 36 bytes, so the limit
    // has to count characters. RefusedRequestsChangeNothing has a name of thirteen, which gets -2.
    EXPECT_TRUE(isDone(accountOperations, "Player/Profile", {{"name", "十二文字ぴったりのなまえ"}}));

    while (player.equipmentSpace(world) > 12) player.give(world, Kind::equipment, "2001003", 1);
    player.addPresent(world, Kind::item, "400200", 1, "「はじめての灯の包み」のお届けです");
    // addPresent puts the new present at the end of the list, from where its id is taken.
    const std::string pack = player.list("PlayerPresentList").back()["presentId"].text();
    EXPECT_TRUE(isDone(
        missionOperations, "Player/RecievePresent", {{"ids", R"(["903", "904", ")" + pack + R"("])"}}));
    // There were twelve free places. Present 903 fills them with its twelve pieces, so 904 and the
    // pack have to stay, although the pack would need just one place. The request as a whole still
    // succeeds.
    EXPECT_EQ(player.equipmentSpace(world), 0) << "two are twelve pieces each, and a pack holds one";
    EXPECT_EQ(player.account["received"].items().size(), 1u);
    const auto description = [&](const std::string& id) {
        return (*player.find("PlayerPresentList", {{"presentId", id}}))["description"].text();
    };
    // Presents that did not fit stay in the list, with a description that tells the player that
    // there is no room for equipment.
    for (const std::string& id : {std::string("904"), pack})
        EXPECT_EQ(description(id), "装備がいっぱいで受け取れません");
    // Makes room for twelve pieces again. ResetPresent then gives 904 its own description back.
    player.list("EquipList").resize(player.list("EquipList").size() - 12);
    EXPECT_TRUE(isDone(missionOperations, "Player/ResetPresent", {}));
    EXPECT_EQ(description("904"), "オルガの蔵出し。売れば磨き砂に");

    constexpr int64_t begin = 1766016000, week = 7 * 86400; // in which a newcomer's shop is open
    constexpr int closed = -2, soldForMoney = -3;
    stopClock(begin);
    // The shop's week counts from the creation of the player, so a new one is made at the stopped
    // moment.
    identity = Game(world, folder).run("Initial/makeUserData", "", {});
    // Exactly one week later the shop is still open and refuses only because the item is sold for
    // money; a second later it is closed. The different codes show which of the two checks was
    // reached.
    for (const auto& [late, code] : {std::pair(0, soldForMoney), {1, closed}}) {
        stopClock(begin + week + late);
        EXPECT_EQ(ask("Shop/BuyStone", fields({{"id", "1100"}, {"seq", 1}}))["success"].number(), code);
    }
}

TEST_F(GameTest, WhatIsPaidForNeedsAnIdOfItsOwn) {
    // ask() would add a requestId, so this draw is put together by hand and goes to the server
    // directly.
    const Json draw = fields(
        {{"userId", identity["userId"]}, {"uuId", identity["uuId"]}, {"gachaId", "1001"}, {"type", 2}});
    EXPECT_EQ(Game(world, folder).run("Shop/Lot", identity["uuId"].text(), draw)["success"].number(), -998);
}

TEST_F(GameTest, AHigherRankFillsTheStaminaAndTakesNone) {
    Player player = Player::create(world, 1, "");
    // From 1 the stamina rises to the maximum. 500 is meant to lie above it and has to stay, so
    // the expected value is the larger one of the two.
    for (const int64_t before : {1, 500}) {
        player.profile["stamina"] = before;
        // Returns whether a new rank was reached. Without one, nothing would be filled and the
        // check below would prove nothing.
        ASSERT_TRUE(player.addExperience(world, 1000));
        EXPECT_EQ(
            player.profile["stamina"].number(), std::max(before, player.profile["maxStamina"].number()));
    }
}

TEST_F(GameTest, NobodyBecomesAFriendWhenTheListIsFull) {
    Player player = Player::create(world, 1, ""); // who has asked two
    // Friends answer only some time after they were asked. With a start years ago both answers are
    // due at once.
    player.profile["startDate"] = "2018/01/07 12:00:00";
    const auto friends = [&] {
        return std::ranges::count_if(
            player.list("PlayerFriendList"), [](const Json& each) { return each["status"] == Json(1); });
    };
    // One free place for two answers: exactly one of the two may become a friend.
    const int64_t most = friends() + 1;
    player.profile["maxFriendNum"] = most;
    Call call{world, player, {}, {}, {}, {}};
    hearAnswers(call);
    EXPECT_EQ(friends(), most);
}

TEST_F(GameTest, WhatWasSpentCountsForTheMonth) {
    // The first of December 2025, nine in the morning in Japan.
    constexpr int64_t december = 1764547200, day = 86400;
    stopClock(december);
    ask("Payment/checkReceiptAndroid",
        fields({{"receipt", R"({"productId": "yoiakari.gem.060", "orderId": "1"})"}}));
    // 30 days later it is the 31st of December and the purchase still counts. 31 days later it is
    // the first of January, and the sum starts at zero again.
    const auto spentOn = [&](int64_t days) {
        stopClock(december + days * day);
        return ask("Shop/CheckPurchaseLimit")["amount"].number();
    };
    EXPECT_GT(spentOn(30), 0);
    EXPECT_EQ(spentOn(31), 0);
}

TEST_F(GameTest, ADateOfBirthIsGivenOnce) {
    // The refused 29th must not be kept, or the 28th could not be given after it. Once a date is
    // stored, the same one is accepted again and another one is refused.
    const auto give = [&](int day) {
        return ask("Player/SetBirthDay", fields({{"year", 2001}, {"month", 2}, {"day", day}}))["success"]
            .number();
    };
    EXPECT_EQ(give(29), -3); // no leap year
    EXPECT_EQ(give(28), 1);
    EXPECT_EQ(give(28), 1); // the reply was lost
    EXPECT_EQ(give(27), -3);
}

TEST_F(GameTest, OnlyTheOwnerGetsIn) {
    std::string stranger(32, 'f');
    // First the stranger's id stands both in the request and beside it. Then the request itself
    // carries the right uuId but is still sent under the stranger's, and that is refused, too.
    Json asked = fields({{"userId", identity["userId"]}, {"uuId", stranger}});
    EXPECT_EQ(Game(world, folder).run("Initial/GetFirstAllData", stranger, asked)["success"].number(), -995);
    asked["uuId"] = identity["uuId"];
    EXPECT_EQ(Game(world, folder).run("Initial/GetFirstAllData", stranger, asked)["success"].number(), -995);
}

TEST_F(GameTest, ABattlePaysOnceAndOpensTheNextQuest) {
    EXPECT_EQ(release()["new"].text(), R"(["100_010_010"])");
    Json started = start("100_010_010_010");
    EXPECT_TRUE(started["Template"].has("active_map"));
    const Json won = end(started);
    EXPECT_EQ(won["isBattleCleared"].number(), 1);
    int64_t gems = everything()["fruby"].number();
    // It has a new requestId, so the server has to know by the battle's id that it was already
    // paid. It answers with the same rewards but adds nothing, as the gems below show.
    const Json again = end(started); // the reply was lost
    EXPECT_EQ(again["success"].number(), 1);
    EXPECT_EQ(again["rewards"], won["rewards"]);
    EXPECT_GT(again["rewards"].items().size(), 3u);
    // A battle that was won cannot be resumed.
    EXPECT_EQ(ask("Battle/RepairBattle", fields({{"arena", false}}))["success"].number(), -2);
    EXPECT_EQ(everything()["fruby"].number(), gems);

    end(start("100_010_010_020"));
    EXPECT_EQ(start("100_010_010_010", 2)["success"].number(), -3) << "hard comes after the whole quest";
    // Two battles are won, but the quest ends with a story at 100_010_010_030, so the next quest
    // is not open yet.
    EXPECT_EQ(release()["new"].text(), "[]");
    // The third step of the quest has no fight. Completing its story clears the quest, and that in
    // turn opens both the next quest and the hard difficulty.
    Json story =
        fields({{"questId", "100_010_010"}, {"battleId", "100_010_010_030"}, {"scenarioId", "100010"}});
    EXPECT_EQ(ask("Quest/CompleteScenario", story)["isQuestCleared"].number(), 1);
    EXPECT_EQ(release()["new"].text(), R"(["100_010_020"])");
    EXPECT_EQ(everything()["lastQuestId"], Json("100_010_020")) << "the map opens there after a restart";
    EXPECT_EQ(start("100_010_010_010", 2)["success"].number(), 1);
}

TEST_F(GameTest, WhatIsNotReachedStaysClosed) {
    EXPECT_EQ(start("100_010_010_010")["success"].number(), -3); // the map opens it
    release();
    EXPECT_EQ(start("100_010_010_010", 2)["success"].number(), -3); // hard comes after normal
    EXPECT_EQ(start("100_010_010_020")["success"].number(), -3);    // a battle after the one before
    EXPECT_EQ(start("100_010_020_010")["success"].number(), -3);    // a quest after its prerequisite
    EXPECT_EQ(start("300_010_010_010")["success"].number(), -3);    // an arena is no quest
    Json story =
        fields({{"questId", "100_010_010"}, {"battleId", "100_010_010_030"}, {"scenarioId", "100010"}});
    EXPECT_EQ(ask("Quest/CompleteScenario", story)["success"].number(), -1);
    // After all these refusals the battle that is open still starts.
    EXPECT_EQ(start("100_010_010_010")["success"].number(), 1);
}

TEST_F(GameTest, ADifficultyThatIsNewOpensWithTheNextStart) {
    release();
    changeSaved([](Json& saved) { // as when there was only one
        // Marks the quests as cleared without opening what follows from that.
        for (auto& quest : saved["records"]["PlayerQuestProgress"]["list"].items()) quest["clear"] = true;
    });
    EXPECT_EQ(start("100_010_010_010", 2)["success"].number(), -3);
    // The start of the app opens the next difficulty. It goes just one step further: 2 is open now
    // but not cleared, so 3 stays closed.
    everything();
    EXPECT_EQ(start("100_010_010_010", 2)["success"].number(), 1);
    EXPECT_EQ(start("100_010_010_010", 3)["success"].number(), -3);
}

TEST_F(GameTest, DailyQuestsHaveTheirDays) {
    constexpr int64_t sunday = 1765681200, day = 86400; // at noon in Japan
    for (int weekday = 0; weekday < 7; ++weekday) {
        stopClock(sunday + weekday * day);
        // The tables have one flag for each weekday, from day0 for Sunday to day6 for Saturday,
        // which is why the loop begins on a Sunday.
        const std::string today = "day" + std::to_string(weekday);
        for (auto& quest : world.table("quest"))
            if (quest["type"] == Json(2)) {
                // The first battle of the quest stands for the whole of it. It must start exactly
                // on the days whose flag is set, so both wrong openings and wrong refusals are
                // found.
                std::string battle = World::idOf(quest) + "_010";
                EXPECT_EQ(start(battle.c_str())["success"].number() == 1, quest[today].flag())
                    << battle << " on " << today;
            }
    }
}

TEST_F(GameTest, AGuidedBattleMovesTheFirstPlayOnAndLeavesNoProgress) {
    // At stage 2 of the tutorial just one guided battle is open. Its victory leads to stage 3, so
    // the same battle is refused afterwards.
    changeSaved([](Json& saved) { saved["profile"]["tutorial"] = 2; });
    EXPECT_EQ(start("050_010_010_020")["success"].number(), -3); // the other one
    EXPECT_EQ(end(start("050_010_010_010"))["userData"]["tutorial"].number(), 3);
    // An ordinary victory would leave an entry in this list.
    EXPECT_EQ(Json::parse(everything()["PlayerQuestProgress"].text())["list"].items().size(), 0u);
    EXPECT_EQ(start("050_010_010_010")["success"].number(), -3);
}

TEST_F(GameTest, TheGuidedDrawBringsACompanionAndLeavesTheFreeOne) {
    // Has to be set before the player is created, because it decides what the player begins with.
    world.beginning = [] { return "newcomer"; };
    identity = Game(world, folder).run("Initial/makeUserData", "", {});
    // At this stage the next single draw is the guided one.
    changeSaved([](Json& saved) { saved["profile"]["tutorial"] = 7; });
    const int64_t gems = everything()["fruby"].number();
    const auto draw = [&] {
        return Json::parse(ask("Shop/Lot", fields({{"gachaId", "1001"}, {"type", 1}}))["gotList"].text());
    };
    const Json guided = draw();
    EXPECT_EQ(guided["gachaResult"].items()[0]["type"].number(), 1) << guided.write();
    // Three draws in all: the guided one and the free one leave the gems alone, and the third has
    // to be paid for. If the guided draw used up the free one, the gems would already fall here.
    draw();
    EXPECT_EQ(everything()["fruby"].number(), gems);
    draw();
    EXPECT_LT(everything()["fruby"].number(), gems);
}

TEST_F(GameTest, EquipmentThatFindsNoSpaceGoesToThePresents) {
    Player player = Player::create(world, 1, "");
    // Fills the space up to a single free place.
    player.give(world, Kind::equipment, "1001003", player.equipmentSpace(world) - 1);
    size_t presents = player.list("PlayerPresentList").size();
    // The result is the number of rewards that went to the presents: 0 for the sword that takes
    // the last place, 1 for the one after it.
    EXPECT_EQ(player.giveReward(world, "sword3"), 0);
    EXPECT_EQ(player.giveReward(world, "sword3"), 1);
    EXPECT_EQ(player.equipmentSpace(world), 0);
    EXPECT_EQ(player.list("PlayerPresentList").size(), presents + 1);
}

TEST_F(GameTest, AVictoryNeedsItsOwnLog) {
    release();
    Json started = start("100_010_010_010");
    // Refused in turn: a difficulty other than the one started, a log without entries, and an
    // entry that names no units. None of them uses the battle up, so the proper result is still
    // accepted at the end.
    EXPECT_EQ(end(started, 2)["success"].number(), -1);
    EXPECT_EQ(end(started, 1, "[]", "[]")["success"].number(), -1);
    EXPECT_EQ(end(started, 1, "[]", R"(["{}"])")["success"].number(), -1);
    EXPECT_EQ(end(started)["success"].number(), 1);
}

TEST_F(GameTest, ARequestWhoseReplyWasLostIsPaidOnce) {
    release();
    Json before = start("100_010_010_010")["userData"];
    Json again = start("100_010_010_010");
    EXPECT_EQ(again["userData"]["stamina"], before["stamina"]); // the first reply may have told it to nobody
    int64_t gemsBefore = everything()["fruby"].number();        // the app starts anew
    // A battle costs 2 stamina. The repeated start above was free because the app had not started
    // anew in between; now it has, and the same request counts as a new battle.
    again = start("100_010_010_010");
    EXPECT_EQ(again["userData"]["stamina"].number(), before["stamina"].number() - 2);
    // The field "changes" tells which state the client knows. With 0 it knows of nothing, so it
    // cannot have heard of a healing that was already paid.
    Json heal = fields({{"mapId", "100_010_010_010"}, {"difficulty", 1}, {"changes", 0}});
    int64_t gems = ask("Battle/UseContinueHeal", heal)["userData"]["fruby"].number();
    EXPECT_EQ(gems, gemsBefore - 30);
    // Another one waits until the player knows of that one; healing again, knowingly, costs again.
    EXPECT_EQ(ask("Battle/UseContinueHeal", heal)["success"].number(), -50);
    // Now the client knows the newest state, including the first healing, so this one is wanted
    // and costs another 30 gems.
    heal["changes"] = everything()["changes"];
    EXPECT_EQ(ask("Battle/UseContinueHeal", heal)["userData"]["fruby"].number(), gems - 30);
    end(again);
    // A second payment would add the experience from the log again, and the cards in the reply
    // would differ from the stored ones.
    EXPECT_EQ(end(again)["userData"]["CardList"], everything()["CardList"]);
}

// The client tells which battle it knows. The reply to the start of any other one was lost.
struct UnheardStartTest : GameTest {
    // Costs 2 stamina and takes along a guest of the game, so a lost start touches three purses:
    // stamina, plays of the day and plays with a guest.
    Json quest = fields({{"mapId", "100_010_010_010"}, {"decks", Json::object()}, {"activeIndex", -1},
        {"activeArenaIndex", -1}, {"difficulty", 1},
        {"support", R"({"supporterId":"NPC","seq":0,"tid":"1431000110","isNpc":true})"}});
    // Is paid from the arena's stamina and leaves the other purses alone.
    Json fight = fields({{"ticket", 2}, {"type", 0}, {"arenaId", "100"}, {"rivalId", "900001"}, {"idx", 0}});

    void SetUp() override {
        GameTest::SetUp();
        release();
    }
    // Returns the battle's id.
    Json begin(Json asked, const Json& known) {
        // An empty id says that the client knows of no battle. The path follows from the fields:
        // only a quest has a mapId.
        asked["activeBattleId"] = known;
        return ask(asked.has("mapId") ? "Battle/StartBattle" : "Battle/StartArena", asked)["battleId"];
    }
    // The app starts anew. Stamina, rights for the arena, plays of the day, and those with a guest.
    std::vector<int64_t> pursesAfterRestart(const Json& known) {
        const Json data = ask("Initial/GetFirstAllData", fields({{"activeBattleId", known}}))["userData"];
        const Json plays = Json::parse(data["DailyPlayCount"].text());
        // On a day without plays the list is empty. The null value then stands in for its entry,
        // and both counts are 0.
        const Json played = plays["list"].items().empty() ? Json() : plays["list"].items().at(0);
        return {data["stamina"].number(), data["arenaStamina"].number(), played["count"].number(),
            played["npcUseCount"].number()};
    }
    // 1 means that the battle can be resumed, -1 that there is none, and -2 that it is already
    // over.
    int64_t repaired() { return ask("Battle/RepairBattle", fields({{"arena", false}}))["success"].number(); }
    using Purses = std::vector<int64_t>;
};

TEST_F(UnheardStartTest, CostsNothing) {
    const Purses full = pursesAfterRestart("");
    // Each kind of battle is lost alone first. After the restart all purses are as full as before.
    for (const Json& lost : {quest, fight}) {
        ASSERT_TRUE(begin(lost, "").isText());
        EXPECT_EQ(pursesAfterRestart(""), full);
        EXPECT_EQ(repaired(), -1) << "nobody was in it";
    }
    // Here three starts follow each other and only the last one is heard, so one quest is paid: 2
    // stamina, one play and one guest. The fight in between gives back its arena stamina.
    begin(quest, "");
    begin(fight, "");
    const Json heard = begin(quest, "");
    const Purses paidOnce = {full[0] - 2, full[1], 1, 1};
    EXPECT_EQ(pursesAfterRestart(heard), paidOnce);
    // The client still names the battle it heard of, which tells the server that this newer one
    // never reached it.
    begin(quest, heard);
    EXPECT_EQ(pursesAfterRestart(heard), paidOnce) << "the first one was played, the second was not";
}

TEST_F(UnheardStartTest, LeavesTheBattleBeforeItAsItWas) {
    const Json heard = begin(quest, "");
    // The lost fight must not push out the quest that the client is still in: after the restart
    // that quest can be resumed.
    begin(fight, heard);
    pursesAfterRestart(heard);
    EXPECT_EQ(repaired(), 1);
    end(fields({{"battleId", heard}}));
    // The same again after the quest was won. Taking back the fight restores the finished battle,
    // not an open one, so nothing can be won twice.
    begin(fight, heard);
    pursesAfterRestart(heard);
    EXPECT_EQ(repaired(), -2) << "it was won";
}

TEST_F(UnheardStartTest, CostsNothingMoreWhenTheResultOfAResumedBattleWasLost) {
    const Json heard = begin(quest, "");
    const Purses paid = pursesAfterRestart(heard);
    EXPECT_EQ(repaired(), 1);
    // The resumed battle has ended for the player, but the server did not learn of it. The new
    // start is lost as well, so only the first battle stays paid.
    begin(quest, heard);
    EXPECT_EQ(pursesAfterRestart(heard), paid);
}

TEST_F(UnheardStartTest, GivesBackNoPlayOfAnotherDay) {
    constexpr int64_t noon = 1766026800;
    stopClock(noon);
    begin(quest, "");
    // On the next day the counts have already begun at zero. Giving back yesterday's play there
    // would make them -1.
    stopClock(noon + 86400);
    const Purses purses = pursesAfterRestart("");
    stopClock(0);
    EXPECT_EQ(purses[2], 0);
    EXPECT_EQ(purses[3], 0);
}

TEST_F(GameTest, StaminaSpentAsSoonAsItCameBackIsTold) {
    constexpr int64_t begin = 1766016000;
    release();
    stopClock(begin);
    const Json left = start("100_010_010_010")["userData"]["stamina"];
    everything(); // the app starts anew, so the next battle costs again
    stopClock(begin + 3600);
    const Json again = start("100_010_010_010")["userData"];
    EXPECT_TRUE(again.has("stamina"));
    // What the hour brought back is spent again at once, so the number equals the one last told. A
    // reply that listed only differing numbers would leave it out, and the client, counting up by
    // itself, would show too much.
    EXPECT_EQ(again["stamina"], left);
}

TEST_F(GameTest, WhoMissedAReplyHearsOfEverythingWithTheNext) {
    everything();
    // A number for the state of the data. The client sends the last one it got, and the reply
    // brings what has changed since.
    const Json before = everything()["changes"];
    EXPECT_TRUE(ask("Initial/CheckTitleLoginBonus")["userData"].has("PlayerLoginBonus"));
    const auto askKnowing = [&](const char* path, const Json& changes) {
        return ask(path, fields({{"changes", changes}}))["userData"];
    };
    // The request has nothing to do with presents, yet it has to bring those of the missed reply,
    // because the client says that it knows only the state before them.
    const Json missed = askKnowing("Shop/GetShopList", before);
    EXPECT_TRUE(missed.has("PlayerPresentList"));
    EXPECT_NE(missed["PlayerLoginBonus"], everything()["PlayerLoginBonus"]);
    // With the number from that last reply the client is up to date, so the presents are not sent
    // again.
    EXPECT_FALSE(askKnowing("Shop/GetShopList", missed["changes"]).has("PlayerPresentList"));
}

TEST_F(GameTest, NothingThatWasMissedStaysHiddenBehindABattleOrAPurchase) {
    release();
    const Json before = everything()["changes"];
    ask("Initial/CheckTitleLoginBonus"); // its reply is lost
    // All three send the old number. Each reply therefore has to bring the presents, even though
    // the one before it in the loop already did.
    const std::pair<const char*, Json> next[] = {
        {"Battle/StartBattle",
            fields({{"mapId", "100_010_010_010"}, {"decks", Json::object()}, {"activeIndex", -1},
                {"activeArenaIndex", -1}, {"difficulty", 1}, {"changes", before}})},
        {"Battle/StartArena", fields({{"ticket", 1}, {"type", 0}, {"arenaId", "100"}, {"rivalId", "900001"},
                                  {"idx", 0}, {"changes", before}})},
        {"Payment/checkReceiptAndroid",
            fields(
                {{"receipt", R"({"productId": "yoiakari.gem.060", "orderId": "1"})"}, {"changes", before}})},
    };
    for (auto& [path, asked] : next) {
        const Json reply = ask(path, asked);
        EXPECT_EQ(reply["success"].number(), 1) << path;
        EXPECT_TRUE(reply["userData"].has("PlayerPresentList")) << path;
    }
}

TEST_F(GameTest, TheStarForNotGoingOnIsLostByGoingOn) {
    release();
    Json started = start("100_010_010_010");
    ask("Battle/UseContinueHeal", fields({{"mapId", "100_010_010_010"}, {"difficulty", 1}}));
    end(started);
    Json progress = Json::parse(everything()["PlayerQuestBattleProgress"].text())["list"].items().at(0);
    // The client claims all three stars. The server keeps the second but takes away the third,
    // since it knows of the healing itself.
    EXPECT_TRUE(progress["mission2"].flag());
    EXPECT_FALSE(progress["mission3"].flag());
}

TEST_F(GameTest, OnlyOfferedSupportersComeAlong) {
    release();
    const char* battle = "100_010_010_010";
    // The reply's supporterId is the accepted guest's seq, 2 for the friend's unit and 0 for the
    // one of the game, or -1 when the guest is refused. The battle starts either way.
    auto accepted = [&](const char* support) { return start(battle, 1, support)["supporterId"]; };
    EXPECT_EQ(accepted(R"({"supporterId":"900002","seq":2,"tid":"1311000110","isNpc":false})"), Json(2));
    // Same friend and same place, but another unit than the one offered there.
    EXPECT_EQ(accepted(R"({"supporterId":"900002","seq":2,"tid":"1311000120","isNpc":false})"), Json(-1));
    EXPECT_EQ(accepted(R"({"supporterId":"NPC","seq":0,"tid":"1431000110","isNpc":true})"), Json(0));
    EXPECT_EQ(accepted(R"({"supporterId":"NPC","seq":0,"tid":"1311000120","isNpc":true})"), Json(-1));
    // Without a request for a guest the field is missing altogether, which is not the same as -1.
    EXPECT_FALSE(start(battle).has("supporterId"));

    battle = "500_010_010_010"; // takes one guest a day
    // The first start gets the guest as 0. The second one on the same day begins without it.
    for (const int guest : {0, -1}) {
        const Json started =
            start(battle, 1, R"({"supporterId":"NPC","seq":0,"tid":"1431000110","isNpc":true})");
        EXPECT_EQ(started["supporterId"], Json(guest));
        end(started);
    }
}

TEST_F(GameTest, AVictoryWithALentUnitBringsFriendPoints) {
    release();
    const char *battle = "100_010_010_010",
               *lent = R"({"supporterId":"900002","seq":2,"tid":"1311000110","isNpc":false})";
    const int64_t before = everything()["friendPoint"].number();
    // Comes first, to show that a victory alone brings no points.
    end(start(battle));
    EXPECT_EQ(everything()["friendPoint"].number(), before);
    end(start(battle, 1, lent));
    EXPECT_GT(everything()["friendPoint"].number(), before);
}

TEST_F(GameTest, ScratchCardsGoOnAfterTheirLastPage) {
    world.chance = [](int64_t below) { return below - 1; }; // the jackpot
    // Each round draws for a scratch, uses it on one place and renews the sheet, and each renewal
    // has to raise the page by one.
    for (int page = 1; page < 4; page++) {
        ask("Shop/Lot", fields({{"gachaId", "1006"}, {"type", 1}}));
        Json sheet = Json::parse(everything()["PlayerScratchList"].text())["list"].items().at(0);
        EXPECT_EQ(sheet["page"].number(), page);
        const Json card = fields({{"scratchId", "1002"}, {"place", 1}});
        EXPECT_EQ(ask("Shop/PlayScratch", card)["success"].number(), 1);
        EXPECT_EQ(ask("Shop/RenewScratch", card)["success"].number(), 1);
    }
}

TEST_F(GameTest, ForTenMinutesADrawBringsTwoScratches) {
    constexpr int one = 1, ten = 2;
    // now() counts in Japanese time, and stopAt() takes the nine hours off again. With stopClock()
    // the moments would lie nine hours late.
    const int64_t begin = now();
    const auto scratchesAfter = [&](int draw, int minute) {
        stopAt(begin + minute * 60);
        ask("Shop/Lot", fields({{"gachaId", "1006"}, {"type", draw}}));
        const Json sheet = Json::parse(everything()["PlayerScratchList"].text())["list"].items().at(0);
        return sheet["scratchCount"].number();
    };
    // The draw of ten opens the ten minutes and already gains from them: 1, then 1 + 2 = 3, at
    // minute nine 3 + 2 = 5. Minute ten lies outside, so it is 5 + 1 = 6.
    EXPECT_EQ(scratchesAfter(one, 0), 1);
    EXPECT_EQ(scratchesAfter(ten, 0), 3);
    EXPECT_EQ(scratchesAfter(one, 9), 5);
    EXPECT_EQ(scratchesAfter(one, 10), 6);
}

TEST_F(GameTest, ANamesakeDoesNotTakeThePlayersPlace) {
    // Takes the name of another player of the world. If the ranking looked players up by name,
    // this one would get the other's place instead of 0.
    ask("Player/Profile", fields({{"name", world.others["others"].items()[0]["name"]}}));
    EXPECT_EQ(ask("Arena/Top")["ranking"]["rank"].number(), 0); // no points yet
}

TEST_F(GameTest, AnEventBattleBringsPointsAndAPlace) {
    // The part of the map has to be opened and the event started before the battle can count for
    // it.
    ask("Quest/CheckRelease", fields({{"midmapId", "200_010"}}));
    ask("Event/StartEvent", fields({{"eventId", "2018071700"}}));
    end(start("200_010_010_010"));
    const Json record = Json::parse(everything()["EventList"].text())["list"].items().at(0);
    EXPECT_GT(record["point"].number(), 0);
    // The other players have points as well, so one victory does not lead to the first place.
    EXPECT_GT(record["rank"].number(), 1);
}

TEST_F(GameTest, AStepIsReachedWithExactlyItsPointsAndOnce) {
    Player player = Player::create(world, 1, "");
    Call call{world, player, {}, {}, {}, {}};
    for (const Json& step : world.rows("step_reward", "id", "arena_reach")) {
        const int64_t least = step["min"].number();
        // One point too few does not reach the step, the exact number does, and one more does not
        // announce it again. The player is the same throughout, so what was reached stays known
        // from one attempt to the next.
        for (auto [points, isReached] : {std::pair(least - 1, false), {least, true}, {least + 1, false}}) {
            const Json announced = reachSteps(call, "arena_reach", points, "");
            EXPECT_EQ(!announced.items().empty(), isReached) << points << " of " << least;
        }
    }
}

// The world of the tests with a ranking arena whose period is over, and later with the next one.
TEST_F(GameTest, ARankingThatEndedPaysOnceAndLeavesTheTables) {
    const auto folderOfWorld = folder / "world";
    std::filesystem::create_directories(folder);
    // The tables are changed here, so the test works on a copy and leaves the sample world to the
    // others.
    std::filesystem::copy("world", folderOfWorld, std::filesystem::copy_options::recursive);
    const auto file = folderOfWorld / "tables/arena.json";
    Json table = Json::read(file);
    table["arena"].items()[1]["enddate"] = "2020/01/01 00:00:00";
    // Without daysLeft, the end written above is the one that counts.
    table["arena"].items()[1].erase("daysLeft");
    std::ofstream(file) << table.write();
    // Each World is made right after its tables were written, and before they change again. So
    // "ended" has the finished ranking alone, and "later" also the one that follows it.
    const World ended(folderOfWorld);
    Json next = table["arena"].items()[1];
    next["id"] = "300";
    next["startdate"] = "2020/02/01 00:00:00";
    next["enddate"] = "2037/01/01 00:00:00";
    table["arena"].add(next);
    std::ofstream(file) << table.write();
    const World later(folderOfWorld);

    Player player = Player::create(ended, 1, "");
    // More points than anyone else has, which makes the first place certain.
    player.record("arena_detail", {{"arenaId", "200"}})["point_all"] = 1'000'000;
    // A copy from before the payment. It plays the player who comes back only when the next
    // ranking already runs.
    Player absent = player;
    Json tables; // which the last reply brought
    const auto topOf = [&](const World& world, Player& player) {
        Call call{world, player, {}, {}, {}, {}};
        std::ranges::find(arenaOperations, std::string_view("Arena/Top"), &Operation::path)->run(call);
        tables = call.tables;
        return call.reply["ranking"]["rank"].number();
    };
    const auto top = [&] { return topOf(ended, player); };
    const size_t before = player.list("PlayerPresentList").size();
    EXPECT_EQ(top(), 1);
    const size_t paid = player.list("PlayerPresentList").size();
    // The first place brings five presents. The second visit below must not add to them.
    EXPECT_EQ(paid, before + 5);
    EXPECT_EQ(top(), 1);
    EXPECT_EQ(player.list("PlayerPresentList").size(), paid);
    EXPECT_EQ(Json::parse(tables["arena"].text())["arena"].items().size(), 1u)
        << "the game may have known the other one since it was started";

    // The old points do not count for the new ranking, so there is no place yet, but the five
    // presents for the old one still arrive.
    EXPECT_EQ(topOf(later, absent), 0) << "each ranking counts its own points";
    EXPECT_EQ(absent.list("PlayerPresentList").size(), paid)
        << "the next one began before the player came back";
}

TEST_F(GameTest, TheCupPaysEachWeekOnceAndBeginsAnewOnMonday) {
    constexpr int64_t day = 86400, monday = 1765724400; // 2025/12/15 in Japan
    Json tables;                                        // which the last reply brought
    const auto standingOn = [&](int64_t moment) {
        stopClock(moment);
        Json top = ask("Arena/Top");
        stopClock(0);
        tables = top["Template"];
        return top["ranking"];
    };
    const auto win = [&](int64_t moment) {
        stopClock(moment);
        // The log may be empty here: unlike the end of a quest, the end of an arena fight gets by
        // without one.
        const Json started = ask("Battle/StartArena",
            fields({{"ticket", 5}, {"type", 0}, {"arenaId", "200"}, {"rivalId", "900001"}, {"idx", 2}}));
        const Json ended =
            ask("Battle/EndArena", fields({{"log", "[]"}, {"battleId", started["battleId"]}, {"win", 1}}));
        stopClock(0);
        return ended;
    };
    const auto presents = [&] {
        return Json::parse(everything()["PlayerPresentList"].text())["list"].items().size();
    };
    const Json first = win(monday + 3600);
    // One victory is enough for the first place an hour after the week began. In its last second
    // the others have gathered points, too, and the player has fallen behind.
    EXPECT_EQ(standingOn(monday + 3600)["rank"].number(), 1) << "the others have only begun, too";
    EXPECT_GT(standingOn(monday + 7 * day - 1)["rank"].number(), 1);
    EXPECT_EQ(
        Json::parse(tables["arena"].text())["arena"].items()[1]["enddate"].text(), "2025/12/21 23:59:59");

    const size_t before = presents();
    // This fight is the first request of the new week, so it has to close the old one before it
    // counts. Points and wins in a row equal those of the very first fight, which shows that
    // nothing was carried over.
    const Json next = win(monday + 7 * day); // nobody has looked at the arena since
    EXPECT_EQ(next["allPoint"], first["allPoint"]);
    EXPECT_EQ(next["sequence"].number(), 1);
    EXPECT_EQ(next["arenaRewards"].items().size(), first["arenaRewards"].items().size());
    // The fight itself also brings presents. They are subtracted here and below, so what is left
    // over tells of the week's payment alone.
    const size_t paid = presents() - first["arenaRewards"].items().size();
    EXPECT_GT(paid, before);
    EXPECT_EQ(standingOn(monday + 8 * day)["point"], next["allPoint"]);
    EXPECT_EQ(presents() - first["arenaRewards"].items().size(), paid);
    // The Monday after that closes the second week, in which one fight was won.
    standingOn(monday + 14 * day);
    EXPECT_GT(presents() - first["arenaRewards"].items().size(), paid) << "the second week pays, too";
}

TEST_F(GameTest, AmongTheRivalsAreTheWeakestAndTheStrongest) {
    const auto rank = [&](int slot) {
        return ask("Arena/arenaRivals", fields({{"activeIndex", 0}}))["rivals"]
            .items()[slot]["rank"]
            .number();
    };
    std::vector<int64_t> all;
    for (auto& other : world.others["others"].items()) all.push_back(other["rank"].number());
    // The world's chance is replaced by its lowest and then its highest result. Slot 0 has to
    // reach down to the lowest rank of all others, slot 2 up to the highest.
    world.chance = [](int64_t) { return 0; };
    EXPECT_EQ(rank(0), *std::ranges::min_element(all));
    world.chance = [](int64_t below) { return below - 1; };
    EXPECT_EQ(rank(2), *std::ranges::max_element(all));
}

TEST_F(GameTest, WhatLastsSomeDaysComesAgainAndAgainByTheCalendar) {
    const int64_t someDay = now();
    const auto festivalAt = [&](int64_t moment) {
        stopAt(moment);
        // The dates of a festival follow from the current moment and have to be worked out again
        // after the clock was moved.
        world.setDates();
        const Json &festival = world.row("events", "2018071700"), &shop = world.row("shop", "2000");
        // Shop and item belong to the festival. If their dates drifted apart from it, the shop
        // could close before the festival does.
        EXPECT_EQ(shop["start"], festival["start"]);
        EXPECT_EQ(shop["end"], festival["end"]);
        EXPECT_EQ(world.row("item", "100300")["limitedTime"], festival["end"]);
        return std::pair(readDate(festival["start"].text()), readDate(festival["end"].text()));
    };
    const auto [start, end] = festivalAt(someDay);
    EXPECT_LE(start, someDay);
    // The last second still belongs to the period, hence the -1. The next period begins one second
    // later, without a gap.
    EXPECT_EQ(end, start + 30 * dayLong - 1);
    EXPECT_EQ(festivalAt(end).first, start);
    EXPECT_EQ(festivalAt(end + 1).first, end + 1);
}

TEST_F(GameTest, AFestivalThatIsOverPaysItsPlaceOnceAndBeginsAnew) {
    const std::string name = world.row("events", "2018071700")["name"].text();
    const auto presentsAfterLogin = [&] {
        ask("Initial/CheckHourlyData");
        const Json presents = Json::parse(everything()["PlayerPresentList"].text());
        // The payment for a place carries the festival's name as its description, so other
        // presents do not disturb the count.
        return std::ranges::count_if(
            presents["list"].items(), [&](const Json& each) { return each["description"].text() == name; });
    };
    const auto play = [&] {
        end(start("200_010_010_010"));
        // The second victory reaches the first step. The points and the number of steps together
        // form the result, which has to be the same in a new festival.
        const Json steps = end(start("200_010_010_010"))["eventStepReward"]; // the first one is reached
        const Json record = Json::parse(everything()["EventList"].text())["list"].items().at(0);
        return std::pair(record["point"].number(), steps.items().size());
    };
    const auto becomeOfOlderVersion = [&] { // which kept no end of an event
        changeSaved([](Json& saved) { saved["account"].erase("eventEnds"); });
    };
    ask("Initial/CheckTitleLoginBonus");
    ask("Quest/CheckRelease", fields({{"midmapId", "200_010"}}));
    const auto first = play();
    EXPECT_GT(first.second, 0u);
    const auto before = presentsAfterLogin();
    // When the stored end is missing, the server must not take a running festival for a finished
    // one.
    becomeOfOlderVersion();
    EXPECT_EQ(presentsAfterLogin(), before) << "it still runs";

    // Needed again, since the requests above may have stored the end anew.
    becomeOfOlderVersion();
    // A festival lasts 30 days, so the same span later it is certain to be the next one.
    stopAt(now() + 30 * dayLong);
    const auto paid = presentsAfterLogin();
    EXPECT_GT(paid, before);
    EXPECT_EQ(presentsAfterLogin(), paid);
    // The same two battles bring the same points and steps as the first time, so everything about
    // the old festival was cleared.
    EXPECT_EQ(play(), first);
}

TEST_F(GameTest, ATransferMovesTheAccountToTheNewDevice) {
    Json offer = ask("Player/makeTransfer", fields({{"pass", "ともしび"}}));
    // One Game serves the new device while ask() makes others for the old one. They meet in the
    // stored files.
    Game game(world, folder);
    Json asked = fields({{"code", offer["code"]}, {"pass", "other"}});
    // A wrong password does not use the code up: the right one works with it afterwards.
    EXPECT_EQ(game.run("Initial/applyTransfer", "", asked)["success"].number(), -2);
    asked["pass"] = "ともしび";
    Json moved = game.run("Initial/applyTransfer", "", asked);
    EXPECT_EQ(moved["userId"], identity["userId"]);
    EXPECT_EQ(ask("Initial/GetFirstAllData")["success"].number(), -901);
    // The reply was lost: without another one, nobody would get in any more.
    EXPECT_EQ(game.run("Initial/applyTransfer", "", asked)["uuId"], moved["uuId"]);
    identity = moved;
    EXPECT_EQ(ask("Initial/GetFirstAllData")["success"].number(), 1);
    // The new device has got in, so the code has done its work and is refused.
    EXPECT_EQ(game.run("Initial/applyTransfer", "", asked)["success"].number(), -1);
}

TEST_F(GameTest, EveryFormerDeviceIsToldThatTheAccountMoved) {
    // Collects the identity after each move: 0 and 1 are former devices, 2 is the present one.
    std::vector<Json> devices = {identity};
    for (int moves = 0; moves < 2; ++moves) {
        const Json offer = ask("Player/makeTransfer", fields({{"pass", "ともしび"}}));
        identity =
            Game(world, folder)
                .run("Initial/applyTransfer", "", fields({{"code", offer["code"]}, {"pass", "ともしび"}}));
        devices.push_back(identity);
    }
    // Resetting the player's data must not forget which devices the account once had.
    ask("Initial/ResetSaveData", fields({{"nextSceneName", "title"}}));
    const auto answerTo = [&](const Json& device) {
        identity = device;
        const Json reply = ask("Initial/GetFirstAllData");
        return std::pair(reply["success"].number(), reply["maintenance_message"].text());
    };
    const std::pair<int64_t, std::string> moved(-901, "このデータは、新しい端末に引き継がれました");
    EXPECT_EQ(answerTo(devices[0]), moved);
    EXPECT_EQ(answerTo(devices[1]), moved);
    EXPECT_EQ(answerTo(devices[2]).first, 1);
    // An id that never belonged to the account gets the general refusal, not the message about the
    // move.
    devices[2]["uuId"] = "nobody's";
    EXPECT_EQ(answerTo(devices[2]).first, -995);
}

// The quarter chips of a pond of two tiles: rounded at its ends, also at the map's edge, straight along its
// sides.
TEST(BattleMapTest, ShoresAreJoinedFromQuarters) {
    Json map = Json::parse(R"({"tiles": ["...", ".~~", "..."]})");
    Json layers = chipLayers(map);
    auto chipAt = [&](int x, int y) {
        // Each tile has two quarters in a row and two in a column, so the tile at x 1, y 1 covers
        // the quarters 2 and 3 both ways. The second layer is the one with water.
        auto& quarter = layers["display"].items()[1]["layer"].items()[y]["grid"].items()[x];
        // The picture has 16 chips in a row, each two quarters wide and high. A quarter at x 14, y
        // 0 belongs to chip 14 / 2 + 0 = 7. A negative x means that nothing is drawn there.
        return quarter["x"].number() < 0 ? -1 : quarter["x"].number() / 2 + quarter["y"].number() / 2 * 16;
    };
    // Quarter 1 lies on the land left of the pond. 2 and 5 are its outer ends, the latter at the
    // map's edge, and 3 and 4 are where its two tiles meet.
    EXPECT_EQ(chipAt(1, 2), -1);
    EXPECT_EQ(chipAt(2, 2), 5); // the corner of an island
    EXPECT_EQ(chipAt(3, 2), 7); // the side of a row
    EXPECT_EQ(chipAt(4, 3), 7);
    EXPECT_EQ(chipAt(5, 3), 5);
}

// When they differ, write what the two functions return into the files.
TEST(BattleMapTest, TheClientCarriesACopyOfTheFirstMap) {
    const std::string id = "100_010_010_010", folder = "resources/on_server/battle";
    Json map = Json::read("world/maps/" + id + ".json");
    // Compares the parsed data, so the spacing in the files does not matter.
    EXPECT_TRUE(Json::read(folder + "/" + id + ".json") == activeMap(id, map));
    EXPECT_TRUE(Json::read(folder + "_bg/" + id + ".json") == chipLayers(map));
}

TEST_F(GameTest, ANewcomerHasDoneNothingYetAndKnowsNobody) {
    const auto attacksOnPlayer = [&] {
        return ask("Arena/arenaLog", fields({{"arenaId", "100"}, {"type", 2}}))["log"].items().size();
    };
    // The ordinary player of the tests does have friends and attacks. Without this check the zeros
    // below could also come from lists that are empty for everybody.
    EXPECT_GT(everything()["PlayerFriendList"].text().size(), 100u);
    EXPECT_GT(attacksOnPlayer(), 0u);

    world.beginning = [] { return "newcomer"; };
    identity = Game(world, folder).run("Initial/makeUserData", "", {});
    Json data = everything();
    EXPECT_EQ(data["tutorial"].number(), 1);
    EXPECT_EQ(data["releasedFunction"].number(), 0);
    EXPECT_EQ(Json::parse(data["PlayerFriendList"].text())["list"].items().size(), 0u);
    EXPECT_EQ(attacksOnPlayer(), 0u);
}

TEST_F(GameTest, ANewcomerIsAskedForFriendshipAndAnswered) {
    constexpr int64_t begin = 1766016000;
    stopClock(begin);
    world.beginning = [] { return "newcomer"; };
    identity = Game(world, folder).run("Initial/makeUserData", "", {});
    // Status 1 is a friend, and 4 somebody who has asked the player.
    const auto friends = [&](int status) {
        const Json all = Json::parse(everything()["PlayerFriendList"].text());
        return std::ranges::count_if(
            all["list"].items(), [&](const Json& each) { return each["status"] == Json(status); });
    };
    // Before each stage there is still no request. They arrive with the last one, 9, when the
    // tutorial is over.
    for (int stage : {1, 2, 3, 4, 5, 6, 7, 9}) {
        EXPECT_EQ(friends(4), 0);
        ask("Tutorial/RecordProgress", fields({{"finishId", stage}}));
    }
    EXPECT_EQ(friends(4), 3);

    ask("Communication/FriendRequest", fields({{"friendId", "900-900-001"}}));
    ask("Initial/CheckHourlyData");
    // Nobody answers in the same moment. One day later the answer is there, and the hourly request
    // is what brings it in.
    EXPECT_EQ(friends(1), 0);
    stopClock(begin + 86400);
    ask("Initial/CheckHourlyData");
    stopClock(0);
    EXPECT_EQ(friends(1), 1);
    // An empty Player serves as a reader here: the list from the reply is put into its records, so
    // that record() can find an entry by its id.
    Player told;
    told.records["PlayerMission"] = Json::parse(everything()["PlayerMission"].text());
    EXPECT_TRUE(told.record("PlayerMission", {{"missionId", "3401"}})["isCleared"].flag());
}

TEST_F(GameTest, AnArenasPeriodBeginsAgainWithItsRewards) {
    const auto fight = [&](bool won) {
        const Json started = ask("Battle/StartArena",
            fields({{"ticket", 2}, {"type", 0}, {"arenaId", "100"}, {"rivalId", "900001"}, {"idx", 2}}));
        return ask(
            "Battle/EndArena", fields({{"log", "[]"}, {"battleId", started["battleId"]}, {"win", int(won)}}));
    };
    const auto rewards = [&](const char* track) {
        int count = 0;
        const Json records = Json::parse(everything()["step_reward"].text());
        // The comparison yields 0 or 1, so the sum is the number of rewards reached in this track.
        for (auto& step : records["step_rewards"].items()) count += step["stepRewardId"].text() == track;
        return count;
    };
    const Json won = fight(true);
    ASSERT_EQ(won["sequence"].number(), 1);
    EXPECT_EQ(won["sequenceBonus"].number(), 0) << "one is no row yet";
    ASSERT_EQ(rewards("arena_period"), 1);
    ASSERT_EQ(rewards("arena_reach"), 1);

    changeSaved([](Json& saved) {
        // Moves the fight into an earlier period without having to wait for its end.
        for (auto& record : saved["records"]["arena_detail"]["arena_detail"].items()) record["period"] = 1;
    });
    ask("Arena/Top");
    // The rewards of the period are forgotten and can be earned again, while those for all points
    // ever made stay.
    EXPECT_EQ(rewards("arena_period"), 0);
    EXPECT_EQ(rewards("arena_reach"), 1);

    const Json lost = fight(false);
    EXPECT_EQ(lost["sequence"].number(), 0) << "a defeat ends the wins in a row";
    Player told;
    told.records["arena_detail"] = Json::parse(everything()["arena_detail"].text());
    // The longest row of wins is kept apart from the current one and survives the defeat.
    EXPECT_EQ(told.record("arena_detail", {{"arenaId", "100"}})["max_win_sequence"].number(), 1);
    // The period counts this fight alone, the total both fights.
    EXPECT_EQ(lost["periodPoint"].number(), lost["sumPoint"].number());
    EXPECT_EQ(lost["allPoint"].number(), won["sumPoint"].number() + lost["sumPoint"].number());
}

TEST_F(GameTest, APlayerHearsWhenTheLoginBeforeWas) {
    ask("Initial/CheckTitleLoginBonus");
    const auto file = folder / "players" / (identity["userId"].text() + ".json");
    Json saved = Json::read(file);
    // Written straight into the file, because two logins of a test could fall into the same second
    // and could not be told apart.
    saved["account"]["lastLogin"] = "2018/01/07 12:00:00";
    std::ofstream(file) << saved.write();
    ask("Initial/CheckHourlyData"); // is no login
    ask("Initial/CheckTitleLoginBonus");
    // The value told is the login before the latest one, so the date written above appears after
    // one more login and gives way after the next. The hourly request in between must not push it
    // on.
    EXPECT_EQ(everything()["lastLogin"].text(), "2018/01/07 12:00:00");
    ask("Initial/CheckTitleLoginBonus");
    // The dates begin with the year and have fixed widths, so comparing them as text compares them
    // in time.
    EXPECT_GT(everything()["lastLogin"].text(), "2018/01/07 12:00:00");
}

TEST_F(GameTest, OneLoginBonusBeginsAgainAndTheOtherEnds) {
    Json told;
    for (int day = 0; day < 8; day++) {
        stopClock(1766016000 + day * 86400);
        told = ask("Initial/CheckTitleLoginBonus")["userData"]["PlayerLoginBonus"];
    }
    // The eighth login. Bonus 1 has gone through its seven days and is at day 1 again, and the
    // other one is no longer in the list.
    EXPECT_EQ(told.text(), R"({"list":[{"id":"1","day":1}]})");
}

TEST_F(GameTest, ARefusalTellsThatANewDayHasBegun) {
    clearMissionsBeforeToday();
    const Json refused = ask("Mission/ReceiveReward", fields({{"missionId", "gone"}}));
    // The request itself fails, but the new day that it began is kept and told: the daily mission
    // 2003 is open again.
    EXPECT_EQ(refused["success"].number(), -1);
    Player told;
    told.records["PlayerMission"] = Json::parse(refused["userData"]["PlayerMission"].text());
    EXPECT_FALSE(told.record("PlayerMission", {{"missionId", "2003"}})["isCleared"].flag());
}

TEST_F(GameTest, TheFirstReplyOfADayTellsWhenEventsRunFromNow) {
    // One period follows the other without a gap, so the next festival begins a second after this
    // one ends.
    const int64_t nextFestival = readDate(world.row("events", "2018071700")["end"].text()) + 1;
    const auto toldStart = [&](const Json& asked = {}) {
        // The request has nothing to do with events. Its reply holds their table only if the dates
        // have changed for this player; otherwise the result is empty.
        const Json told = ask("Shop/CheckPurchaseLimit", asked)["Template"]["events"];
        return told.isNull() ? "" : Json::parse(told.text())["events"].items().at(0)["start"].text();
    };
    EXPECT_EQ(toldStart(), "");
    stopAt(nextFestival);
    const std::string start = dateText(nextFestival);
    EXPECT_EQ(toldStart(), start);
    EXPECT_EQ(toldStart(), "");
    // An old number for the known changes shows that the client has not seen the new dates, so
    // they come once more.
    EXPECT_EQ(toldStart(fields({{"changes", 1}})), start) << "the first reply was lost";
}

TEST_F(GameTest, ANewDaySendsTheRewardsThatNobodyCollected) {
    clearMissionsBeforeToday();
    const Json asked = fields({{"missionIds", Json::array({"2003", "3001"})}});
    // The request is the first of the new day, so 2003 was sent as a present before the request
    // itself is looked at. It succeeds nonetheless, and 2003 is paid just once.
    EXPECT_EQ(ask("Mission/ReceiveRewards", asked)["success"].number(), 1) << "the game still shows both";
    const Json presents = Json::parse(everything()["PlayerPresentList"].text());
    // 2003 and 2004 come with the new day and 2005 was collected earlier. 3001 does not end with
    // the day and is here because it was asked for; 3002 is of the same kind, was not asked for
    // and goes on waiting.
    for (const auto& [mission, count] :
        {std::pair("2003", 1), {"2004", 1}, {"2005", 0}, {"3001", 1}, {"3002", 0}}) {
        const std::string why = "ミッション「" + world.row("mission", mission)["name"].text() + "」報酬";
        EXPECT_EQ(std::ranges::count(presents["list"].items(), why,
                      [](const Json& present) { return present["description"].text(); }),
            count)
            << why;
    }
}

TEST_F(GameTest, MissionsAndCountsBeginAgainWithTheirDayWeekOrFestival) {
    constexpr int64_t thursday = 1766016000;
    stopClock(thursday);
    world.setDates();
    Player player = Player::create(world, 1, "");
    const auto isCleared = [&](const char* id) {
        return player.record("PlayerMission", {{"missionId", id}})["isCleared"].flag();
    };
    constexpr auto daily = "2003", weekly = "4002", festive = "5001", lasting = "3001";
    constexpr auto festivalShop = "2000", lastingShop = "1010";
    const auto hasBought = [&](const char* shop) {
        return player.find("PlayerShopRecords", {{"shopId", shop}}) != nullptr;
    };
    // record() makes an entry where there is none, which here stands for a purchase.
    for (auto shop : {festivalShop, lastingShop}) player.record("PlayerShopRecords", {{"shopId", shop}});
    for (auto id : {daily, weekly, festive, lasting})
        player.record("PlayerMission", {{"missionId", id}})["isCleared"] = true;
    player.beginDay(world);
    EXPECT_TRUE(isCleared(daily) && isCleared(weekly)) << "it is still the same day";
    stopClock(thursday + dayLong);
    player.beginDay(world);
    EXPECT_TRUE(!isCleared(daily) && isCleared(weekly)) << "it is still the same week";
    // Cleared once more, so that the next change of day has something to reset.
    player.record("PlayerMission", {{"missionId", daily}})["isCleared"] = true;
    // Thursday and four days make Monday, when a new week begins along with the day.
    stopClock(thursday + 4 * dayLong);
    // Entries are put in first, or the empty lists below would prove nothing.
    for (auto counts : {"DailyPlayCount", "dailyShopCount"}) player.record(counts, {});
    player.beginDay(world);
    for (auto counts : {"DailyPlayCount", "dailyShopCount"})
        EXPECT_TRUE(player.list(counts).empty()) << counts;
    EXPECT_FALSE(isCleared(daily) || isCleared(weekly));
    EXPECT_TRUE(isCleared(festive) && hasBought(festivalShop)) << "it is still the same festival";
    stopAt(readDate(world.row("shop", festivalShop)["end"].text()) + 1);
    // Has to come before beginDay, which sees by the new dates that another festival has begun.
    world.setDates();
    player.beginDay(world);
    EXPECT_FALSE(isCleared(festive) || hasBought(festivalShop));
    // What belongs to no day, week or festival outlasts all of these changes.
    EXPECT_TRUE(isCleared(lasting) && hasBought(lastingShop));
}
