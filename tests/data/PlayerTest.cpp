/*
 * Checks look-ups of voice lines and limited shops whose answer depends on the clock and on the
 * player's records. A test loads a few rows, fixes the time with at(), writes into the save
 * through player() and asks data again. The clock has to be set before a look-up, and the save is
 * the one that CSave::I() hands out.
 */
#include "Store.h"

#include "data/Shop.h"
#include "data/Unit.h"
#include "engine/file/Files.h"
#include "state/CSave.h"

#include <cstdlib>

namespace {

// Look-ups that start from the player's records.
class Player : public Store {
protected:
    Player() {
        // POSIX turns the sign round: JST-9 is nine hours ahead of UTC.
        setenv("TZ", "JST-9", 1);
        engine::Files::setDataFolder(folder_);
        engine::Object::create("CSave").add<CSave>();
    }
    ~Player() override {
        // This runs before the destructor of Store, so the objects are gone before their folder is
        // removed.
        engine::World::clear();
        engine::Files::remove(folder_);
    }

    static CSaveData& player() { return CSave::I()->m_save; }

private:
    const engine::Files::Path folder_ =
        engine::Files::Path(testing::TempDir()) / ("data" + std::to_string(getpid()));
};

TEST_F(Player, HearsTheLinesOfTheSeasonAndTheHour) {
    load("character_home_voice",
        R"({"id": "u", "idx": 1, "fire": 1, "startMonth": 12, "startDay": 24, "endMonth": 12, "endDay": 25,
             "endTime": 23},
            {"id": "u", "idx": 2, "fire": 1, "startMonth": 11, "startDay": 20, "endMonth": 1, "endDay": 10,
             "endTime": 23},
            {"id": "u", "idx": 3, "fire": 1, "startMonth": 1, "startDay": 1, "endMonth": 12, "endDay": 31,
             "startTime": 22, "endTime": 26},
            {"id": "u", "idx": 4, "fire": 1, "endTime": 23})");
    const std::pair<const char*, std::vector<int>> cases[] = {
        {"2018/11/19 12:00", {}},
        {"2018/11/20 12:00", {2}},
        {"2018/12/23 12:00", {2}},
        {"2018/12/24 23:59", {1, 2, 3}},
        {"2018/12/26 02:59", {2, 3}},
        {"2019/01/10 03:00", {2}},
        {"2019/01/11 21:59", {}},
        {"2019/06/01 22:00", {3}},
    };
    for (const auto& [now, heard] : cases) {
        at(now);
        std::vector<int> lines;
        for (const CTCharacterHomeVoice* line : data.getCharacterHomeVoiceData("u", HV_FIRE::TAP))
            lines.push_back(line->idx);
        EXPECT_EQ(lines, heard) << now;
    }
}

TEST_F(Player, IsGreetedWithEachLineOnceADay) {
    load("character_home_voice",
        R"({"id": "u", "idx": 1, "fire": 2, "login_type": 2, "login_param": 72, "startMonth": 1, "startDay": 1,
             "endMonth": 12, "endDay": 31, "endTime": 23},
            {"id": "u", "idx": 2, "fire": 2, "login_type": 1, "startMonth": 1, "startDay": 1, "endMonth": 12,
             "endDay": 31, "endTime": 23})");
    const auto greetings = [&] { return data.getCharacterHomeVoiceData("u", HV_FIRE::LOGIN).size(); };
    at("2018/07/05 12:00");
    EXPECT_EQ(greetings(), 1u) << "nobody comes back without a last login";
    player().lastlogin = Vel::parseDate("2018/07/05 08:00");
    // Only the line of login_type 1 is on offer here, so at(0) is that one.
    CSave::I()->savePlayedHomeVoiceList(*data.getCharacterHomeVoiceData("u", HV_FIRE::LOGIN).at(0));
    EXPECT_EQ(greetings(), 0u);
    at("2018/07/06 08:00");
    EXPECT_EQ(greetings(), 1u);
    at("2018/07/08 08:00");
    EXPECT_EQ(greetings(), 2u);
}

TEST_F(Player, IsOfferedAShopForSomeHours) {
    load("shop", R"({"id": "new", "limit": 72}, {"id": "always"}, {"id": "empty", "limit": 72})");
    load("shopItemList",
        R"({"id": "new", "seq": 1, "maxExchangeNum": 2}, {"id": "new", "seq": 2, "maxExchangeNum": 1, "isDaily": true},
                            {"id": "always", "seq": 1})");
    // The limit counts from startDate: 72 hours after 1 July 12:00 is this very moment, which
    // still belongs to it.
    at("2018/07/04 12:00");
    EXPECT_TRUE(data.GetLimitedShopData().empty());
    player().startDate = Vel::parseDate("2018/07/01 12:00");
    EXPECT_EQ(idsOf(data.GetLimitedShopData()), Ids{"new"});

    const auto bought = std::make_shared<CSavePlayerShop>();
    bought->shopId = "new", bought->seq = 1, bought->num = 2;
    player().shopRecords.list = {bought};
    player().shopRecords.Update();
    EXPECT_TRUE(data.isSoldOut(*data.getShopItemList("new")[0]));
    // Selling out one item does not close the shop while seq 2 can still be bought.
    EXPECT_EQ(idsOf(data.GetLimitedShopData()), Ids{"new"});

    const auto today = std::make_shared<CSavePlayerDailyShop>();
    today->shopId = "new", today->seq = 2, today->count = 1;
    player().dailyShopRecords.list = {today};
    player().dailyShopRecords.Update();
    EXPECT_TRUE(data.GetLimitedShopData().empty());

    // With the daily purchase forgotten, only the extra second can be what closes the shop.
    player().dailyShopRecords = {};
    at("2018/07/04 12:00:01");
    EXPECT_TRUE(data.GetLimitedShopData().empty());
}

} // namespace
