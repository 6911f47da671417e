/*
 * Exercises the client's network operations against a server on this machine, mostly through
 * ask(), which starts one operation and runs frames until it calls back. Faults are set beforehand
 * with server->order(): "lose" lets the server act but withholds the reply, "drop" keeps the
 * request from taking effect, "fail" answers with an HTTP status and "reply" serves a file for one
 * path. Checks look at the result code, the client's state in CSave and what the server has
 * stored.
 */
#include "support/LocalServer.h"
#include "support/RunUntil.h"
#include "support/SmallDisk.h"

#include "data/CData.h"
#include "data/Gacha.h"
#include "data/Shop.h"
#include "engine/World.h"
#include "engine/file/Files.h"
#include "engine/file/Preferences.h"
#include "net/CBattleResultData.h"
#include "net/CNetwork.h"
#include "net/Envelope.h"
#include "net/NetResult.h"
#include "net/NetworkTest.h"
#include "net/ServersPlayer.h"
#include "state/CLocalSave.h"
#include "state/CSave.h"
#include "unit/skills/SkillChanges.h"

namespace {

// A cue is read in pairs: the first character names a place in the template, the second the
// character of the identity that goes there. In "0001" both pairs aim at place 0, first with 'x'
// and then with 'y', so 'y' is left.
TEST(EnvelopeTest, KeysAreDerivedFromTheIdentityAndTheCue) {
    const std::string& keyTemplate = engine::Settings::text("keyTemplate");
    EXPECT_EQ(Envelope::EK("", ""), keyTemplate);
    // The later pair stands; a source beyond the identity's end begins anew.
    EXPECT_EQ(*Envelope::EK("xyz", "0001"), "y" + keyTemplate.substr(1));
    // Digits run on from 9 into letters, so 'v' is 31, the last place of the result, and 5 wraps
    // round the three characters of the identity to 5 % 3 = 2, which is 'z'.
    EXPECT_EQ(*Envelope::EK("xyz", "v5"), keyTemplate.substr(0, 31) + "z");
    // 'w' lies past the last place, "0" is half a pair and '-' is no digit, so none of them yields
    // a key.
    for (const char* broken : {"w0", "0", "0-"}) EXPECT_FALSE(Envelope::EK("xyz", broken)) << broken;
    EXPECT_FALSE(Envelope::EK("", "00"));
}

// The inputs fail at different depths, from text that is no JSON to fields of the wrong type.
// open() still returns a reply for each, so its success code can be read without a check for null.
TEST(EnvelopeTest, WhateverDoesNotDecodeIsOneFailure) {
    for (const char* text : {"", "<html>", "[]", "{}", R"({"c":"AAAA","g":"AAAA"})", R"({"c":1,"g":[]})"})
        EXPECT_EQ(Envelope::open(text)->Int("success"), -989) << text;
}

TEST_F(NetworkTest, ANewPlayerGetsAnAccountAndAllData) {
    makePlayer();
    EXPECT_TRUE(CSave::I()->isMadeUserData());
    EXPECT_GT(CSave::I()->GetCardCount(), 0);
    EXPECT_TRUE(CData::I()->getCharacterData(CSave::I()->getCardList().list.front()->tid));

    // A table that the full load leaves out comes when it is asked for, and only once.
    int calls = 0;
    for (int i = 0; i < 2; ++i)
        ask([&](auto& net, auto done) {
            net.GetSelectTemplateData({engine::nobody, [&, done] { done(++calls); }}, {"skill", "Skill"});
        });
    EXPECT_EQ(calls, 2);
    EXPECT_TRUE(CData::I()->isLoadedTemplateData("skill"));
}

// The server has made the account by then, so the client keeps it in memory and reports the failed
// write by a code of its own; saveLocalData() can store it later.
TEST_F(NetworkTest, AnAccountThatTheDeviceCannotStoreIsNoSuccess) {
    const auto make = [](auto& net, auto done) { net.RequestMakeUserData(done); };
    {
        SmallDisk disk(100);
        EXPECT_EQ(ask(make), NET_ACCOUNT_NOT_STORED);
    }
    EXPECT_TRUE(CSave::I()->isMadeUserData()); // for this run, and on the disk as soon as there is room
    EXPECT_TRUE(CSave::I()->m_localSave->saveLocalData());
}

// All operations run on one player in the order of the table, so each finds what the earlier ones
// left. A refusal by the game's rules is accepted, as long as client and server agree afterwards.
TEST_F(NetworkTest, EveryOperationIsUnderstoodAndLeavesTheGameWithTheServersData) {
    makePlayer();
    using Done = CNetwork::Done;
    // This shared pointer keeps the card alive for the reference below, which operations still use
    // after the list has been replaced.
    const auto owned = CSave::I()->getCardList().list.front(); // replies replace the list
    const CSaveCard& card = *owned;
    const std::string equip = CSave::I()->getEquipList().list.front()->id;
    const bool isLocked = CSave::I()->getEquipData(equip)->locked;
    const std::string quest = "100_010_010", battle = "100_010_010_010";
    // Passes on the result of a callback with further values.
    const auto first = [](const Done& done) { return [done](int result, const auto&...) { done(result); }; };
// The text of the call becomes the name shown in failures. The call itself runs only when the
// operation does, so arguments such as card.id are read at that moment.
#define OPERATION(call)                                                                                      \
    {                                                                                                        \
#call, [&](CNetwork& net, Done done) { (void)done; net.call; }                                               \
    }
#define REST                                                                                                 \
    { engine::nobody, first(done) }
    const std::vector<std::pair<std::string, std::function<void(CNetwork&, Done)>>> operations{
        OPERATION(GetTemplateAllData(done)),
        OPERATION(CheckTitleLoginBonus(done)),
        OPERATION(CheckHourlyData(done)),
        OPERATION(makeTransfer("Abcd1234", REST)),
        OPERATION(applyTransfer("none", "Abcd1234", done)),
        OPERATION(RecordTutorialStatus(TUTORIAL_FLAG::SCENARIO1, done)),
        OPERATION(GetScenarioData("t1", done)),
        OPERATION(AddCharaExp(card, REST)),
        OPERATION(EvolutionCharacter(card.id, done)),
        OPERATION(ReleaseCharacter("1112000110", REST)),
        OPERATION(ChangeFavorite(card, done)),
        OPERATION(LuckLevelUp(card.id, done)),
        OPERATION(MysteryLevelUp(card.id, 1, 0, done)),
        OPERATION(ChangeSkill(card.id, "110100", SKILL_TYPE::ATTACK, done)),
        OPERATION(ChangeSkillAtOnce(&card, done)),
        OPERATION(MasterSkill(&card, "110100", done)),
        OPERATION(ReinforceEquip(equip, 10, done)),
        OPERATION(EvolutionEquip(equip, {equip}, done)),
        OPERATION(ChangeEquipLock(equip, !isLocked, done)),
        OPERATION(SellEquip({equip}, done)),
        OPERATION(SellFragment({{"1311000110", 1}}, done)),
        OPERATION(StartMidmap("100_010", 1, done)),
        OPERATION(CheckRelease("100_010", REST)),
        OPERATION(StartScenario(quest, battle, "1", done)),
        OPERATION(CompleteScenario(quest, battle, "1", REST)),
        OPERATION(StartQuestScenario(quest, "1", done)),
        OPERATION(CompleteQuestScenario(quest, "1", done)),
        OPERATION(RecieveMissionReward(quest, 1, 1, REST)),
        OPERATION(GetEnemyData(battle, 1, done)),
        OPERATION(StartBattle(battle, 0, 1, done)),
        OPERATION(ContinueHealBattle(battle, 1, done)),
        OPERATION(RepairBattle(false, done)),
        OPERATION(EndBattle("{}", 1, "[true,true,true]", REST)),
        OPERATION(SkipBattle(battle, 1, 1, REST)),
        OPERATION(EndBattleLose(1, done)),
        OPERATION(ArenaTop(REST)),
        OPERATION(ArenaRivals(REST)),
        OPERATION(ArenaLog("100", 1, {engine::nobody, [done](const Vel::Value&) { done(1); }})),
        OPERATION(ArenaRanking(REST)),
        OPERATION(StartArena(1, 0, "100", "0", 0, done)),
        OPERATION(EndArena("{}", true, REST)),
        OPERATION(StartEvent("2018071700", done)),
        OPERATION(EventRanking("2018071700", done)),
        OPERATION(GetGachaDataAll(done)),
        OPERATION(GetTutorialGachaData(REST)),
        OPERATION(LotGacha("1001", GACHA_TYPE::SINGLE, REST)),
        OPERATION(PlayScratch("1001", 1, done)),
        OPERATION(RenewScratch("1001", done)),
        OPERATION(GetShopList(done)),
        OPERATION(BuyStone("1000", 1, done)),
        OPERATION(ExchangeShopItem(CTShopItem(), 1, done)),
        OPERATION(CheckPurchaseLimit(REST)),
        OPERATION(SetBirthDay(1990, 2, 30, done)),
        OPERATION(purchaseReciept("{}", done)),
        OPERATION(RecoverStamina("0", 1, done)),
        OPERATION(RecoverArenaStamina("0", 1, done)),
        OPERATION(ExtendEquipFrameNum(done)),
        OPERATION(SearchFriend("nobody", REST)),
        OPERATION(FriendRequest("nobody", done)),
        OPERATION(GetFriendProfile(CSave::I()->getUserId(), REST)),
        OPERATION(ReceiveMissinoReward("1", done)),
        OPERATION(ReceiveMissinoRewards({"1", "2"}, done)),
        OPERATION(ResetPresent(done)),
        OPERATION(RecievePresent({"1"}, {engine::nobody, [done](const auto&, int result) { done(result); }})),
        OPERATION(recordPresent(REST)),
        OPERATION(addPresentTest(done)),
        OPERATION(ChangeProfile(std::make_shared<Vel::DataStore>(Vel::DataStore{{"name", "リュカ"}}), done)),
    };
    for (const auto& [name, operation] : operations) {
        const auto result = ask(operation);
        ASSERT_TRUE(result) << name << " never answered";
        // 0 and the codes from -899 down mean that no usable reply came: elsewhere here a dropped
        // request gives 0 and an unreadable reply -989. Codes such as -1 are answers of the server
        // and pass.
        EXPECT_TRUE(*result > -899 && *result != 0) << name << ": " << *result;
        EXPECT_EQ(ServersPlayer(folder / "server").differences(), "") << "after " << name;
    }
    const ServersPlayer after(folder / "server");
    EXPECT_EQ(after.record("EquipList", equip)["locked"].asBool(), !isLocked);
    EXPECT_EQ(after.profile()["name"].asText(), "リュカ");

    EXPECT_EQ(ask([](auto& net, auto done) { net.ResetSaveData("title", done); }), 1);
    EXPECT_EQ(ServersPlayer(folder / "server").differences(), "");
}

// The server counts the victory, but its reply is lost, so the client lags behind. The same
// EndBattle sent again must bring the client up to date, and a third one must not add money
// either.
TEST_F(NetworkTest, AVictoryWhoseReplyWasLostIsPaidOnce) {
    makePlayer();
    const std::string battle = "100_010_010_010";
    const auto end = [](auto& net, auto done) {
        net.EndBattle(R"(["{\"users\":[{\"cardId\":\"1\",\"addExp\":30}]}"])", 1, "[true,true,true]",
            {engine::nobody, [done](int result, const auto&) { done(result); }});
    };
    ask([](auto& net, auto done) {
        net.CheckRelease("100_010", {engine::nobody, [done](int result, const auto&) { done(result); }});
    });
    ASSERT_EQ(ask([&](auto& net, auto done) { net.StartBattle(battle, 0, 1, done); }), 1);
    server->order("lose 1");
    EXPECT_EQ(ask(end), NET_TRANSPORT_FAILED);
    EXPECT_NE(ServersPlayer(folder / "server").differences(), "");
    EXPECT_EQ(ask(end), 1);
    EXPECT_EQ(ServersPlayer(folder / "server").differences(), "");
    const int money = CSave::I()->getMoney();
    EXPECT_EQ(ask(end), 1);
    EXPECT_EQ(CSave::I()->getMoney(), money);
}

// StartBattle may replace the pause log only once the server has confirmed the new battle. A
// dropped request has to leave the old log, which is told apart here by having no mapId.
TEST_F(NetworkTest, AStartedBattleIsKeptInPlaceOfTheOneThatWasLeft) {
    makePlayer();
    ask([](auto& net, auto done) {
        net.CheckRelease("100_010", {engine::nobody, [done](int result, const auto&) { done(result); }});
    });
    CSave::I()->setPauseLog(std::make_shared<Vel::DataStore>());
    const auto start = [](auto& net, auto done) { net.StartBattle("100_010_010_010", 0, 1, done); };
    server->order("drop 1");
    EXPECT_EQ(ask(start), 0);
    EXPECT_EQ(CSave::I()->getPauseLog()->String("mapId"), "") << "the old one can still go on";
    EXPECT_EQ(ask(start), 1);
    EXPECT_EQ(CSave::I()->getPauseLog()->String("mapId"), "100_010_010_010");
}

// Each reply names the supporter that the server accepted, and the chosen unit stays only if its
// seq matches. So 2 against 2 stays, 2 against 1 or -1 goes. Zero matches only for an NPC: another
// unit with seq 0 is removed though the numbers are equal.
TEST_F(NetworkTest, OnlyWhomTheServerAcceptsFights) {
    makePlayer();
    const auto chosen = std::make_shared<CSaveSupportUnit>();
    struct Case {
        int seq;
        bool isNpc;
        const char* accepted;
        bool fights;
    };
    for (const auto& [seq, isNpc, accepted, fights] :
        {Case{2, false, "2", true}, Case{2, false, "1", false}, Case{2, false, "-1", false},
            Case{0, true, "0", true}, Case{0, false, "0", false}}) { // a guest is no friend
        chosen->seq = seq;
        chosen->isNpc = isNpc;
        CSave::I()->SetSupportUnit(chosen);
        engine::Files::write(
            folder / "reply.json", R"({"success": -3, "supporterId": )" + std::string(accepted) + "}");
        server->order("reply Battle/StartBattle " + (folder / "reply.json").string());
        // The result is not looked at, as every reply carries -3; the supporter is settled even
        // when the start itself is refused.
        ask([](auto& net, auto done) { net.StartBattle("100_010_010_010", 0, 1, done); });
        EXPECT_EQ(CSave::I()->GetSupportUnit() != nullptr, fights) << seq << " " << isNpc << " " << accepted;
    }
}

// Browsers add an Origin header to requests that a page's script sends to another site; an order
// that carries one must be turned down with 403.
TEST_F(NetworkTest, WebPagesOrderNoFaults) {
    EXPECT_EQ(server->answerTo("fail 503 1", {{"Origin", "https://example.org"}}), 403);
}

// The reply lists version 2 before 1, and the client has to hand them over sorted by id, so that a
// caller going through the list installs 1 before 2.
TEST_F(NetworkTest, TheOldestMissingVersionIsInstalledFirst) {
    makePlayer();
    const std::string file = folder / "versions.json";
    engine::Files::write(file, R"({"success": 1, "assetVersionList": [{"id": "2"}, {"id": "1"}]})");
    server->order("reply Initial/GetAssetBundle " + file);
    std::string missing;
    ask([&](auto& net, auto done) {
        net.CheckAssetBundleVersion(ASSET_BUNDLE_TYPE::ALL,
            {engine::nobody, [&, done](int result, const std::vector<Vel::DataRef>& versions) {
                 for (const Vel::DataRef& version : versions) missing += version->String("id") + " ";
                 done(result);
             }});
    });
    EXPECT_EQ(missing, "1 2 ");
}

// The price belongs to the draw after the one just made. The string starts empty in each round, so
// a reply without an entry for 1002 fails the test.
TEST_F(NetworkTest, ADrawTellsThePriceOfTheNextStep) {
    makePlayer();
    for (const char* const price : {"200", "250"}) {
        std::string next;
        ask([&](auto& net, auto done) {
            net.LotGacha("1002", GACHA_TYPE::MULTIPLE10,
                {engine::nobody, [&, done](int result, const auto&, const CNetwork::NextDraws& steps) {
                     if (steps.contains("1002")) next = steps.at("1002").price;
                     done(result);
                 }});
        });
        EXPECT_EQ(next, price);
    }
}

TEST_F(NetworkTest, DeckChangesGoOutOnceAndComeBackStored) {
    makePlayer();
    const auto change = [](auto& net, auto done) { net.ChangeDeck(done); };
    // The fault stays armed until a request reaches the server. The first ChangeDeck sends none
    // and succeeds, the second meets the 503 and returns 0, the third gets through.
    server->order("fail 503 1");
    EXPECT_EQ(ask(change), 1); // nothing to send, so the server's fault is not met
    CSave::I()->ChangeDeckName(0, DECK_TYPE::QUEST, "夜明け組");
    EXPECT_EQ(ask(change), 0);
    EXPECT_TRUE(CSave::I()->IsDeckChanged(DECK_TYPE::QUEST)); // kept for the next attempt
    EXPECT_EQ(ask(change), 1);
    EXPECT_FALSE(CSave::I()->IsDeckChanged(DECK_TYPE::QUEST));
    EXPECT_EQ(CSave::I()->getDeck().deck.at(DECK_TYPE::QUEST)[0]->name, "夜明け組");
    CSave::I()->ChangeActiveDeckIndex(DECK_TYPE::QUEST, 1); // alone
    EXPECT_EQ(ask(change), 1);
    EXPECT_FALSE(CSave::I()->IsActiveDeckChanged());
}

// The server still counts the piece as worn, so SellEquip first sends the changed deck. If that is
// dropped, the sale fails with it, and the next attempt has to send the deck again.
TEST_F(NetworkTest, WhatWasTakenOffCanBeSoldThoughTheServerHasNotHeardOfIt) {
    makePlayer();
    const std::string piece = CSave::I()->getDeck(DECK_TYPE::QUEST, 1)->equipIds.at(0);
    CSave::I()->ChangeDeckEquip(1, DECK_TYPE::QUEST, 0, "0");
    const auto sell = [&](auto& net, auto done) { net.SellEquip({piece}, done); };
    server->order("drop 1"); // the changed deck
    EXPECT_EQ(ask(sell), NET_TRANSPORT_FAILED);
    EXPECT_EQ(ask(sell), 1);
    EXPECT_FALSE(CSave::I()->getEquipData(piece));
}

// A transfer replaces the account as a whole or not at all. If the new one cannot be stored, the
// old id stays in force, unlike a newly made account, which is used even unsaved. After a success,
// missions and pause log of the old account must be gone.
TEST_F(NetworkTest, ATransferLeavesNothingOfTheOldAccount) {
    makePlayer();
    CSave::I()->addCompleteMissionIdsLocal({"1"});
    CSave::I()->setPauseLog(Vel::C::makeDict("turn", 1));
    const std::string moved = folder / "moved.json";
    engine::Files::write(moved, R"({"success": 1, "userId": 7, "uuId": "x"})");
    const auto transfer = [](auto& net, auto done) { net.applyTransfer("code", "pass", done); };
    const int old = CSave::I()->getUserId();
    server->order("reply Initial/applyTransfer " + moved);
    {
        SmallDisk disk(100);
        EXPECT_EQ(ask(transfer), NET_ACCOUNT_NOT_STORED);
    }
    EXPECT_EQ(CSave::I()->getUserId(), old);
    server->order("reply Initial/applyTransfer " + moved);
    EXPECT_EQ(ask(transfer), 1);
    EXPECT_EQ(CSave::I()->getUserId(), 7);
    EXPECT_EQ(CSave::I()->GetDisplayId(), "");
    EXPECT_TRUE(CSave::I()->getCompletedMissionIds().empty());
    EXPECT_FALSE(CSave::I()->getPauseLog());
}

// The growth is entered ahead of the request: ten od spent, ten experience gained. When the
// request fails, AddCharaExp has to take both back, and in the same card object that the caller
// holds.
TEST_F(NetworkTest, GrowthThatNeverArrivedCostsNothing) {
    makePlayer();
    CSave& save = *CSave::I();
    const auto card = save.getCardList().list.at(0);
    const int purse = save.m_save.od, exp = card->exp;
    save.m_save.od -= 10;
    card->exp += 10;
    server->order("drop 1");
    ask([&](auto& net, auto done) {
        net.AddCharaExp(*card, {engine::nobody, [done](int result, int) { done(result); }});
    });
    EXPECT_EQ(save.m_save.od, purse);
    EXPECT_EQ(card->exp, exp);
}

// The change to the first unit is dropped on its way, then a full load puts its old skill back on
// the client. The next saveChangedSkills() must still send it along with the second unit's, so
// unsaved changes have to outlive a reload.
TEST_F(NetworkTest, SkillsOfAllChangedUnitsAreStored) {
    makePlayer();
    const auto save = [](auto&, auto done) { saveChangedSkills({engine::nobody, [done] { done(1); }}); };
    const auto takeOff = [](const std::string& card) {
        const auto owned = CSave::I()->getCardData(card);
        ASSERT_NE(owned->supportSkill, "0");
        CSave::I()->ChangeSkill(owned.get(), "0", SKILL_TYPE::SUPPORT, 0);
    };
    const auto& cards = CSave::I()->getCardList().list;
    const std::string first = cards.at(0)->id, second = cards.at(1)->id;
    takeOff(first);
    server->order("drop 1");
    ask(save);
    ask([](auto& net, auto done) { net.GetFirstAllData(done); }); // brings all units, as they were
    takeOff(second);
    ask(save);
    EXPECT_EQ(ServersPlayer(folder / "server").differences(), "");
    for (const std::string& card : {first, second})
        EXPECT_EQ(CSave::I()->getCardData(card)->supportSkill, "0");
}

// The first reply is slow, with ten lists and a text of 30 million characters; the second is short
// and ready earlier. Both set the points of event "e", to 1 and to 2. If the second overtook the
// first, the older value 1 would be written last and stay.
TEST_F(NetworkTest, RepliesAreAppliedOneAfterTheOther) {
    makePlayer();
    const auto answer = [this](const std::string& path, int points, const std::string& lists) {
        const std::string file = folder / ("answer" + std::to_string(points) + ".json");
        // The text in lists goes straight behind the number for money, so it has to be empty or
        // begin with a comma.
        engine::Files::write(file, R"({"success": 1, "userData": {"money": )" + std::to_string(points) +
                                       lists +
                                       R"(, "EventList": "{\"list\": [{\"eventId\": \"e\", \"point\": )" +
                                       std::to_string(points) + R"(}]}"}})");
        server->order("reply " + path + " " + file);
    };
    std::string lists; // a frame each
    for (const char* list :
        {"FragmentList", "PlayerGachaList", "ItemList", "PlayerShopRecords", "dailyShopCount",
            "PlayerScratchList", "DailyPlayCount", "PlayerFriendList", "PlayerPresentList", "PlayerMission"})
        lists += std::string(", \"") + list + R"(": "{\"list\": []}")";
    lists += R"(, "long": ")" + std::string(30'000'000, 'x') + '"'; // takes its time to be decoded
    answer("Shop/GetShopList", 1, lists);
    answer("Initial/CheckHourlyData", 2, "");

    int answered = 0;
    const CNetwork::Done done(engine::nobody, [&](int) { ++answered; });
    CNetwork::I()->GetShopList(done);
    CNetwork::I()->CheckHourlyData(done);
    while (answered < 2) { // the second reply is there before the first one's lists are
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
        engine::App::frame(0.02f);
    }
    EXPECT_EQ(CSave::I()->GetPlayerEventData("e")->point, 2);
}

// Callers can tell outcomes apart: 0 when the request was dropped or met status 500, -989 when a
// reply came but could not be read, and the server's own code otherwise.
TEST_F(NetworkTest, FailuresReachTheCallerByTheirKind) {
    const auto load = [](auto& net, auto done) { net.GetFirstAllData(done); };
    makePlayer();
    server->order("drop 1");
    EXPECT_EQ(ask(load), 0);
    server->order("fail 500 1");
    EXPECT_EQ(ask(load), 0);
    const std::string broken = folder / "broken.txt";
    engine::Files::write(broken, "not a reply");
    server->order("reply Initial/GetFirstAllData " + broken);
    EXPECT_EQ(ask(load), -989);
    EXPECT_EQ(ask(load), 1);

    // A value of the wrong kind makes a reply one that cannot be understood.
    using Done = CNetwork::Done;
    const auto rest = [](const Done& done) {
        return CNetwork::Answered(engine::nobody, [done](int result, auto) { done(result); });
    };
    struct Case {
        const char *path, *reply;
        std::function<void(CNetwork&, Done)> operation;
    };
    for (const auto& [path, reply, operation] : {
             Case{"Initial/applyTransfer", R"({"success": 1, "userId": "abc", "uuId": "x"})",
                 [](auto&net, auto done) { net.applyTransfer("code", "pass", done); }},
             Case{"Battle/StartBattle", R"({"success": 1, "supporterId": "x"})",
                 [](auto&net, auto done) { net.StartBattle("100_010_010_010", 0, 1, done); }},
             Case{"Arena/Top", R"({"success": 1, "detail": "{}", "basePoint": "x"})",
                 [&](auto&net, auto done) { net.ArenaTop(rest(done)); }},
         }) {
        engine::Files::write(broken, reply);
        server->order(std::string("reply ") + path + " " + broken);
        EXPECT_EQ(ask(operation), -989) << path;
    }
    // A refusal comes with null ids. These must not turn it into an unreadable reply, so the
    // result is the server's -1, and they must not overwrite the account in use.
    engine::Files::write(broken, R"({"success": -1, "userId": null, "uuId": null})");
    server->order("reply Initial/applyTransfer " + broken);
    EXPECT_EQ(ask([](auto& net, auto done) { net.applyTransfer("code", "pass", done); }), -1);
    EXPECT_TRUE(CSave::I()->isMadeUserData()) << "a refused transfer took the account away";

    // A draw that cannot be read is a failure with empty lists.
    engine::Files::write(broken, R"({"success": 1, "gotList": "{", "nextGachaData": "{}"})");
    server->order("reply Shop/Lot " + broken);
    EXPECT_EQ(ask([](auto& net, auto done) {
        net.LotGacha(
            "1001", GACHA_TYPE::SINGLE, {engine::nobody, [done](int result, auto&, auto&) { done(result); }});
    }),
        -1);
}

} // namespace
