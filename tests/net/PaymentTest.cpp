/*
 * Checks that a payment whose reply was lost is neither made twice nor hidden from the player.
 * Payments are kept as named lambdas, so that the same request can be made again. loseEach()
 * brings the player into the right situation, has the server carry out each payment while its
 * reply is lost, and lets the calling test go on in its own way. The player file that the server
 * writes shows whether a try changed anything, and ServersPlayer compares it with the client.
 */
#include "net/NetworkTest.h"
#include "net/ServersPlayer.h"

#include "data/Gacha.h"
#include "data/Shop.h"
#include "net/CBattleResultData.h"

namespace {

struct Payment {
    const char* name;
    std::function<void(CNetwork&, CNetwork::Done)> make;
};

// Passes on the result of a callback with further values.
auto resultTo(const CNetwork::Done& done) {
    return [done](int result, const auto&...) { done(result); };
}

// The lambda captures nothing, so the constants below can stand outside a test, and the arguments
// are evaluated at each try. A call with grown() therefore adds the experience and spends the od
// again every time.
#define PAYMENT(call)                                                                                        \
    {                                                                                                        \
#call, [](CNetwork & net, CNetwork::Done done) { net.call; }                                         \
    }
#define REST                                                                                                 \
    { engine::nobody, resultTo(done) }

CTShopItem goods(const char* shop, int seq) {
    CTShopItem item;
    item.id = shop;
    item.seq = seq;
    return item;
}

// Growth shows, and costs, before the server is asked.
const CSaveCard& grown(int experience) {
    CSaveCard& card = *CSave::I()->getCardData("1");
    card.addExp(experience);
    CSave::I()->useOd(experience);
    return card;
}

// These two need an arena fight that was started and a battle in progress, so loseEach() runs them
// apart from the rest.
const Payment afterAFight = PAYMENT(EndArena("[]", true, REST)),
              inABattle = PAYMENT(ContinueHealBattle("100_010_010_010", 1, done));

// Whatever else costs or brings something, in an order in which each can be done.
const Payment anywhere[] = {
    PAYMENT(ReleaseCharacter("2411000110", REST)),
    PAYMENT(SkipBattle("100_010_010_010", 1, 1, REST)),
    PAYMENT(RecieveMissionReward("100_010_010", 1, 1, REST)),
    PAYMENT(ReceiveMissinoReward("3001", done)),
    PAYMENT(ReceiveMissinoRewards({"2004", "3301"}, done)),
    PAYMENT(RecievePresent({"901"}, {engine::nobody, [done](const auto&, int result) { done(result); }})),
    PAYMENT(RecoverStamina("0", 10, done)),
    PAYMENT(RecoverArenaStamina("110100", 1, done)),
    PAYMENT(ExtendEquipFrameNum(done)),
    PAYMENT(ExchangeShopItem(goods("1010", 1), 1, done)),
    PAYMENT(BuyStone("1010", 2, done)),
    PAYMENT(LotGacha("1001", GACHA_TYPE::SINGLE, REST)),
    PAYMENT(LotGacha("1001", GACHA_TYPE::MULTIPLE10, REST)),
    PAYMENT(PlayScratch("1001", 1, done)),
    PAYMENT(AddCharaExp(grown(95000), REST)),
    PAYMENT(EvolutionCharacter("1", done)),
    PAYMENT(MasterSkill(CSave::I()->getCardData("1").get(), "101200", done)),
    PAYMENT(LuckLevelUp("1", done)),
    PAYMENT(MysteryLevelUp("1", 1, 0, done)),
    PAYMENT(ReinforceEquip("22", 5000, done)),
    PAYMENT(EvolutionEquip("22", {"16"}, done)),
    PAYMENT(SellEquip({"18", "19"}, done)),
    PAYMENT(SellFragment({{"1412000110", 1}}, done)),
};

class PaymentTest : public NetworkTest {
protected:
    void SetUp() override {
        NetworkTest::SetUp();
        makePlayer();
        std::string player = saved();
        const std::string_view od = "\"od\":5000"; // many levels cost more
        player.replace(player.find(od), od.size(), "\"od\":100000");
        // The server's file is edited, not the client's state, so that both sides have the 100000
        // after the load. It covers the 95000 that grown() spends.
        engine::Files::write(folder / "server/players/1.json", player);
        loadAll();
    }
    std::string saved() const { return engine::Files::read(folder / "server/players/1.json").value(); }
    void loadAll() {
        ASSERT_EQ(ask([](auto& net, auto done) { net.GetFirstAllData(done); }), 1);
    }
    void startBattle() {
        ASSERT_EQ(ask([](auto& net, auto done) { net.StartBattle("100_010_010_010", 0, 1, done); }), 1);
    }

    // Loses the reply to each payment, and goes on in some way.
    void loseEach(const std::function<void(const Payment&)>& goOn) {
        const auto lose = [&](const Payment& payment) {
            SCOPED_TRACE(payment.name);
            const std::string before = saved();
            server->order("lose 1");
            EXPECT_LT(ask(payment.make), 1);
            // Without this, a request that never took effect would pass as a lost reply.
            EXPECT_FALSE(saved() == before) << "nothing was paid";
            goOn(payment);
            EXPECT_EQ(ServersPlayer(folder / "server").differences(), "");
        };
        ask([](auto& net, auto done) { net.CheckRelease("100_010", REST); });
        startBattle();
        ask([](auto& net, auto done) {
            net.EndBattle(R"(["{\"users\":[{\"cardId\":\"1\"}]}"])", 1, "[true,true,true]", REST);
        });
        ask([](auto& net, auto done) { net.StartArena(1, 0, "100", "900001", 0, done); });
        lose(afterAFight);
        startBattle();
        lose(inABattle);
        for (const Payment& payment : anywhere) lose(payment);
    }
};

// Another payment goes through between the lost one and its repetition, so remembering only the
// latest request is not enough. The repetition has to succeed and leave the server's file as it
// was.
TEST_F(PaymentTest, IsMadeOnceThoughAnotherOneComesBeforeTheNextTry) {
    loseEach([&](const Payment& payment) {
        EXPECT_EQ(ask([](auto& net, auto done) { net.ReinforceEquip("11", 1, done); }), 1);
        const std::string paid = saved();
        EXPECT_GE(ask(payment.make), 1);
        EXPECT_TRUE(saved() == paid) << "it was paid twice";
    });
}

// Buying one and then two is not a repetition. The second request must fail without payment and
// bring the client up to date, since it was made without knowing that the first had gone through.
// After that the smaller amount counts as a new wish and is paid again.
TEST_F(PaymentTest, OfAnotherAmountWaitsUntilThePlayerKnowsOfTheFirst) {
    const std::pair<Payment, Payment> amounts[] = {
        {PAYMENT(ExchangeShopItem(goods("1010", 1), 1, done)),
            PAYMENT(ExchangeShopItem(goods("1010", 1), 2, done))},
        {PAYMENT(AddCharaExp(grown(500), REST)), PAYMENT(AddCharaExp(grown(900), REST))},
        {PAYMENT(SellFragment({{"1412000110", 1}}, done)), PAYMENT(SellFragment({{"1412000110", 2}}, done))},
    };
    const auto changes = [&] { return ServersPlayer(folder / "server").profile()["changes"].asNumber(); };
    for (const auto& [less, more] : amounts) {
        SCOPED_TRACE(less.name);
        server->order("lose 1");
        EXPECT_LT(ask(less.make), 1);
        const double paid = changes();
        EXPECT_LT(ask(more.make), 1);
        EXPECT_EQ(changes(), paid) << "both were paid";
        EXPECT_EQ(ServersPlayer(folder / "server").differences(), "");
        EXPECT_GE(ask(less.make), 1);
        EXPECT_GT(changes(), paid) << "the player wants it once more";
    }
}

TEST_F(PaymentTest, OfTenDrawsIsRevealedAlsoAfterASingleOne) {
    const Payment ten = PAYMENT(LotGacha("1001", GACHA_TYPE::MULTIPLE10, REST)),
                  single = PAYMENT(LotGacha("1001", GACHA_TYPE::SINGLE, REST));
    server->order("lose 1");
    EXPECT_LT(ask(ten.make), 1);
    EXPECT_EQ(ask(single.make), 1);
    // Taken after the single draw: the ten draws were already paid at the lost try and must not
    // change it any more.
    const int gems = CSave::I()->getRuby();
    EXPECT_EQ(ask(ten.make), 1);
    EXPECT_EQ(CSave::I()->getRuby(), gems) << "it was paid twice";
}

// Three tries fail in three ways, yet together with the fourth they cost 10 once. Only after a
// success is the next call a new purchase, which brings the cost to 20.
TEST_F(PaymentTest, IsMadeOnceWhateverComesInPlaceOfTheAnswer) {
    const std::string garbled = folder / "garbled.txt";
    engine::Files::write(garbled, "<html>");
    const int gems = CSave::I()->getRuby();
    const auto buy = [](auto& net, auto done) { net.ExtendEquipFrameNum(done); };
    for (const std::string& fault :
        {std::string("lose 1"), std::string("fail 500"), "reply Player/ExtendEquipFrameNum " + garbled}) {
        server->order(fault);
        EXPECT_LT(ask(buy), 1) << fault;
    }
    EXPECT_EQ(ask(buy), 1);
    EXPECT_EQ(CSave::I()->getRuby(), gems - 10);
    EXPECT_EQ(ask(buy), 1); // one more
    EXPECT_EQ(CSave::I()->getRuby(), gems - 20);
}

// A full load shows the player that 30 were spent, so the lost payment is settled with it. The
// next heal is a new one and costs another 30, 60 in all.
TEST_F(PaymentTest, IsANewOneAfterTheTitle) {
    ask([](auto& net, auto done) { net.CheckRelease("100_010", REST); });
    startBattle();
    const int gems = CSave::I()->getRuby();
    server->order("lose 1");
    EXPECT_LT(ask(inABattle.make), 1);
    loadAll();
    EXPECT_EQ(CSave::I()->getRuby(), gems - 30);
    EXPECT_EQ(ask(inABattle.make), 1);
    EXPECT_EQ(CSave::I()->getRuby(), gems - 60);
}

// The lost heal costs 30 on the server, and the end of the battle returns them. It must not then
// serve as the paid heal of the next battle, which costs 30 of its own.
TEST_F(PaymentTest, OfAHealThatWasNeverHeardOfComesBackWithTheBattlesEnd) {
    ask([](auto& net, auto done) { net.CheckRelease("100_010", REST); });
    const int gems = CSave::I()->getRuby();
    startBattle();
    server->order("lose 1");
    EXPECT_LT(ask(inABattle.make), 1);
    EXPECT_EQ(ask([](auto& net, auto done) { net.EndBattleLose(1, done); }), 1);
    EXPECT_EQ(ServersPlayer(folder / "server").differences(), "");
    EXPECT_EQ(CSave::I()->getRuby(), gems);
    startBattle();
    EXPECT_EQ(ask(inABattle.make), 1);
    EXPECT_EQ(CSave::I()->getRuby(), gems - 30) << "the next battle's is another one";
}

TEST_F(PaymentTest, AReceiptThatWasTakenIsForgottenForGood) {
    engine::Preferences::setText("Receipt", R"({"productId": "yoiakari.gem.060", "orderId": "1"})");
    // Written to the disk first, so that its absence at the end proves that the removal was saved
    // too.
    engine::Preferences::save();
    EXPECT_EQ(
        ask([](auto& net, auto done) { net.purchaseReciept(engine::Preferences::getText("Receipt"), done); }),
        1);
    EXPECT_EQ(engine::Files::read(folder / "preferences.json")->find("Receipt"), std::string::npos);
}

// Only the client starts anew and loads again; the server keeps running with the payment it has
// already made.
TEST_F(PaymentTest, ShowsAfterARestart) {
    loseEach([&](const Payment&) {
        engine::World::clear();
        startClient();
        loadAll();
    });
}

} // namespace
