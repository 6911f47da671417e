/*
 * Checks the rules of the shop without a server: how long it is open, what may be spent, what the
 * exchange dialog allows and when a receipt counts as kept. setPlayer puts a player's data into
 * the save the way loaded data gets there. Tests then either call a plain function such as
 * timeLeft or heldCount, or open the shop in main_inner and let CShopManager show a dialog.
 * Dialogs are read half a second later, when they have come in, and cancelled before the next case
 * opens its own.
 */
#include "support/RunningGame.h"
#include "support/SmallDisk.h"

#include "data/Shop.h"
#include "engine/file/Preferences.h"
#include "shell/scenes/CGlobalNavigation.h"
#include "shop/CAgeConfirmDialog.h"
#include "shop/CShopExchangeDialog.h"
#include "shop/CShopExchangeNode.h"
#include "shop/CShopManager.h"
#include "shop/Goods.h"
#include "shop/PaymentController.h"
#include "state/CSave.h"
#include "toolkit/CMSG.h"
#include "toolkit/Clock.h"
#include "toolkit/DataStore.h"

using namespace engine;

namespace {

// Loads the world's tables and its messages. Some tests compare whole sentences shown to the
// player, so they depend on that content.
struct ShopTest : RunningGame {
    void SetUp() override {
        RunningGame::SetUp();
        loadFromWorld({"character", "equip", "item", "gameParams", "shop", "shopItemList"});
        CMSG::LoadMessageCsv(Files::read("world/messages/messages.csv").value());
    }
    static void setPlayer(Vel::DataStore values) {
        // Set last, so it holds even if the given values name another one.
        values.set("tutorial", 99);
        // The data is applied by a task that run starts; the short pass gives it time to take
        // effect before the test goes on.
        CSave::I()->run(CSave::I()->ApplySaveData(std::make_shared<Vel::DataStore>(std::move(values)), {}));
        pass(0.1f);
    }
};

} // namespace

TEST_F(ShopTest, TellsHowLongAShopIsOpen) {
    using namespace std::chrono;
    struct Case {
        minutes left;
        const char *inRows, *inDialogs;
    };
    for (const auto& [left, inRows, inDialogs] : {
             // 77 hours are 3 days, the rest is dropped. The 5 spare hours keep the time that the
             // test itself takes from costing a day. 1000 days are still counted, 1001 are told as
             // unlimited. Below a day, full hours count: 330 minutes are 5 hours, and 5 minutes
             // are 0. The second format pads these to two digits.
             Case{hours(3 * 24 + 5), "3日", "3日"},
             Case{hours(1000 * 24 + 5), "1000日", "1000日"},
             Case{hours(1001 * 24 + 5), "無制限", "無制限"},
             Case{minutes(330), "5時間", "05時間"},
             Case{minutes(5), "0時間", "00時間"},
         }) {
        const std::string end = Vel::formatDate(Vel::C::Now() + left, "yyyy/MM/dd HH:mm:ss");
        load("shop", R"({"id": "a", "type": 4, "end": ")" + end + "\"}");
        EXPECT_EQ(timeLeft("a", "0"), inRows);
        EXPECT_EQ(timeLeft("a", "00"), inDialogs);
    }
    load("shop", R"({"id": "a", "type": 4, "end": "2018/01/01 00:00:00"})");
    // A shop that has closed gives no text at all, unlike one in its last hour, which tells 0
    // hours.
    EXPECT_FALSE(timeLeft("a", "0"));

    // The limit of 168 hours counts from the start of the player: 12 are gone, 156 remain, which
    // are 6 full days. The end in 2099 is later and doesn't matter.
    setPlayer({{"startDate", Vel::formatDate(Vel::C::Now() - hours(12), "yyyy/MM/dd HH:mm:ss")}});
    load("shop", R"({"id": "a", "type": 1, "end": "2099/01/01 00:00:00", "limit": 168})");
    EXPECT_EQ(timeLeft("a", "0"), "6日") << "a week from the player's beginning";
}

TEST_F(ShopTest, LimitsWhatIsSpentByCompletedYears) {
    struct Case {
        const char *born, *today;
        int age;
        std::optional<int> limit;
    };
    for (const auto& [born, today, age, limit] : {
             // The day before the birthday still belongs to the year before: 15 on the 14th, 16 on
             // the 15th. The limit is 5000 at 15, 20000 from 16 to 19, and from 20 on there is
             // none, which is an empty optional and not 0.
             Case{"2002/06/15", "2018/06/14", 15, 5000},
             Case{"2002/06/15", "2018/06/15", 16, 20000},
             Case{"2002/06/15", "2022/06/14", 19, 20000},
             Case{"2002/06/15", "2022/06/15", 20, {}},
             Case{"2000/03/31", "2018/04/01", 18, 20000},
         }) {
        EXPECT_EQ(ageOf(*Vel::parseDate(born), *Vel::parseDate(today)), age) << born << " " << today;
        EXPECT_EQ(monthlyLimit(age), limit) << age;
    }
}

TEST_F(ShopTest, EachPriceIsHeldAgainstItsOwnPurse) {
    setPlayer({{"fruby", 1}, {"pruby", 2}, {"money", 4},
        {"ItemList", R"({"list": [{"itemId": "500200", "num": 5}]})"}});
    using enum ITEM_TYPE;
    // STONE counts free and paid gems together, 1 + 2 = 3, and PAID_STONE only the 2 paid ones.
    // The amounts all differ, so a mix-up of purses would show. The item id matters just for ITEM.
    for (const auto& [type, held] : {std::pair(STONE, 3), {PAID_STONE, 2}, {MONEY, 4}, {ITEM, 5}})
        EXPECT_EQ(heldCount(type, "500200"), held) << int(type);
}

TEST_F(ShopTest, ThePlateIsEmptyForWhatIsNoCurrency) {
    setPlayer({{"od", 777}, {"money", 4}});
    // Built by hand with the two children that showCurrency fills, so no screen is needed.
    Object& plate = Object::create("plate");
    const Text &num = Object::create("num", &plate).add<Text>(),
               &name = Object::create("Text", &plate).add<Text>();
    CTShop shop;
    // Money comes first, so the second round has to clear its texts. The expected " " is only the
    // space between two empty ones: the 777 must not appear.
    for (const auto& [type, shown] : {std::pair(ITEM_TYPE::MONEY, "4 ゴールド"), {ITEM_TYPE::OD, " "}}) {
        shop.currency = int(type);
        showCurrency(plate, shop);
        EXPECT_EQ(std::string(num.text) + " " + std::string(name.text), shown);
    }
}

TEST_F(ShopTest, ExchangesNoMoreThanIsLeftAndCanBePaid) {
    open("main_inner", sceneParams({{"startActiveName", std::string("shop")}}));
    struct Case {
        // A most of 0 means that there is no limit. atOnce is the expected end of the slider.
        int most, bought, price, held;
        ITEM_TYPE currency;
        float atOnce;
        const char* notice; // the one that is seen
        bool canGoOn;
    };
    constexpr auto MEDAL = ITEM_TYPE::ITEM, GEM = ITEM_TYPE::STONE;
    for (const Case& each : {
             // The slider ends at the smaller of what is left and what can be paid: 5 - 4 = 1, or
             // 30 / 10 = 3. Without a limit, 1000 / 5 = 200 is cut to 99. It never falls below 1,
             // even if nothing can be bought. A price of 0 sets no bound of its own, so the gift
             // goes up to 5.
             Case{5, 0, 10, 100, MEDAL, 5, "exchange", true}, Case{5, 4, 10, 100, MEDAL, 1, "exchange", true},
             Case{5, 0, 10, 30, MEDAL, 3, "exchange", true}, Case{0, 7, 5, 1000, MEDAL, 99, "exchange", true},
             Case{5, 1, 10, 0, MEDAL, 1, "shortage", false},
             Case{5, 0, 10, 0, GEM, 1, "shortage", true}, // to where there are gems
             Case{5, 5, 10, 100, MEDAL, 1, "finished", true},
             Case{5, 0, 0, 0, MEDAL, 5, "exchange", true}, // a gift
         }) {
        SCOPED_TRACE(testing::Message() << each.most << " " << each.bought << " " << each.price);
        // The same amount is put where the currency of the case is looked up: into the free gems
        // or into the items.
        setPlayer({{"fruby", each.currency == GEM ? each.held : 0},
            {"ItemList", R"({"list": [{"itemId": "500200", "num": )" + std::to_string(each.held) + "}]}"},
            {"PlayerShopRecords",
                R"({"list": [{"shopId": "1040", "seq": 1, "num": )" + std::to_string(each.bought) + "}]}"}});
        CTShopItem goods;
        goods.id = "1040";
        goods.seq = 1;
        goods.itemType = ITEM_TYPE::MONEY;
        goods.num = 10;
        goods.maxExchangeNum = each.most;
        goods.material = {{int(each.currency), "500200", each.price}};

        CShopManager::I()->ShowExchangePopup(goods);
        pass(0.5f);
        auto& shown = *dialog()->parent()->get<CShopExchangeDialog>();
        EXPECT_EQ(shown.Slider->max, each.atOnce);
        // Exactly one of the four notices may be seen, so the others are checked to be hidden.
        for (const char* notice : {"exchange", "present", "shortage", "finished"})
            EXPECT_EQ(dialog()->find("notices")->find(notice)->isActive(), notice == std::string(each.notice))
                << notice;
        EXPECT_EQ(shown.ExchangeButton->isInteractable(), each.canGoOn);
        // Less can be chosen only where an exchange is possible in the first place.
        EXPECT_EQ(shown.MinusButton->isInteractable(), each.notice == std::string("exchange"));

        shown.Slider->setValue(99); // never beyond
        EXPECT_EQ(std::string(shown.ExchangeNumText->text), std::to_string(int(each.atOnce)));
        // The dialog has to be gone before the next round, or dialog() could find the old one.
        shown.Cancel();
        pass(0.5f);
    }
}

TEST_F(ShopTest, WhoLacksAnotherPriceIsNotToldToLackTheFirstOne) {
    open("main_inner", sceneParams({{"startActiveName", std::string("shop")}}));
    setPlayer({{"pruby", 0}, {"fruby", 500}, {"ItemList", R"({"list": []})"}});
    CTShopItem goods;
    goods.itemType = ITEM_TYPE::MONEY;
    // Two prices at once: the 100 gems can be paid, the two items can't, as the list of items is
    // empty.
    goods.material = {{int(ITEM_TYPE::STONE), "", 100}, {int(ITEM_TYPE::ITEM), "600100", 2}};
    CShopManager::I()->ShowExchangePopup(goods);
    pass(0.5f);
    auto& shown = *dialog()->parent()->get<CShopExchangeDialog>();
    const auto& left = *shown.PossessionNum->find("PostNum")->get<Text>();
    // 500 - 100 gems are left, so this price keeps its normal colour although the exchange as a
    // whole is impossible.
    EXPECT_EQ(left.text, "400");
    EXPECT_EQ(left.color, Color::rgb(0x3a2418)); // red is what is missing
    // A lack of gems alone leaves the button open to lead to where they are sold; here an item is
    // missing, so it is closed.
    EXPECT_FALSE(shown.ExchangeButton->isInteractable()) << "gems would not help";
}

TEST_F(ShopTest, AUnitThatThePlayerHasBecomesFragments) {
    open("main_inner", sceneParams({{"startActiveName", std::string("shop")}}));
    // Gives the player a single unit and enough money, so that only the units decide about the
    // notice.
    const auto own = [](const char* unit) {
        setPlayer(
            {{"money", 9}, {"CardList", R"({"list": [{"id": "1", "tid": ")" + std::string(unit) + "\"}]}"}});
    };
    struct Case {
        const char* unit;
        int num;
        const char* notice;
    };
    // The goods are unit 1332000110. Owning 1332000120 counts as having the same character, so
    // both become fragments. With another character, one of two is new and the second becomes
    // fragments, while a single one is just exchanged.
    for (const auto& [unit, num, notice] : {
             Case{"1332000120", 2, "すでに仲間なので、記憶になります"},
             Case{"1412000110", 2, "二人目からは記憶になります"},
             Case{"1412000110", 1, "交換した品は元にもどせません"},
         }) {
        own(unit);
        CTShopItem goods;
        goods.itemType = ITEM_TYPE::UNIT;
        goods.itemId = "1332000110";
        goods.num = num;
        goods.material = {{int(ITEM_TYPE::MONEY), "", 1}};
        CShopManager::I()->ShowExchangePopup(goods);
        pass(0.5f);
        // The visible texts are joined, so a second notice showing along with the right one fails
        // the comparison too.
        std::string seen;
        for (const auto* text : dialog()->find("notices")->allBelow<Text>())
            if (text->object().isActive()) seen += text->text;
        EXPECT_EQ(seen, notice);
        dialog()->parent()->get<CShopExchangeDialog>()->Cancel();
        pass(0.5f);
    }
}

TEST_F(ShopTest, AnotherShopOpensWhileTheFirstStillSlidesOut) {
    open("main_inner", sceneParams({{"startActiveName", std::string("shop")}}));
    const auto openShop = [] { CShopManager::I()->SelectShopBanner(CData::I()->GetShopData("1010")); };
    openShop();
    pass(0.5f);
    CGlobalNavigation::I()->Back();
    // Shorter than the slide, so the first list is still on its way out when the shop is opened
    // again. Its end must neither hide nor move the new list.
    pass(0.1f);
    openShop();
    pass(0.5f);
    const Object* const goods = overlay().Main->find("goods");
    ASSERT_TRUE(goods);
    EXPECT_TRUE(goods->isActive());
    EXPECT_EQ(goods->position().x, 0);
    EXPECT_EQ(goods->getBelow<CShopExchangeNode>()->object().name(), "星灯のしずく") << "the first one";
}

TEST_F(ShopTest, ThePlateKeepsToTheCurrencyOfTheShop) {
    open("main_inner", sceneParams({{"startActiveName", std::string("shop")}}));
    // Different amounts, so the number on the plate tells which currency it shows.
    setPlayer({{"fruby", 7}, {"money", 5}});
    CShopManager::I()->SelectShopBanner(CData::I()->GetShopData("1010")); // for gems
    CTShopItem goods;
    // The goods name money, while the shop sells for gems. The plate has to stay with the shop and
    // show 7, not 5.
    goods.type1 = int(ITEM_TYPE::MONEY);
    CShopManager::I()->Exchange(goods, 1); // there is no server, which shows just the same
    pass(0.5f);
    EXPECT_EQ(overlay().Main->find("goods/base/num")->get<Text>()->text.get(), "7");
}

TEST_F(ShopTest, WhatCameBeyondTheLimitLeavesNoneLeft) {
    // 2 - 3 would be -1; what is told stops at 0.
    setPlayer({{"PlayerShopRecords", R"({"list": [{"shopId": "1040", "seq": 1, "num": 3}]})"}});
    CTShopItem goods;
    goods.id = "1040";
    goods.seq = 1;
    goods.maxExchangeNum = 2;
    EXPECT_EQ(timesLeft(goods), "0");
}

// Without a server, no receipt is answered here.
TEST_F(ShopTest, TakesAPurchaseFromTheStoreOnlyWhenItsReceiptIsKept) {
    auto& payment = *PaymentController::I();
    const auto deliver = [&](const std::string& receipt) {
        return payment.ProcessPurchase({.id = "gem", .receipt = receipt});
    };
    const auto kept = [] { return Preferences::getText("Receipt"); };
    Preferences::remove("Receipt");

    // An empty text, a broken one, one without a payload and one with an empty payload: none of
    // them can be kept, so the purchase stays pending and the preferences stay empty.
    for (const char* unreadable : {"", "{", "{}", R"({"Payload": ""})"})
        EXPECT_EQ(deliver(unreadable), PurchaseResult::Pending) << unreadable;
    EXPECT_EQ(kept(), "");
    {
        // There is no space on the disk until the end of this block, so the receipt can't be
        // written and the purchase must not be completed: the store would then never deliver it
        // again.
        SmallDisk disk(0);
        EXPECT_EQ(deliver(R"({"Payload": "first"})"), PurchaseResult::Pending);
    }
    EXPECT_EQ(
        deliver(R"({"Payload": "first"})"), PurchaseResult::Complete); // once more, and now there is space
    // Only one receipt is kept at a time. The second purchase waits rather than replace the first,
    // whose receipt would be lost.
    EXPECT_EQ(deliver(R"({"Payload": "second"})"), PurchaseResult::Pending);
    EXPECT_EQ(kept(), "first");
    // Clears the place as an answered receipt would, after which the waiting purchase goes through
    // when it is delivered again.
    Preferences::remove("Receipt");
    EXPECT_EQ(deliver(R"({"Payload": "second"})"), PurchaseResult::Complete);
    EXPECT_EQ(kept(), "second");
}
