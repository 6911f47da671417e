/*
 * Opens the event screen in a running game and reads its labels, buttons and dialogs. The fixture
 * loads small tables for one event and its rewards and puts a record of the player's standing into
 * the save; a test changes the record or the dates, enters the screen and looks at what is shown.
 * The record is shared with the save, so a change to it counts without being stored again.
 */
#include "engine/text/Lettering.h"
#include "engine/ui/Button.h"
#include "event/CEventManager.h"
#include "event/CEventTopController.h"
#include "shell/scenes/CInnerManager.h"
#include "state/CSave.h"
#include "support/RunningGame.h"

using namespace engine;

namespace {

// A player who has entered an event, "e", with rewards for 100 and 300 points.
struct EventTest : RunningGame {
    std::shared_ptr<CSavePlayerEvent> record = std::make_shared<CSavePlayerEvent>();

    // The base has to set up first, as the tables and the save belong to the running game. The
    // event list is updated after it has been filled, and the scene is opened last, when
    // everything it may read is in place.
    void SetUp() override {
        RunningGame::SetUp();
        runUntil("2037/01/01", "2037/02/01");
        load("step_reward", R"({"id": "points", "idx": 0, "min": 100, "reward1": "gem"},
                               {"id": "points", "idx": 1, "min": 300, "reward1": "gem"})");
        load("reward", R"({"id": "gem", "type": 1, "num": 7})");
        record->eventId = "e";
        auto played = std::make_shared<CSavePlayerQuest>();
        played->questId = "100_010_010"; // or else the quests come first
        save().m_save.tutorial = TUTORIAL_FLAG::FINISH;
        save().m_save.questProgress.list = {played};
        save().m_save.eventList.list = {record};
        save().m_save.eventList.Update();
        open("main_inner");
    }

    static CSave& save() { return *CSave::I(); }
    // Loads the event's dates: open since 2018, fights until `end`, and visible until `postOpen`.
    // A test may call it again to move the event into the past, and the next entry goes by the new
    // dates. The track names the rewards for points that the event uses.
    static void runUntil(const std::string& end, const std::string& postOpen, const char* track = "points") {
        load("events", R"({"id": "e", "start": "2018/01/01", "pre_open": "2018/01/01", "achiveReward": ")" +
                           std::string(track) + R"(", "end": ")" + end + R"(", "post_open": ")" + postOpen +
                           "\"}");
    }
    // The time passed lets the change of scene finish; before that the page's objects can't be
    // relied on.
    static void enter(SceneParamsRef wanted = sceneParams({{"eventId", std::string("e")}})) {
        CInnerManager::OpenScreen("event", wanted, true);
        pass(1.5f);
    }
    // Null when the event page has not opened. The helpers below use it unchecked, so a test that
    // can't be sure of the page asks for it first.
    static Object* top() { return overlay().Main->find("top/Top"); }
    static CEventTopController& page() { return *top()->parent()->get<CEventTopController>(); }
    static std::string text(const char* part) {
        return std::string(top()->find(part)->get<Lettering>()->text);
    }
    static std::string title() {
        return dialog() ? dialog()->find("Title")->get<Lettering>()->text.get() : "";
    }
};

// With 0 points 100 are missing for the first reward. At exactly 100 that one is reached, and 300
// - 100 = 200 are missing for the next; at 300 nothing is left and dashes stand in. A rank of 0
// means no place yet.
TEST_F(EventTest, TellsWhatTheNextPointsBring) {
    struct {
        int points, rank;
        std::string left, count, place;
    } cases[] = {{0, 0, "100", "7", "--位"}, {100, 12, "200", "7", "12位"}, {300, 1, "--", "", "1位"}};
    for (const auto& each : cases) {
        record->point = each.points;
        record->rank = each.rank;
        enter();
        ASSERT_TRUE(top());
        EXPECT_EQ(text("EventStatus/RewardInfo/next_item/num"), each.left);
        EXPECT_EQ(text("EventStatus/RewardInfo/itemNode/num"), each.count);
        EXPECT_EQ(text("EventStatus/Ranking/num"), each.place);
    }
    // A track that has no rewards at all also shows dashes.
    runUntil("2037/01/01", "2037/02/01", "none");
    enter();
    EXPECT_EQ(text("EventStatus/RewardInfo/next_item/num"), "--");
}

// Without an id among the parameters the screen has to find the running event itself.
TEST_F(EventTest, IsFoundWithoutItsName) {
    enter(sceneParams({}));
    ASSERT_TRUE(top());
    EXPECT_EQ(text("EventStatus/Ranking/num"), "--位") << "of the player's own record";
}

// Three stages by date: running, with fights; ended but still on view, where the page opens and
// the fight button is unusable; and closed, where a dialog takes the page's place and its button
// leads home.
TEST_F(EventTest, IsSeenForAWhileAfterItsEnd) {
    const auto canFight = [] { return top()->find("EventBattle")->get<Button>()->isInteractable(); };
    enter();
    EXPECT_TRUE(canFight());
    EXPECT_TRUE(top()->find("EventBattle")->isActive()) << "without a banner of its own";
    runUntil("2018/02/01", "2037/02/01");
    enter();
    EXPECT_FALSE(canFight());
    runUntil("2018/02/01", "2018/03/01");
    enter();
    EXPECT_FALSE(top());
    EXPECT_EQ(title(), "イベント未開催");
    press("OK");
    pass(1.5f);
    EXPECT_EQ(CInnerManager::I()->GetCurrentSceneName(), "home");
}

TEST_F(EventTest, WhomTheServerCannotEnterIsLedHome) {
    // Without a record the player is not in the event yet and would have to be entered by the
    // server, which fails here. The list has to be updated for the removal to count.
    save().m_save.eventList.list.clear();
    save().m_save.eventList.Update();
    enter();
    EXPECT_FALSE(top());
    EXPECT_EQ(title(), "通信エラー");
}

// The rank changes from 3 to 2 while the ranking page is open. On the way back the top page must
// read the record afresh, and at once, as no time passes before it is checked.
TEST_F(EventTest, EachPageTellsHowThePlayerStandsNow) {
    const auto shown = [](const char* part) {
        return overlay().Main->find(part)->get<Lettering>()->text.get();
    };
    record->point = 120;
    record->rank = 3;
    enter();
    page().buttonRanking();
    pass(0.5f);
    EXPECT_EQ(shown("ranking/Ranking/frame/nowRanking/ranking"), "3位");
    record->rank = 2;
    CGlobalNavigation::I()->Back();
    EXPECT_EQ(text("EventStatus/Ranking/num"), "2位");
    page().buttonReward();
    pass(0.5f);
    EXPECT_EQ(shown("reward/TotalPointFrame/total"), "120");
    // The same label shows points or rank, depending on which kind of reward is chosen.
    tap(*overlay().Main->find("reward/RewardTypes/RankRewardButton"));
    EXPECT_EQ(shown("reward/TotalPointFrame/total"), "2位");
}

// Both events are over but still on view, and "first" stands before "e" in the table. Coming back
// from the shop without remembering the id could therefore end in the wrong event.
TEST_F(EventTest, ItsShopLeadsBackToItThoughAnotherOneIsOpen) {
    // Ends with the brace that closes a row, so each row below adds just its id in front.
    const std::string times =
        R"("start": "2018/01/01", "pre_open": "2018/01/01", "end": "2018/02/01", "post_open": "2037/02/01"})";
    load("events", R"({"id": "first", )" + times + R"(, {"id": "e", )" + times);
    enter();
    page().buttonShop();
    pass(1.5f);
    ASSERT_EQ(CInnerManager::I()->GetCurrentSceneName(), "shop");
    CGlobalNavigation::I()->Back();
    pass(1.5f);
    EXPECT_EQ(CInnerManager::I()->GetCurrentSceneName(), "event");
    EXPECT_EQ(CEventManager::getEventId(), "e");
}

} // namespace
