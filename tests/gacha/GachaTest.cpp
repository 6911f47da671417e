/*
 * Checks the gacha from price to prize: what a draw costs, which question or refusal it brings,
 * how its results are shown and where its scratch cards lead. The fixture loads the tables and
 * messages of the world, and the tests lay player data over them through setPlayer. Whether that
 * happens before or after a screen opens decides if the screen finds the data or has to catch up
 * with it. Where requests matter, a LocalServer is told its answers beforehand and
 * CData::USE_SERVER is switched on.
 */
#include "support/LocalServer.h"
#include "support/RunUntil.h"
#include "support/RunningGame.h"

#include "data/Gacha.h"
#include "engine/steps/Onlooker.h"
#include "engine/ui/Button.h"
#include "gacha/CGachaCheckUnit.h"
#include "gacha/CGachaManager.h"
#include "gacha/CGachaResult.h"
#include "gacha/DrawnThing.h"
#include "gacha/GachaOffer.h"
#include "gacha/scratch/CScratch.h"
#include "gacha/scratch/CScratchItemListNode.h"
#include "gacha/scratch/CScratchManager.h"
#include "gacha/scratch/ChanceTime.h"
#include "gacha/summoning/CGachaEffectManager.h"
#include "shell/scenes/CInnerManager.h"
#include "state/CSave.h"
#include "toolkit/CMSG.h"
#include "toolkit/Clock.h"
#include "toolkit/DataStore.h"

using namespace engine;

namespace {

struct GachaTest : RunningGame {
    void SetUp() override {
        RunningGame::SetUp();
        loadFromWorld({"character", "equip", "item", "gameParams", "gachaInfo", "gachaData", "scratchInfo"});
        CMSG::LoadMessageCsv(Files::read("world/messages/messages.csv").value());
    }
    // Feeds the values in the way of saved data that arrives, then lets the game run a moment. The
    // tutorial value is set here last, so one given by a caller would be overwritten.
    static void setPlayer(Vel::DataStore values) {
        values.set("tutorial", 99);
        CSave::I()->run(CSave::I()->ApplySaveData(std::make_shared<Vel::DataStore>(std::move(values)), {}));
        pass(0.1f);
    }
    // The list is JSON held as a string inside the data. For "1002" and 2 times it holds one row
    // with gachaId "1002" and numberOfPurchases 2, so each call describes a single kind of draw.
    static void setDrawn(const char* gachaId, GACHA_TYPE type, int times) {
        setPlayer({{"PlayerGachaList", R"({"list": [{"gachaId": ")" + std::string(gachaId) +
                                           R"(", "type": )" + std::to_string(int(type)) +
                                           R"(, "numberOfPurchases": )" + std::to_string(times) + "}]}"}});
    }
    static void openScreen() {
        open("main_inner", sceneParams({{"startActiveName", std::string("gacha")}}));
        // The news may open along with the screen. Left there, it would be what dialog() finds in
        // place of the question under test. Its parent goes too, so nothing of it stays behind.
        if (Object* news = dialog()) news->parent()->destroy();
    }
    // As the results of a draw lead back to it.
    static void openListAt(const char* gachaId) {
        open("main_inner",
            sceneParams({{"startActiveName", std::string("gacha")}, {"gachaId", std::string(gachaId)},
                {"gachaType", 1}, {"gotList", std::vector{CTGachaResult{.contentId = "1341000110"}}}}));
        // The one result in gotList is there to bring up this dialog. Closing it uncovers the list
        // at the wanted gacha.
        overlay().Modal->getBelow<CGachaResult>()->CloseSelf();
        pass(0.5f);
    }
    // Gives an empty string both without a dialog and without such a part in it, so it can be
    // polled while a dialog is still to come.
    static std::string written(const char* text) {
        const Object* shown = dialog() ? dialog()->find(text) : nullptr;
        return shown ? std::string(shown->get<Text>()->text) : "";
    }
};

CTGachaResult unit(const char* id, bool isNew = false) {
    return {.contentId = id, .type = DRAWN_UNIT, .isNew = isNew};
}
constexpr const char *SSR = "1311000110", *N = "1341000110";

} // namespace

TEST_F(GachaTest, PricesFollowTheDrawsThatWereMade) {
    struct Case {
        const char* gacha;
        GACHA_TYPE type;
        int drawn, price;
        const char* step;
    };
    // The plain gacha keeps its price of 300 after nine draws. The one in steps goes from 150 to
    // 250, and after seven draws it stays at step 5 instead of counting on to 8.
    for (const auto& [gacha, type, drawn, price, step] : {
             Case{"1001", GACHA_TYPE::SINGLE, 0, 0, ""}, // the first one is free
             Case{"1001", GACHA_TYPE::SINGLE, 1, 30, ""},
             Case{"1001", GACHA_TYPE::MULTIPLE10, 9, 300, ""},
             Case{"1002", GACHA_TYPE::MULTIPLE10, 0, 150, " ステップ1"},
             Case{"1002", GACHA_TYPE::MULTIPLE10, 2, 250, " ステップ3"},
             Case{"1002", GACHA_TYPE::MULTIPLE10, 7, 250, " ステップ5"},
         }) {
        setDrawn(gacha, type, drawn);
        const auto offer = offerOf(gacha, type);
        // The offer is dereferenced next, so a missing one has to end the test here.
        ASSERT_TRUE(offer);
        EXPECT_EQ(offer->price, price) << gacha << " after " << drawn;
        EXPECT_EQ(offer->step, step) << gacha << " after " << drawn;
    }
    // No offer comes back for a kind of draw that the gacha lacks, nor for an unknown gacha.
    EXPECT_FALSE(offerOf("1002", GACHA_TYPE::SINGLE));
    EXPECT_FALSE(offerOf("gone", GACHA_TYPE::SINGLE));
}

TEST_F(GachaTest, EachCurrencyHasItsOwnBalance) {
    // The amounts differ so that a mix-up shows. STONE is the sum of both kinds, 1 + 2 = 3, which
    // none of the others has.
    setPlayer({{"fruby", 1}, {"pruby", 2}, {"friendPoint", 4}, {"money", 5},
        {"ItemList", R"({"list": [{"itemId": "700100", "num": 6}]})"}});
    CTGachaData draw;
    draw.itemId = "700100";
    using enum GACHA_CURRENCY_TYPE;
    for (const auto& [currency, balance] :
        {std::pair(STONE, 3), {PAID_STONE, 2}, {FREE_STONE, 1}, {FRIEND_POINT, 4}, {MONEY, 5}, {ITEM, 6}}) {
        // The offer below points at this same draw, so changing the currency here is enough for
        // each round.
        draw.currencyType = currency;
        EXPECT_EQ((GachaOffer{&draw, 0, ""}.balance()), balance) << int(currency);
    }
}

TEST_F(GachaTest, AsksBeforeItPaysAndTellsWhatIsMissing) {
    std::string gachas = worldTable("gachaInfo");
    // Replaces the first such date in the text by one of the same length. Were the date gone from
    // the table, find would give npos and replace would throw.
    gachas.replace(gachas.find("2037/11/30"), 10, "2018/11/30"); // that of 1006 is over
    CData::I()->loadTable("gachaInfo", gachas);
    openScreen();
    struct Case {
        const char *draw, *title;
        int gems;
    };
    // A draw is named by its gacha and its type, so "1001_2" is type 2 of gacha 1001. With 300
    // gems its price is just met and the question comes; with 299 the notice about missing gems
    // takes its place. An unknown type such as 9 is answered like a gacha that is over.
    for (const auto& [draw, title, gems] : {
             Case{"1001_2", "宵灯りの召喚", 300},
             Case{"1001_2", "灯石不足", 299},
             Case{"1003_2", "有償灯石不足", 999}, // those were free ones
             Case{"1004_1", "フレンドポイント不足", 0},
             Case{"1005_1", "期間外", 0}, // no ticket for it
             Case{"1001_9", "期間外", 0},
             Case{"1006_1", "期間外", 999},
         }) {
        setPlayer({{"fruby", gems}, {"pruby", 0}, {"friendPoint", 99}});
        CGachaManager::I()->LogGacha(draw);
        CGachaManager::I()->LogGacha("1001_1"); // not while the first question is open
        pass(0.5f);
        EXPECT_EQ(written("Title"), title) << draw;
        // A question offers "No", a mere notice just "OK". Declining keeps the draw from being
        // sent, and the check below then finds a dialog if the second call had queued one.
        press(dialog()->find("No") ? "No" : "OK");
        pass(0.5f);
        EXPECT_FALSE(dialog()) << draw;
    }
}

TEST_F(GachaTest, TheFirstDrawIsAGiftWhateverItCosts) {
    openScreen();
    // With this flag no balance is looked at and no question asked. Without it the same draw ends
    // in "期間外", as the test of the questions shows.
    CSave::I()->UpdateLocalTutorialFlag(TUTORIAL_FLAG::GACHA_DRAW2);
    CGachaManager::I()->LogGacha("1005_1"); // for a ticket that the player hasn't got
    pass(0.5f);
    EXPECT_EQ(written("Title"), "通信エラー"); // it was sent, though there is no server
}

TEST_F(GachaTest, ADrawThatIsRefusedBringsTheListUpToDate) {
    LocalServer server(folder / "server");
    Files::write(folder / "reply.json", R"({"success": -1})");
    openScreen();
    // Switched on after the screen has opened, so that opening it needs no answer from the server.
    CData::USE_SERVER = true;
    // The first round leaves the gift unused and the price at 0. In the second the saved count has
    // moved to 1 while the error is on the screen, so the list must show 30 once the error is
    // closed.
    for (const auto& [drawn, price] : {std::pair(0, "0"), {1, "30"}}) {
        server.order("reply Shop/Lot " + (folder / "reply.json").string());
        CGachaManager::I()->LogGacha("1001_1");
        press("Yes");
        ASSERT_TRUE(runUntil([] { return written("Title") == "通信エラー"; }));
        setDrawn("1001", GACHA_TYPE::SINGLE, drawn); // as after a reply that was lost
        press("OK");
        pass(0.5f);
        const Object* shown = Object::findAnywhere("1001/Btns/Btn1/Price");
        ASSERT_TRUE(shown);
        EXPECT_EQ(shown->get<Text>()->text.get(), price);
    }

    // Enough for the question to come, so the draw is still open when it is asked and closed when
    // it is confirmed.
    setPlayer({{"fruby", 30}});
    CGachaManager::I()->LogGacha("1006_1");
    std::string gachas = worldTable("gachaInfo");
    gachas.replace(gachas.find("2037/11/30"), 10, "2018/11/30"); // it ends while the question is open
    CData::I()->loadTable("gachaInfo", gachas);
    press("Yes");
    pass(0.5f);
    EXPECT_EQ(written("Title"), "期間外");
    // The ended gacha stays in the list behind the notice. Closing the notice is what builds the
    // list anew, without 1006 but still with 1001.
    EXPECT_TRUE(Object::findAnywhere("1006/Btns"));
    press("OK");
    pass(0.5f);
    EXPECT_FALSE(Object::findAnywhere("1006/Btns"));
    EXPECT_TRUE(Object::findAnywhere("1001/Btns"));
}

TEST_F(GachaTest, TheLookOfADrawHintsAtWhatIsRare) {
    // The look is drawn by chance, so one try would prove little. For common things no try may
    // hint at anything.
    for (int i = 0; i < 50; ++i) {
        const auto common =
            CGachaEffectManager::chooseLook({unit(N), {.contentId = "100100", .type = DRAWN_ITEM}});
        EXPECT_EQ(common.servant, 0);
        EXPECT_EQ(common.flash, 0);
    }
    std::set<int> looks;
    // Stops as soon as the three looks have been seen. Look 0 is among them, so even two rare
    // units don't always give themselves away. The limit of 2000 tries, two seconds of game time,
    // keeps a look that fails to come from hanging the test.
    for (int i = 0; i < 2000 && looks.size() < 3; ++i) {
        looks.insert(CGachaEffectManager::chooseLook({unit(SSR), unit(SSR)}).servant);
        Time::advance(0.001f); // this chance goes by the clock
    }
    EXPECT_EQ(looks, (std::set{0, 1, 2}));
}

TEST_F(GachaTest, EachThingHasItsBookAndItsReveal) {
    struct Case {
        CTGachaResult drawn;
        int book;
        const char* reveal;
    };
    // The type decides as well as the id. The id of the rare unit gives book 3 and its own reveal
    // when drawn as a unit, but book 1 and the plain reveal when drawn as an item. A unit that is
    // not in the tables falls back to the lowest of both.
    for (const auto& [drawn, book, reveal] : {
             Case{unit(SSR), 3, "05_ssr_chara"},
             Case{unit("gone"), 0, "00_n_chara"},
             Case{{.contentId = "1001005", .type = DRAWN_EQUIPMENT}, 0, "00_n_chara"},
             Case{{.contentId = SSR, .type = DRAWN_ITEM}, 1, "00_n_chara"}, // fragments of a unit
             Case{{.contentId = "100100", .type = DRAWN_ITEM}, 0, "00_n_chara"},
         }) {
        EXPECT_EQ(bookOf(drawn), book) << drawn.contentId;
        EXPECT_EQ(revealOf(drawn), reveal) << drawn.contentId;
    }
}

TEST_F(GachaTest, TheResultTellsOnceThatAUnitIsNew) {
    openScreen();
    // Both copies come marked as new, yet after the first one the player has the unit.
    ShowGachaResultDialog({unit(SSR, true), unit(SSR, true)}, "1001_2", {});
    pass(1);
    int marks = 0;
    // Icons without a mark are passed over, and a hidden mark adds 0, so the sum counts the marks
    // that can be seen.
    for (const Object* icon : Object::findAnywhere("Results")->children())
        if (const Object* mark = icon->find("isNew")) marks += mark->isActive();
    EXPECT_EQ(marks, 1);
}

TEST_F(GachaTest, TenAreDrawnOnceMoreForThePriceThatIsDue) {
    openScreen();
    // One draw made means that step 2 is due. Its price of 200 differs from the 150 already paid
    // and the 250 of step 3, so an offer that is a step off would show.
    setDrawn("1002", GACHA_TYPE::MULTIPLE10, 1);
    ShowGachaResultDialog(std::vector(10, unit(N)), "1002_2", {});
    const Object* const price = Object::findAnywhere("Btn2/Price");
    ASSERT_TRUE(price);
    EXPECT_EQ(price->get<Text>()->text.get(), "200");
}

TEST_F(GachaTest, ResultsLeadBackToTheirDrawInTheList) {
    openListAt("1004");
    // That the button exists is not enough: the list has to stand so that it can be touched.
    EXPECT_TRUE(Onlooker::isReachable(*Object::findAnywhere("1004/Btns/Btn1")));
}

TEST_F(GachaTest, APageTellsWhatItsDrawsBringAndTake) {
    // Opening the list uses up some of the 65 seconds. The check for "1:0" leaves room for that,
    // as it holds from 1:05 down to 1:00.
    const auto soon = Vel::C::Now() + std::chrono::seconds(65);
    setPlayer({{"PlayerScratchList", R"({"list": [{"scratchId": "1001", "chanceTimeLimit": ")" +
                                         Vel::formatDate(soon, "yyyy/MM/dd HH:mm:ss") + "\"}]}"}});
    openListAt("1001");
    const auto text = [](const char* place) { return Object::findAnywhere(place)->get<Text>()->text.get(); };
    EXPECT_EQ(text("1003/Btns/Btn2/currencyName"), "灯石(有償)");
    EXPECT_EQ(text("1001/Btns/Btn2/currencyName"), "") << "the icon says it";
    // A period is shown for 1006 but not for 1001, so the label depends on the gacha.
    EXPECT_TRUE(Object::findAnywhere("1006/gachaLimit/GachaPeriod"));
    EXPECT_FALSE(Object::findAnywhere("1001/gachaLimit/GachaPeriod"));
    const ChanceTime& time = *Object::findAnywhere("1001/ScratchInfo")->getBelow<ChanceTime>();
    EXPECT_TRUE(time.object().find("frame/Text")->get<Text>()->text.get().starts_with("1:0"));
    Object::findAnywhere("1001/pickup")->getBelow<CGachaCheckUnit>()->Select();
    EXPECT_EQ(text("Status/Lv/Text"), "40/40") << "as it is when grown";
}

TEST_F(GachaTest, TheLastScratchLeadsBackToTheList) {
    // One scratch is left, so the reply below, with a count of 0, uses up the card.
    setPlayer({{"PlayerScratchList", R"({"list": [{"scratchId": "1001", "scratchCount": 1}]})"}});
    open("scratch", sceneParams({{"gachaId", std::string("1001")}}));
    LocalServer server(folder / "server");
    CData::USE_SERVER = true;
    // The inner list is a string within the reply, hence its escaped quotes. It tells that cell 1
    // is open and that no scratch remains.
    Files::write(folder / "reply.json", R"({"success": 1, "userData": {"PlayerScratchList":
        "{\"list\": [{\"scratchId\": \"1001\", \"scratchCount\": 0, \"id1\": 1, \"opened1\": true}]}"}})");
    server.order("reply Shop/PlayScratch " + (folder / "reply.json").string());
    CScratch& card = *overlay().Main->getBelow<CScratch>();
    card.scratch(0); // chooses the cell
    // The second touch of the same cell is the one that scratches it and asks the server.
    card.scratch(0);
    ASSERT_TRUE(runUntil([] { return dialog() && dialog()->find("close"); }));
    press("close");
    EXPECT_TRUE(runUntil([] { return activeScene() == "main_inner"; }));
}

// The connection is gone: neither the card can be renewed, nor the list asked for.
TEST_F(GachaTest, ASheetThatCannotBeRenewedLeadsBackToTheList) {
    setPlayer({{"PlayerScratchList",
        R"({"list": [{"scratchId": "1001", "scratchCount": 2, "id1": 10, "opened1": true}]})"}});
    LocalServer server(folder / "server");
    // More requests are dropped than the test should need, so both the renewal and the list after
    // it fail.
    server.order("drop 9");
    CData::USE_SERVER = true;
    open("scratch", sceneParams({{"gachaId", std::string("1001")}}));
    press("OK"); // the jackpot ends the sheet
    ASSERT_TRUE(runUntil([] { return dialog() && dialog()->find("OK"); }));
    press("OK"); // it failed
    EXPECT_TRUE(runUntil([] { return Object::findAnywhere("1001/Btns/Btn1"); }));
    EXPECT_EQ(activeScene(), "main_inner");

    // It is back, and so is the card with the next visit.
    Files::write(folder / "reply.json", R"({"success": 1})");
    // Some of the nine drops may still be waiting. They are taken back first, or they could
    // swallow the request that is to be answered.
    server.order("clear");
    server.order("reply Shop/GetGachaData " + (folder / "reply.json").string());
    // The gacha is left for another screen first, so that coming back to it counts as a new visit,
    // which leads on to the open card.
    for (const char* screen : {"option", "gacha"}) {
        pass(1);
        CInnerManager::OpenScreen(screen);
    }
    EXPECT_TRUE(runUntil([] { return activeScene() == "scratch"; }));
}

TEST_F(GachaTest, ADrawWithoutResultsLeadsBackAtOnce) {
    // The list is there but empty, which differs from not being given: the scene must neither play
    // anything nor wait for a touch.
    open("gacha", sceneParams({{"gotList", std::vector<CTGachaResult>()}, {"gachaId", std::string("1001")},
                      {"gachaType", 1}}));
    pass(3);
    EXPECT_EQ(activeScene(), "main_inner");
    EXPECT_FALSE(Object::findAnywhere("Results")); // nothing to show
}

TEST_F(GachaTest, ScratchesOfARemovedCardLeadNowhere) {
    // Three scratches are left, but the tables know no such card, so there is no sheet to offer.
    setPlayer({{"PlayerScratchList", R"({"list": [{"scratchId": "gone", "scratchCount": 3}]})"}});
    EXPECT_FALSE(sheetToScratch());
    open("scratch", sceneParams({{"gachaId", std::string("1001")}, {"gotFragments", 1}}));
    pass(3);
    EXPECT_EQ(activeScene(), "main_inner");
    EXPECT_EQ(scenes().getSceneParams()->number("gotFragments"), 1); // and are still to be explained
}

TEST_F(GachaTest, NoCellIsScratchedTwice) {
    // The prize 999 is not in the table. The cell must be closed because of its opened flag, not
    // because a prize was found for it.
    setPlayer({{"PlayerScratchList",
        R"({"list": [{"scratchId": "1001", "scratchCount": 2, "id1": 999, "opened1": true}]})"}});
    open("scratch", sceneParams({{"gachaId", std::string("1001")}}));
    const auto canScratch = [](const char* cell) {
        return Object::findAnywhere(std::string("Items/") + cell + "/button")
            ->get<Button>()
            ->isInteractable();
    };
    EXPECT_FALSE(canScratch("1")); // though its prize is no longer known
    EXPECT_TRUE(canScratch("2"));
}

TEST_F(GachaTest, ThePrizesOfTheLastSheetStayForLaterOnes) {
    // A heading is a row like the others, with its words in the id. Row 0 is the heading of the
    // first sheet, rows 1 to 10 are its prizes, and row 11 heads those of the second sheet and
    // later ones.
    const ListItems rows = rewardRows(CData::I()->getScratchInfo("1001"));
    const auto text = [&](size_t row) { return rows.at(row).as<const CTScratchInfo>()->id; };
    EXPECT_EQ(text(0), "1枚目報酬");
    EXPECT_EQ(text(11), "2枚目以降報酬");
    EXPECT_EQ(rewardRows(CData::I()->getScratchInfo("1002")).size(), 10u); // one sheet needs no heading
}

TEST_F(GachaTest, SkippingStopsAtWhoeverIsNewAndRare) {
    // The order matters: skipping has to pass the common unit though it is new, stop at the first
    // rare one, and pass that one's second copy though it is marked as new too.
    const std::vector<CTGachaResult> drawn{unit(N, true), unit(SSR, true), unit(SSR, true), unit(N)};
    open("gacha", sceneParams({{"gotList", drawn}, {"gachaId", std::string("1001")}, {"gachaType", 2}}));
    // Runs the game in steps of 0.1 seconds, for at most 20 seconds, until the condition holds.
    const auto await = [](const auto& holds) {
        for (int i = 0; i < 200 && !holds(); ++i) pass(0.1f);
        ASSERT_TRUE(holds());
    };
    const auto touch = [&] {
        // The screen takes a touch just while this object is active, so a tap before that would be
        // lost.
        const Object& screen = *CEffectManager::I()->m_ScreenTouch;
        await([&] { return screen.isActive(); });
        tap(screen);
    };
    touch(); // the prompt
    touch(); // the intro
    await([] { return Object::findAnywhere("opener/skip"); });
    tap(*Object::findAnywhere("opener/skip"));
    await([] { return Object::findAnywhere("05_ssr_chara"); });
    // Far longer than a reveal needs to go on by itself, which shows that it waits for the player.
    pass(5);
    const auto& presentation = *Object::findAnywhere("GachaEffectManager")->get<CGachaEffectManager>();
    EXPECT_TRUE(Object::findAnywhere("05_ssr_chara"));
    EXPECT_NE(presentation.phase(), CGachaEffectManager::Phase::WAIT_END);
    touch();
    pass(2); // its second copy is not new any more
    EXPECT_FALSE(Object::findAnywhere("05_ssr_chara"));
    EXPECT_EQ(presentation.phase(), CGachaEffectManager::Phase::WAIT_END);
    // The last touch leaves the presentation. The parameter tells the next scene that it comes
    // from a draw.
    touch();
    EXPECT_EQ(scenes().getSceneParams()->text("fromResult"), "1");
}
