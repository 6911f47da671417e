// What each operation takes from the player and gives to them, in every purse.
#include "Clock.h"
#include "Game.h"
#include <fstream>
#include <gtest/gtest.h>
#include <unistd.h>

namespace {

using Purses = std::map<std::string, int64_t>;

// Flattens one player's saved JSON into amounts by name, so that two states can be compared with
// no knowledge of where each amount is kept. A name not yet in the map starts at zero, which is
// what lets the sums below use += at once.
Purses pursesOf(const Json& player) {
    Purses purses;
    // The first pair is spelled out so that the compiler can deduce the list's type; the rest can
    // then be bare braces.
    for (auto [name, field] : {std::pair("paid gems", "pruby"), {"free gems", "fruby"}, {"gold", "money"},
             {"OD", "od"}, {"friend points", "friendPoint"}, {"AP", "stamina"}, {"rights", "arenaStamina"},
             {"experience", "exp"}, {"room", "extraEquipFrame"}})
        purses[name] = player["profile"][field].number();
    const Json& records = player["records"];
    // Each item is a purse of its own, named by its id. This assigns and does not add, so it
    // counts on one row per item, which SetUp also keeps to.
    for (auto& item : records["ItemList"]["list"].items())
        purses["item " + item["itemId"].text()] = item["num"].number();
    // Each battle adds from zero to three, one for every mission flag that is set. A battle won
    // again with the same stars therefore adds nothing.
    for (auto& battle : records["PlayerQuestBattleProgress"]["list"].items())
        for (auto star : {"mission1", "mission2", "mission3"}) purses["stars"] += battle[star].flag();
    // Both are summed over all quests: a play shows up whichever quest it was, and a start with an
    // NPC as support moves both, as in "guests +1, plays +1".
    for (auto& quest : records["DailyPlayCount"]["list"].items()) {
        purses["plays"] += quest["count"].number();
        purses["guests"] += quest["npcUseCount"].number();
    }
    // One sum over all units, so experience moved from one unit to another would not show. The win
    // whose log names unit 1 twice and unit 7 besides still expects 210, as much as the first win.
    for (auto& card : records["CardList"]["list"].items())
        purses["units' experience"] += card["exp"].number(), purses["mystery"] += card["mysteryExp"].number();
    for (auto& piece : records["EquipList"]["list"].items())
        purses["equipment's experience"] += piece["exp"].number();
    for (auto& sheet : records["PlayerScratchList"]["list"].items())
        purses["scratches"] += sheet["scratchCount"].number(), purses["sheets"] += sheet["page"].number();
    // These three count rows, not amounts: two presents claimed together are "presents -2",
    // however much they hold. The casts keep the values signed like the rest of the map.
    purses["units"] = int64_t(records["CardList"]["list"].items().size());
    purses["equipment"] = int64_t(records["EquipList"]["list"].items().size());
    purses["presents"] = int64_t(records["PlayerPresentList"]["list"].items().size());
    return purses;
}

// Takes before by value because looking up a missing name inserts it, with zero. A purse that
// first appears in after thus counts in full. The map sorts by character code, capitals first, so
// a row must list its changes in that order: "AP +8, OD +100, experience +20".
std::string difference(Purses before, const Purses& after) {
    std::string text;
    // A change of zero is left out, so an operation that moves nothing gives "". Only the plus has
    // to be added by hand, as to_string writes the minus itself.
    for (auto& [name, value] : after)
        if (int64_t change = value - before[name])
            text += (text.empty() ? "" : ", ") + name + (change > 0 ? " +" : " ") + std::to_string(change);
    return text;
}

struct Step {
    const char* path;
    // Only what is particular to this operation; ask adds the player, the count of changes and the
    // request's id. A battleId here just marks that the field is wanted, and its value is
    // replaced.
    const char* asked;   // JSON
    const char* changes; // all of them, by name; "" for an operation that is refused or free
};

// One player's day, in which each step builds on those before. Chance always says 0, so that what may drop
// drops, and the first of each box is drawn. Another operation is another row.
const Step day[] = {
    {"Quest/CheckRelease", R"({"midmapId": "100_010"})", ""},
    {"Battle/StartBattle",
        R"({"mapId": "100_010_010_010", "difficulty": 1, "decks": {}, "activeIndex": -1, "activeArenaIndex": -1})",
        "AP -2, plays +1"},
    {"Battle/UseContinueHeal", R"({"mapId": "100_010_010_010", "difficulty": 1})",
        "free gems -10, paid gems -20"},
    {"Battle/EndBattle",
        R"({"battleId": "", "difficulty": 1, "stars": "[true,true,false]",
            "log": "[\"{\\\"users\\\":[{\\\"cardId\\\":\\\"1\\\",\\\"addExp\\\":30}]}\"]"})",
        "OD +400, experience +20, free gems +10, gold +1300, item 200500 +3, stars +2, units' experience "
        "+210"},
    // Just as many stars as it takes.
    {"Quest/RecieveQuestMissionReward", R"({"questId": "100_010_010", "difficulty": 1, "step": 1})",
        "presents +1"},
    {"Battle/StartBattle",
        R"({"mapId": "100_010_010_010", "difficulty": 1, "decks": {}, "activeIndex": -1, "activeArenaIndex": -1})",
        "AP -2, plays +1"},
    // The client has not heard of this heal: it brought nobody back.
    {"Battle/UseContinueHeal", R"({"mapId": "100_010_010_010", "difficulty": 1})",
        "free gems -10, paid gems -20"},
    {"Battle/EndBattleLose", R"({"battleId": "", "difficulty": 1, "continues": 0})",
        "free gems +10, paid gems +20"},
    {"Battle/StartBattle",
        R"({"mapId": "100_010_010_010", "difficulty": 1, "decks": {}, "activeIndex": -1, "activeArenaIndex": -1})",
        "AP -2, plays +1"},
    {"Battle/UseContinueHeal", R"({"mapId": "100_010_010_010", "difficulty": 1})",
        "free gems -10, paid gems -20"},
    // Each unit gains once, and only those of the deck. The unheard heal takes no star.
    {"Battle/EndBattle",
        R"({"battleId": "", "difficulty": 1, "continues": 0, "stars": "[true,true,true]",
            "log": "[\"{\\\"users\\\":[{\\\"cardId\\\":\\\"1\\\",\\\"addExp\\\":30},)"
        R"({\\\"cardId\\\":\\\"1\\\",\\\"addExp\\\":30},{\\\"cardId\\\":\\\"7\\\",\\\"addExp\\\":30}]}\"]"})",
        "AP +8, OD +100, experience +20, free gems +15, gold +800, item 200500 +3, paid gems +20, stars +1, "
        "units' "
        "experience +210"},
    {"Battle/SkipBattle", R"({"mapId": "100_010_010_010", "difficulty": 1, "useTicketNum": 2})",
        "AP -4, OD +200, experience +40, gold +1600, item 200500 +6, item 700400 -2, plays +2"},
    {"Battle/StartBattle",
        R"({"mapId": "400_010_010_010", "difficulty": 1, "decks": {}, "activeIndex": -1, "activeArenaIndex": -1,
            "support": "{\"isNpc\":true,\"tid\":\"1431000110\"}"})",
        "AP -6, guests +1, plays +1"},
    {"Battle/EndBattle",
        R"({"battleId": "", "difficulty": 1, "stars": "[]",
            "log": "[\"{\\\"users\\\":[{\\\"cardId\\\":\\\"1\\\",\\\"addExp\\\":30}]}\"]"})",
        "AP +12, experience +25, free gems +5, gold +600, item 1223000110 +2, item 1341000110 +2, item "
        "200100 +4, item 200200 +3, units' "
        "experience +795"},
    {"Battle/SkipBattle", R"({"mapId": "400_010_010_010", "difficulty": 1, "useTicketNum": 5})",
        ""}, // five a day, whatever the battle itself allows
    {"Battle/SkipBattle", R"({"mapId": "400_010_010_010", "difficulty": 1, "useTicketNum": 4})",
        "AP -24, experience +100, gold +2400, item 1223000110 +8, item 1341000110 +8, item 200100 +16, item "
        "200200 +12, item 700400 -4, plays +4"},
    {"Battle/SkipBattle", R"({"mapId": "100_010_010_010", "difficulty": 1, "useTicketNum": 11})",
        ""}, // ten at once
    {"Mission/ReceiveReward", R"({"missionId": "3001"})", "presents +1"},
    {"Mission/ReceiveReward", R"({"missionId": "3002"})", ""},
    {"Player/RecievePresent", R"({"ids": "[\"901\",\"902\"]"})",
        "free gems +300, gold +6000, item 100100 +6, item 200600 +10, item 700100 +2, presents -2"},
    {"Player/RecoverStamina", R"({"itemId": "0", "useNum": 10})", "AP +50, free gems -10"},
    {"Player/RecoverStamina", R"({"itemId": "100100", "useNum": 2})", "AP +60, item 100100 -2"},
    {"Battle/StartBattle",
        R"({"mapId": "500_010_010_010", "difficulty": 1, "decks": {}, "activeIndex": -1, "activeArenaIndex": -1})",
        "AP -16, plays +1"}, // as its list shows it
    {"Player/RecoverArenaStamina", R"({"itemId": "110100", "useNum": 2})", "item 110100 -2, rights +2"},
    {"Player/ExtendEquipFrameNum", "{}", "free gems -10, room +1"},
    {"Shop/ExchangeShopItem", R"({"id": "1050", "seq": 2, "num": 2})", "equipment +2, gold -10000"},
    {"Shop/ExchangeShopItem", R"({"id": "1010", "seq": 7, "num": 922337203685477581})", ""},
    {"Shop/ExchangeShopItem", R"({"id": "1060", "seq": 1, "num": 1})", "item 700200 +1, paid gems -300"},
    {"Shop/ExchangeShopItem", R"({"id": "1060", "seq": 3, "num": 2})", "paid gems -60, presents +1"},
    {"Shop/ExchangeShopItem", R"({"id": "1060", "seq": 3, "num": 2})", ""}, // three a day
    {"Shop/Lot", R"({"gachaId": "1001", "type": 1})", "item 1112000110 +20"},
    {"Shop/Lot", R"({"gachaId": "1001", "type": 2})",
        "free gems -300, item 1112000110 +180, item 1412000110 +20, scratches +1, sheets +1"},
    {"Shop/Lot", R"({"gachaId": "1003", "type": 2})",
        "item 1112000110 +180, item 1311000110 +20, paid gems -600"},
    {"Shop/Lot", R"({"gachaId": "1004", "type": 1})", "friend points -100, item 200600 +1"},
    {"Shop/PlayScratch", R"({"scratchId": "1001", "place": 1})", "gold +500, scratches -1"},
    {"Payment/checkReceiptAndroid",
        R"({"receipt": "{\"productId\":\"yoiakari.pack.first\",\"orderId\":\"1\"}"})",
        "item 100200 +1, presents +1"},
    // Paid for is paid for, though only one is sold.
    {"Payment/checkReceiptAndroid",
        R"({"receipt": "{\"productId\":\"yoiakari.pack.first\",\"orderId\":\"2\"}"})",
        "item 100200 +1, presents +1"},
    {"Player/RecoverStamina", R"({"itemId": "100200", "useNum": 1})",
        "AP +46, item 100200 -1"}, // all of them
    {"Deck/Reinforce", R"({"cardId": "1", "addExp": 100000})", "OD -93003, units' experience +93003"},
    {"Deck/Evolution", R"({"cardId": "1"})", "item 0000000010 -20, item 200100 -5, item 200600 -3"},
    {"Deck/MasterSkill", R"({"cardId": "1", "skillId": "101200", "equipSkillIds": {}})",
        "OD -800, item 200100 -3"},
    {"Deck/LuckLevelUp", R"({"cardId": "1"})", "item 0000000010 -5"},
    {"Deck/MysteryLevelUp", R"({"cardId": "1", "useNum": 3, "useBookNum": 2})",
        "item 0000000010 -3, item 600100 -2, mystery +26"},
    {"Deck/ReinforceEquip", R"({"equipId": "16", "addNum": 200})", "equipment's experience +200, gold -200"},
    {"Deck/ReinforceEquip", R"({"equipId": "22", "addNum": 100000})",
        "equipment's experience +4172, gold -4172"},
    {"Deck/EvolutionEquip", R"({"equipId": "22", "feedList": ["16"]})",
        "equipment -1, equipment's experience -24372, gold -8000, item 200600 -10"},
    {"Initial/CheckTitleLoginBonus", "{}", "presents +2"},
    {"Deck/SellEquip", R"({"sellList": ["18", "19"]})", "equipment -2, item 200600 +2"},
    {"Deck/SellFragment", R"({"sellList": {"0000000010": 4}})", "gold +400, item 0000000010 -4"},
    {"Battle/StartArena", R"({"ticket": 2, "type": 0, "arenaId": "100", "rivalId": "900001", "idx": 0})",
        "rights -2"},
    {"Battle/EndArena", R"({"battleId": "", "log": "[]", "win": 1})", "presents +1"},
    {"Shop/BuyStone", R"({"id": "1010", "seq": 6})", "gold +10000, paid gems -20"},
    {"Shop/RenewScratch", R"({"scratchId": "1002"})", "sheets +1"},
    {"Deck/ReleaseUnit", R"({"characterId": "2411000110"})", "item 2411000110 -20, units +1"},
    {"Mission/ReceiveRewards", R"({"missionIds": ["2003", "2005"]})", "presents +2"},
};

} // namespace

// Gives each test a new player in a folder of its own and sends requests as the client would. The
// stopped clock stands at 20440 whole days after the epoch, itself a Thursday; that is exactly
// 2920 weeks, so another value must fall on a Thursday too for the same daily quests.
class PursesTest : public testing::Test {
protected:
    // The process id keeps test programs that run at the same time out of each other's files.
    // Tests within one process share the path, so TearDown has to empty it between them.
    std::filesystem::path folder = testing::TempDir() + "/purses" + std::to_string(getpid());
    World world{"world"};
    // The answer that made the current player. Its userId names the saved file and its uuId goes
    // with each request, so replacing it turns file, state and ask to another player.
    Json identity;

    // A Thursday, on which the daily quests of the table are open, and no stamina comes back.
    static void SetUpTestSuite() { stopClock(1766016000); }
    static void TearDownTestSuite() { stopClock(0); }

    // Lets the game make the player, then edits the saved file directly. The amounts are tuned to
    // the day, so a change here can alter the expected text of many rows.
    void SetUp() override {
        // Set before the first run, so that anything drawn while the player is made follows it
        // too.
        world.chance = [](int64_t) { return 0; };
        identity = Game(world, folder).run("Initial/makeUserData", "", {});
        // Money enough for a day; so few free gems that a price takes from both kinds.
        Json player = state();
        // The heal costs 30, and with 10 free gems it takes "free gems -10, paid gems -20". The
        // free ones are then followed to the last: they stand at exactly 300 when the draw for 300
        // comes, and at 0 after it. A row that gains or spends free gems earlier would shift that
        // split.
        for (auto [purse, count] :
            {std::pair("pruby", 2000), {"fruby", 10}, {"money", 1000000}, {"od", 1000000}})
            player["profile"][purse] = count;
        for (auto item : {"700400", "700100", "100100", "110100", "600000", "0000000010"}) {
            Json owned;
            owned["itemId"] = item;
            owned["num"] = 100;
            Json::Array& items = player["records"]["ItemList"]["list"].items();
            // Any row the new player already has goes first, or the item would have two. Erasing
            // after the push would remove the new row as well.
            std::erase_if(items, [&](const Json& other) { return other["itemId"].text() == item; });
            items.push_back(owned);
        }
        // A count above one shows whether the contents are multiplied by it. Index 1 is the second
        // row, so a new player must start with at least two presents.
        player["records"]["PlayerPresentList"]["list"].items()[1]["num"] = 2; // packs
        Json sheet = Json::parse(R"({"scratchId": "1002", "page": 1})");      // with every cell open
        // Cells are numbered from 1 to 10. This sheet is apart from 1001, which the day draws and
        // scratches, and is there for RenewScratch, whose "sheets +1" is its page going up.
        for (int cell = 1; cell <= 10; cell++) sheet["opened" + std::to_string(cell)] = true;
        player["records"]["PlayerScratchList"]["list"].add(sheet);
        // The stream is a temporary, closed at the end of this statement, so the file is complete
        // before the next request reads it.
        std::ofstream(file()) << player.write();
    }
    void TearDown() override { std::filesystem::remove_all(folder); }

    std::filesystem::path file() const { return folder / "players" / (identity["userId"].text() + ".json"); }
    // Reads the file anew each time, so the tests compare what was really saved and not what a
    // reply claims.
    Json state() const { return Json::read(file()); }

    static int64_t changesIn(const Json& state) { return state["profile"]["changes"].number(); }

    // As the client sends it who knows of that many changes. Each step is one wish of the player.
    Json ask(const Step& step, int64_t changes) {
        Json fields = Json::parse(step.asked);
        // The id is known only once a battle has started, so it cannot stand in the table. Rows
        // without the field are sent without it.
        if (fields.has("battleId")) fields["battleId"] = battleId_;
        fields["userId"] = identity["userId"];
        fields["uuId"] = identity["uuId"];
        fields["changes"] = changes;
        // The address of the step serves as its id. Sending the same row again repeats the id,
        // while two rows with equal text, such as the two exchanges of 1060 for two pieces, are
        // separate wishes.
        fields["requestId"] = std::to_string(std::uintptr_t(&step));
        Json reply = Game(world, folder).run(step.path, identity["uuId"].text(), fields);
        // Kept from whichever reply last carried one, a repeated start included, until the row
        // that ends the battle sends it. Other replies leave it alone.
        if (reply.has("battleId")) battleId_ = reply["battleId"];
        return reply;
    }

private:
    Json battleId_;
};

TEST_F(PursesTest, EachOperationChangesWhatItShouldOnce) {
    const Step* lastPayment = nullptr;
    Json lastAnswer;
    // Must be a reference: the request's id is the address of the row, and lastPayment keeps
    // pointing at it after this pass. A copy would break both.
    for (const Step& step : day) {
        const Json before = state();
        const Json answer = ask(step, changesIn(before))["success"];
        const Json after = state();
        // A mismatch does not stop the day, but later rows build on this one, so the first failure
        // reported is the one to look at.
        EXPECT_EQ(difference(pursesOf(before), pursesOf(after)), step.changes)
            << step.path << " " << step.asked << " answers " << answer.text();

        // The reply was lost, and the client asks again: at once, or when it has heard of the next payment.
        const bool isPaid = before["account"]["payments"] != after["account"]["payments"];
        // Sends the old count from before, since a client that missed the reply does not know of
        // the change.
        const Json again = ask(step, changesIn(before))["success"];
        EXPECT_EQ(difference(pursesOf(after), pursesOf(state())), "") << step.path << " once more";
        // For anything but a payment it is enough that the purses stay put; the second answer may
        // differ from the first.
        if (!isPaid) continue;
        EXPECT_EQ(again, answer) << step.path;
        if (lastPayment) {
            // This time the count is the newest one, so only the request and its order are old.
            // With the two receipts of the day, order 1 is asked for again after order 2 and must
            // get its first answer.
            EXPECT_EQ(ask(*lastPayment, changesIn(after))["success"], lastAnswer) << lastPayment->path;
            EXPECT_EQ(difference(pursesOf(after), pursesOf(state())), "")
                << lastPayment->path << " once more after " << step.path;
        }
        // Moved on only after the check above, which needs the payment before this one.
        lastPayment = &step;
        lastAnswer = answer;
    }
}

TEST_F(PursesTest, APurchaseIsDeliveredToOneAccountOnly) {
    // The changes field is unused here, as ask reads only the path and the fields. Both accounts
    // send this same object, hence the same request id and order.
    const Step purchase{"Payment/checkReceiptAndroid",
        R"({"receipt": "{\"productId\":\"yoiakari.pack.first\",\"orderId\":\"1\"}"})", ""};
    // Stops the test if it fails, since the rest means nothing unless the first account got its
    // purchase.
    ASSERT_EQ(ask(purchase, 0)["success"].number(), 1);

    // The folder and the world stay, so the order already delivered remains on record; only the
    // identity is new. This player has none of the amounts SetUp wrote.
    identity = Game(world, folder).run("Initial/makeUserData", "", {}); // a new game on the same device
    const Purses before = pursesOf(state());
    // The second account gets a different answer, 2 in place of 1, and its purses must not move.
    EXPECT_EQ(ask(purchase, 0)["success"].number(), 2);
    EXPECT_EQ(difference(before, pursesOf(state())), "");
}
