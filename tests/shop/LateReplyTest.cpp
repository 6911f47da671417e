// Replies that come when the player has long gone elsewhere.
#include "support/LocalServer.h"
#include "support/RunUntil.h"
#include "support/RunningGame.h"

#include "data/Shop.h"
#include "engine/file/Preferences.h"
#include "net/CNetwork.h"
#include "shell/scenes/CInnerManager.h"
#include "shop/CShopManager.h"
#include "state/CSave.h"

using namespace engine;

namespace {

// A new player of the local server, in the shop.
struct LateReplyTest : RunningGame {
    // Optional, because it can start only after the game is set up, and has to outlast the game in
    // TearDown.
    std::optional<LocalServer> server;

    void SetUp() override {
        RunningGame::SetUp();
        // Comes before the first request, so that a receipt or player kept earlier takes no part.
        Preferences::removeAll();
        server.emplace(folder / "server");
        CData::USE_SERVER = true;
        // The player has to exist before the data can be fetched, and ask returns only once the
        // answer is there.
        ask([](CNetwork& net, CNetwork::Done done) { net.RequestMakeUserData(done); });
        ask([](CNetwork& net, CNetwork::Done done) { net.GetFirstAllData(done); });
        open("main_inner"); // a new player is led to the quests first
        CInnerManager::OpenScreen("shop");
        // The shop counts as open when its menu exists and the loading cover has faded out
        // completely.
        ASSERT_TRUE(
            runUntil([] { return overlay().Main->find("menu") && cover(*overlay().miniLoading) == 0; }));
    }
    void TearDown() override {
        RunningGame::TearDown();
        server.reset();
    }

    // Turns a request with a callback into one that waits. Only the code 1 counts as success; with
    // another one, the wait runs out and the assertion fails.
    static void ask(const std::function<void(CNetwork&, CNetwork::Done)>& operation) {
        int result = 0;
        operation(*CNetwork::I(), {nobody, [&](int code) { result = code; }});
        ASSERT_TRUE(runUntil([&] { return result == 1; }));
    }
    // False as long as there is no dialog or it has no message, so it can be polled. A part of the
    // text is enough.
    static bool hasTold(const char* text) {
        const Object* const frame = dialog();
        return frame && frame->find("Message") &&
               std::string(frame->find("Message")->get<Text>()->text).find(text) != std::string::npos;
    }
};

} // namespace

TEST_F(LateReplyTest, APurchaseArrivesAfterItsScreenHasGone) {
    // An adult has no monthly limit, so none gets in the way of the purchase.
    ask([](CNetwork& net, CNetwork::Done done) { net.SetBirthDay(1990, 1, 1, done); });
    CShopManager::I()->SelectShopBanner(CData::I()->GetShopData("1000"));
    pass(0.5f);
    const int before = CSave::I()->getRuby();
    // Holds the answer back until the shop has been left for the gallery. Meanwhile the receipt is
    // kept in the preferences, and it is cleared once the answer has been dealt with.
    server->order("delay 60000");
    CShopManager::I()->ConfirmBuyItem(CData::I()->getShopItemList("1000").front());
    pass(0.1f);
    open("gallery");
    EXPECT_NE(Preferences::getText("Receipt"), "");
    server->order("delay 0");
    ASSERT_TRUE(runUntil([] { return hasTold("アイテムを購入しました"); }));
    EXPECT_EQ(CSave::I()->getRuby(), before + 60);
    EXPECT_NE(Files::read(folder / "attribution.log")->find("shop01 120.0"), std::string::npos) << "yen";
    EXPECT_EQ(Preferences::getText("Receipt"), "");
}

TEST_F(LateReplyTest, AUnitIsNewUnlessThePlayerHadItBeforeTheReply) {
    Files::write(folder / "reply.json",
        R"({"success": 1, "userData": {"CardList": "{\"list\": [{\"id\": \"1\", \"tid\": \"1332000110\"}]}"}})");
    // The unit is new only in the first round. That reply itself puts it into the list, so the
    // same reply finds it there in the second round and tells something else.
    CSave::I()->m_save.cardList.list.clear();
    CTShopItem goods;
    goods.itemType = ITEM_TYPE::UNIT;
    goods.itemId = "1332000110";
    goods.num = 1;
    for (const char* told : {"シオン×1を受け取りました", "シオンはすでに仲間なので"}) {
        server->order("reply Shop/ExchangeShopItem " + (folder / "reply.json").string());
        CShopManager::I()->Exchange(goods, 1);
        ASSERT_TRUE(runUntil([told] { return hasTold(told); })) << told;
        // Closes the message, so that the next round can't find the old one.
        press("OK");
        pass(0.5f);
    }
}
