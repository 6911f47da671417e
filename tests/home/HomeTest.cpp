/*
 * Plays through the home screen: the unit that stands there and speaks, the badges, banners and
 * buttons around it, the header and the ways that lead back to it. The fixture gives the player
 * three units and clears what earlier greetings and news have left in the save. The tests then
 * feed tables with load and player data with receive, open the scene and read its objects. What
 * arrives after opening may need a call that refreshes the screen before it can be seen.
 */
#include "support/RunningGame.h"

#include "engine/Time.h"
#include "engine/draw/Image.h"
#include "engine/text/Text.h"
#include "friend/CFriendUI.h"
#include "home/CHomeManager.h"
#include "mission/CMissionModel.h"
#include "shell/character/CharacterImageController.h"
#include "shell/effects/CAudio.h"
#include "shell/lists/CDotNavigator.h"
#include "shell/scenes/CGlobalNavigation.h"
#include "shell/scenes/CInnerManager.h"
#include "state/CLocalSave.h"
#include "state/CSave.h"
#include "support/InstallBundle.h"
#include "support/LocalServer.h"
#include "support/Png.h"
#include "support/RunUntil.h"
#include "support/Wave.h"
#include "toolkit/Clock.h"
#include "toolkit/DataStore.h"

using namespace engine;

namespace {

// Counts in milliseconds from now. Negative days lie in the past: -1.5 / 24 is an hour and a half
// ago.
std::string inDays(double days) {
    return Vel::C::DateFormat(Vel::C::UnixTime() + std::int64_t(days * 86400000), "yyyy/MM/dd HH:mm:ss");
}

struct HomeTest : RunningGame {
    void SetUp() override {
        RunningGame::SetUp();
        // The favourite, card 3, is unit c. The party holds a and b between empty places marked
        // "0". Hence the order c, a, b that the tests expect.
        receive({{"tutorial", int(TUTORIAL_FLAG::FINISH)}, {"favorite", "3"},
            {"PlayerQuestProgress", R"({"list": [{"questId": "100_010_010"}]})"},
            {"CardList",
                R"({"list": [{"id": "1", "tid": "a"}, {"id": "2", "tid": "b"}, {"id": "3", "tid": "c"}]})"},
            {"Deck",
                R"({"activeIndex": 0, "decks": [{"type": 0, "index": 0, "cardIds": ["0", "1", "2", "0"]}]})"}});
        load("character", R"({"id": "a", "cId2": "a"}, {"id": "b", "cId2": "b"}, {"id": "c", "cId2": "c"})");
        // A data version still marked as changed would bring the news in place of a greeting, and
        // a line already noted as played would spoil the counts.
        CSave::I()->BreakDataVersionFlag();
        CSave::I()->resetPlayedHomeVoiceList();
    }
    static void receive(Vel::DataStore userData) {
        CSave::I()->run(CSave::I()->ApplySaveData(std::make_shared<Vel::DataStore>(std::move(userData)), {}));
        pass(0.5f);
    }
    // A row that holds on any day and at any hour, so what fires it is the one condition left. It
    // asks for face 3, which differs from the normal one.
    static std::string line(int number, const char* unit, const char* voice, HV_FIRE fire) {
        return R"({"id": ")" + std::string(unit) + R"(", "idx": )" + std::to_string(number) +
               R"(, "voice": ")" + voice + R"(", "face": 3, "fire": )" + std::to_string(int(fire)) +
               R"(, "startMonth": 1, "startDay": 1, "endMonth": 12, "endDay": 31, "startTime": 0, "endTime": 23})";
    }
    // Looked up afresh at each call, as the tests open the scene more than once and an object kept
    // from before would be gone.
    static CHomeManager& home() { return *CHomeManager::I(); }
    static Object& panel() { return *Object::findAnywhere("Main/panel"); }
    static CHomeUI& ui() { return *panel().get<CHomeUI>(); }
    static std::string text(const Object& whole, const char* part) {
        return whole.find(part)->getBelow<Text>()->text;
    }
    static std::string shownUnit() {
        return home().character1->getBelow<CharacterImageController>()->ResourceId;
    }
};

TEST_F(HomeTest, GreetsOnlyWhoComesFromTheTitleAndOnce) {
    // Both c and a have a greeting, so that the silence of a further down is not for want of a
    // line.
    load("character_home_voice",
        line(1, "c", "11", HV_FIRE::LOGIN) + "," + line(2, "a", "11", HV_FIRE::LOGIN));
    const std::string picture = "images/character/c", body = picture + "/body_01.png";
    installBundle(picture,
        {{picture + ".json", "atlas", R"({"body_01": ")" + body + "\"}"}, {body, "texture", png(4, 4)}});
    // Opened without fromTitle, so nobody greets.
    open("main_inner");
    EXPECT_TRUE(CSave::I()->getPlayedHomeVoiceList().empty());

    open("main_inner", sceneParams({{"fromTitle", 1}}));
    // Its line is not installed, so nothing would bring the face back.
    EXPECT_EQ(home().character1->getBelow<CharacterImageController>()->Face, CHARA_FACE::NORMAL);
    home().changeMainCharacter(1);
    pass(1);
    EXPECT_EQ(shownUnit(), "a");
    ASSERT_EQ(CSave::I()->getPlayedHomeVoiceList().size(), 1u);
    EXPECT_EQ(CSave::I()->getPlayedHomeVoiceList()[0].idx, 1);
}

TEST_F(HomeTest, AUnitThatIsTouchedSaysItsLinesInTurn) {
    // One sound lasts a second and the other three. Two seconds after a touch this tells which of
    // them was chosen, and after four both are over.
    installBundle("sound/voice/c",
        {{"sound/voice/c/1.wav", "sound", wave(1)}, {"sound/voice/c/2.wav", "sound", wave(3)}});
    load("character_home_voice", line(1, "c", "1", HV_FIRE::TAP) + "," + line(2, "c", "2", HV_FIRE::TAP));
    open("main_inner");
    CData::USE_SERVER = true; // or else no installed bundle is looked for
    // Short, long, short: after the last line the first one comes again.
    for (const bool isLong : {false, true, false}) {
        home().TouchCharacter();
        EXPECT_TRUE(CAudio::I()->isSpeaking());
        pass(2);
        EXPECT_EQ(CAudio::I()->isSpeaking(), isLong);
        pass(2);
    }
}

TEST_F(HomeTest, TheFavouriteAndThePartyTakeTurns) {
    open("main_inner");
    std::string seen = shownUnit();
    for (int i = 0; i < 3; ++i) {
        // The second flick comes while the first still moves the units and must be dropped. If it
        // counted, each round would go two units on.
        home().FlickCharacter(FLICK::LEFT);
        home().FlickCharacter(FLICK::LEFT); // while it moves
        pass(1);
        seen += shownUnit();
    }
    home().FlickCharacter(FLICK::RIGHT);
    pass(1);
    // Starting at c, three flicks to the left give a, b and c again, and the one to the right goes
    // back to b.
    EXPECT_EQ(seen + shownUnit(), "cabcb");
    // The second figure serves the change and is hidden once it is over.
    EXPECT_FALSE(home().character2->isActive());
}

TEST_F(HomeTest, TheFirstUnitSlidesInWhoeverStoodThereBefore) {
    open("main_inner");
    // Leaves a on the screen, so the return has somebody to replace.
    home().FlickCharacter(FLICK::LEFT);
    pass(1);
    CInnerManager::OpenScreen("shop");
    pass(1);
    EXPECT_EQ(shownUnit(), "a");
    CInnerManager::OpenScreen("home");
    pass(0.4f); // it is on its way
    // Read during the movement: c has to be in place before it slides in, not swapped in at the
    // end.
    EXPECT_EQ(shownUnit(), "c");
}

TEST_F(HomeTest, TellsTheNewsOnceInPlaceOfTheGreeting) {
    load("character_home_voice", line(1, "c", "11", HV_FIRE::LOGIN));
    // A higher version marks the data as changed. The scene is opened from the title, where c
    // would greet otherwise.
    CSave::I()->SetDataVersion(CSave::I()->GetDataVersion() + 1);
    open("main_inner", sceneParams({{"fromTitle", 1}}));
    EXPECT_EQ(overlay().Modal->childCount(), 3); // beside the viewer of units and the last shade
    // Showing the news has used up the mark, so the next visit won't bring it again.
    EXPECT_FALSE(CSave::I()->IsDataVersionChanged());
    EXPECT_TRUE(CSave::I()->getPlayedHomeVoiceList().empty());
}

TEST_F(HomeTest, BadgesCountUpTo99) {
    // Writes rows with the ids 1 to count. For 0 the list is empty but still there, so it replaces
    // the one before.
    const auto presents = [](int count) {
        std::string list;
        for (int i = 1; i <= count; ++i)
            list += (i > 1 ? "," : "") + (R"({"presentId": ")" + std::to_string(i) + "\"}");
        return Vel::DataStore{{"PlayerPresentList", R"({"list": [)" + list + "]}"}};
    };
    receive(presents(99));
    open("main_inner");
    EXPECT_EQ(text(panel(), "Present/unread/Text"), "99");
    receive(presents(100));
    // The scene is open already, so the badge has to be told to read the new count.
    home().UpdataHomeUI();
    EXPECT_EQ(text(panel(), "Present/unread/Text"), "99+");
    receive(presents(0));
    home().UpdataHomeUI();
    EXPECT_FALSE(panel().find("Present/unread")->isActive());
}

TEST_F(HomeTest, FiveOpenBannersTurnInTheirOrder) {
    std::string rows;
    const auto banner = [&](int id, int type, int order, double end) {
        rows += (rows.empty() ? "" : ",") +
                (R"({"id": )" + std::to_string(id) + R"(, "type": )" + std::to_string(type) +
                    R"(, "displayOrder": )" + std::to_string(order) + R"(, "start": "2018/01/01", "end": ")" +
                    inDays(end) + R"(", "action": "SHOP", "param": "1000"})");
    };
    // Seven large banners are open, 1 and 3 to 8, which is more than the five that the strip
    // takes.
    banner(1, 1, 9, 1);
    banner(2, 1, 0, -1); // over
    for (int id = 3; id < 9; ++id) banner(id, 1, 5, 1);
    banner(9, 2, 1, -1); // a small one shows all the same
    load("banner", rows);
    open("main_inner");

    Object& strip = *panel().find("Banners/container");
    // Gives the places of the visible banners. At rest that is one digit; two would mean that a
    // movement is still under way.
    const auto shown = [&] {
        std::string numbers;
        for (Object* node : strip.children())
            if (node->isActive()) numbers += std::to_string(node->siblingIndex());
        return numbers;
    };
    EXPECT_EQ(strip.childCount(), 5);
    EXPECT_EQ(shown(), "0");
    pass(2);
    ui().PrevBanner();
    // Unlike a flick of the units, this one counts: from place 0 back to 4 and then to 3.
    ui().PrevBanner(); // before the first movement has ended
    pass(4);
    EXPECT_EQ(shown(), "3");
    const auto& dots = *panel().find("Banners/navigator")->getBelow<CDotNavigator>();
    EXPECT_EQ(dots.object().find("Container")->child(3)->get<Image>()->sprite, dots.dotOn);
    // Place 3 at a distance of 900 each gives -2700.
    EXPECT_EQ(strip.position(), (Vec3{-2700, 0}));
    // From 3 to 4 and then around the end to 0.
    pass(10); // two turn by themselves
    EXPECT_EQ(shown(), "0");
    tap(*strip.child(0));
    pass(1);
    EXPECT_EQ(CInnerManager::I()->GetCurrentSceneName(), "shop");
}

TEST_F(HomeTest, TheEventButtonLeadsToTheFirstEvent) {
    const auto event = [](const char* id, int order, double end) {
        return R"({"id": ")" + std::string(id) + R"(", "displayOrder": )" + std::to_string(order) +
               R"(, "start": "2018/01/01", "pre_open": "2018/01/01", "end": ")" + inDays(end) +
               R"(", "post_open": ")" + inDays(5) + "\"}";
    };
    // The events a and b share the first order and c comes after them. The end of b has passed,
    // but its post_open lies five days ahead, so it can still be entered.
    load("events", event("a", 1, 2) + "," + event("b", 1, -1) + "," + event("c", 2, 2));
    open("main_inner");
    EXPECT_FALSE(panel().find("Event/time_left")->isActive()) << "it is over, though it can be visited";
    tap(*panel().find("Event"));
    pass(1);
    EXPECT_EQ(CInnerManager::I()->GetCurrentSceneName(), "event");
    EXPECT_EQ(CInnerManager::I()->GetSceneParams()->text("eventId"), "b");
}

TEST_F(HomeTest, TheShopOfAPlayersFirstHoursCountsDown) {
    // Full hours are cut down, so the 1200 seconds above 30 hours vanish. Below an hour minutes
    // and seconds show: 3545 is 59 times 60 plus 5. With nothing left the text is empty.
    for (const auto& [seconds, shown] : {std::pair(30 * 3600 + 1200, "あと30時間"), {3600, "あと1時間"},
             {3545, "あと59:05"}, {1, "あと00:01"}, {0, ""}})
        EXPECT_EQ(CHomeUI::limitedShopText(seconds), shown) << seconds;

    // An hour and a half after the start, the limit of 1 hour is over, that of 2 leaves 30 minutes
    // and that of 3 leaves 90. The nearest end is shown, and it reads 29 minutes as a moment has
    // passed since.
    receive({{"startDate", inDays(-1.5 / 24)}});
    load("shop",
        R"({"id": "a", "limit": 3}, {"id": "b", "limit": 2}, {"id": "c", "limit": 1}, {"id": "d", "limit": 9})");
    load("shopItemList", R"({"id": "a", "seq": 1}, {"id": "b", "seq": 1}, {"id": "c", "seq": 1})");
    open("main_inner");
    EXPECT_TRUE(
        text(panel(), "LimitedShop/view/banner/timeLeft").starts_with("あと29:")); // of "b": "d" has no goods
}

TEST_F(HomeTest, TheWayHomeLeadsPastTheBonusesThatCameDue) {
    open("main_inner", sceneParams({{"startActiveName", std::string("shop")}}));
    // The bonus arrives while the shop is open, so it is the way home and not the opening of the
    // scene that has to show it.
    receive({{"PlayerLoginBonus", R"({"list": [{"id": "100", "day": 1}]})"}});
    tap(*overlay().Footer->find("home/home"));
    pass(4);
    EXPECT_TRUE(CSave::I()->GetPlayerLoginBonusList().empty()); // they have been shown
    EXPECT_EQ(CInnerManager::I()->GetCurrentSceneName(), "home");
}

TEST_F(HomeTest, TheWayHomeAsksForBonusesOnceAnHour) {
    open("main_inner", sceneParams({{"startActiveName", std::string("shop")}}));
    LocalServer server(folder / "server");
    CData::USE_SERVER = true;
    Files::write(folder / "reply.json", R"({"success": 1})");
    server.order("reply Initial/CheckHourlyData " + (folder / "reply.json").string());
    // A time long ago makes the check due. Once the reply has come it is no longer due, which is
    // what the wait below looks for.
    CSave::I()->m_localSave->lastLoginBonusCheckTime = "2018/01/01 00:00:00";
    tap(*overlay().Footer->find("home/home"));
    EXPECT_TRUE(runUntil([] { return !CSave::I()->IsCheckLoginBonus(); }));
}

// Or they would be yesterday's after a night.
TEST_F(HomeTest, MissionsOpenAfterTheHourlyCheckAlsoWhenItFails) {
    open("main_inner");
    LocalServer server(folder / "server");
    CData::USE_SERVER = true;
    Files::write(folder / "reply.json", R"({"success": 1})");
    CSave::I()->m_localSave->lastLoginBonusCheckTime = "2018/01/01 00:00:00";
    const auto missions = [] { return overlay().Main->getBelow<CMissionModel>(); };
    // The failure comes first because it leaves the check due, so the second round has to ask
    // again. A success would settle it for the hour.
    for (const std::string& order :
        {std::string("drop 1"), "reply Initial/CheckHourlyData " + (folder / "reply.json").string()}) {
        server.order(order);
        ui().CanvasButtonMission();
        // The request is still on its way, so the missions must not be open yet.
        EXPECT_FALSE(missions()) << order;
        EXPECT_TRUE(runUntil(missions)) << order;
        // Closes the missions, or the next round would find those of this one.
        CGlobalNavigation::I()->Back();
        pass(1);
    }
    EXPECT_FALSE(CSave::I()->IsCheckLoginBonus());
}

TEST_F(HomeTest, AScreensOwnButtonLeadsBackToItsFirstPage) {
    open("main_inner");
    const auto tapFooter = [](const char* button) { tap(*overlay().Footer->find(button)); };
    ui().CanvasButtonFriend();
    pass(1);
    // With the footer disabled the tap must do nothing, so the friend panel has to survive it.
    overlay().SetFooterDisabled();
    tapFooter("home/home");
    EXPECT_TRUE(CFriendUI::I());
    overlay().SetFooterEnabled();
    tapFooter("home/home");
    EXPECT_FALSE(CFriendUI::I());
    EXPECT_TRUE(panel().isActive());

    tapFooter("home/option");
    pass(1);
    // The friend panel is opened from within the options this time, so the button of the options
    // has to close it and stay on that screen.
    tap(*Object::findAnywhere("List/friend"));
    ASSERT_TRUE(CFriendUI::I());
    tapFooter("home/option");
    // The second tap finds the screen at its first page already and must leave it as it is.
    tapFooter("home/option");
    EXPECT_FALSE(CFriendUI::I());
    EXPECT_EQ(CInnerManager::I()->GetCurrentSceneName(), "option");
    EXPECT_TRUE(overlay().Footer->find("home/option/on")->isActive());
    EXPECT_FALSE(overlay().Footer->find("home/home/on")->isActive());
    EXPECT_TRUE(CGlobalNavigation::I()->BackButton->isActive());
}

TEST_F(HomeTest, TheHeaderShowsWhatLiesAboveTheMaximum) {
    // Both amounts lie above their maximum. For the arena the 7 - 5 = 2 extra ones get a label of
    // their own, and no time is shown, as there is nothing to recover.
    receive({{"arenaStamina", 7}, {"maxArenaStamina", 5}, {"stamina", 120}, {"maxStamina", 100}});
    open("main_inner");
    const Object& header = *overlay().Header->find("home");
    EXPECT_EQ(text(header, "ArenaStamina/stock"), "+2");
    EXPECT_FALSE(header.find("ArenaStamina/Time")->isActive());
    EXPECT_EQ(text(header, "Stamina/Text"), "120/100");
    // Changes this one value and leaves the maximum at 5, so two are missing now and the time has
    // to appear.
    receive({{"arenaStamina", 3}});
    overlay().UpdateHomeHeader();
    EXPECT_EQ(text(header, "ArenaStamina/stock"), "");
    // The marks count from 0. With three left, 0 to 2 are filled and mark 3 is the first dimmed
    // one.
    EXPECT_EQ(header.find("ArenaStamina/3")->get<Image>()->color->r, 0.5f);
    EXPECT_TRUE(header.find("ArenaStamina/Time")->isActive());
}

TEST_F(HomeTest, TheHeaderShowsTheStaminaOfAnHourInTheBackground) {
    // The time is when the stamina will be full. The numbers fit one point for 180 seconds: 7300
    // seconds stand for 41 missing points, and 50 - 41 = 9.
    receive({{"stamina", 9}, {"maxStamina", 50}, {"staminaRecoverTime", inDays(7300 / 86400.)}});
    open("main_inner");
    const Object& header = *overlay().Header->find("home");
    EXPECT_EQ(text(header, "Stamina/Text"), "9/50");
    EXPECT_FLOAT_EQ(header.find("StaminaGauge")->size().x, 95 * 9 / 50.f);
    // The clock jumps without a frame in between, as when the game sleeps. It leaves 3690 seconds,
    // or 21 missing points, and so 29.
    Time::fix(Time::now() + 3610'000); // the next point is nearer than it was
    // A little over a second, so that the header gets the chance to count anew.
    pass(1.2f);
    EXPECT_EQ(text(header, "Stamina/Text"), "29/50");
}

} // namespace
