/*
 * Plays through the quest map: which icons appear, where the favourite unit stands, how battle
 * lists open and close, and how missions and rewards are shown. The fixture loads small tables for
 * one map, receive() applies save data in the form a server sends it, and enter() opens the scene
 * on top of both, so data has to come before the scene. Tests that need the server queue its reply
 * before the action that asks for it. Waits between steps matter, as several tests act on purpose
 * while a list or screen is still changing.
 */
#include "quest/map/CQuestMapManager.h"

#include "data/Item.h"
#include "engine/JsonWriter.h"
#include "engine/animation/AnimationPlayer.h"
#include "engine/text/Text.h"
#include "quest/CQuestBattleListNode.h"
#include "quest/CSpeedTicketDialog.h"
#include "quest/map/CQuestUI.h"
#include "quest/map/QuestIcon.h"
#include "shell/scenes/CGlobalNavigation.h"
#include "shell/scenes/CInnerManager.h"
#include "support/InstallBundle.h"
#include "support/LocalServer.h"
#include "support/Png.h"
#include "support/RunUntil.h"
#include "support/RunningGame.h"

using engine::Object;

namespace {

// A map of four quests: two with two fights and a story between them, one that the player has not reached,
// and one that is a story alone.
struct QuestMapTest : RunningGame {
    void SetUp() override {
        RunningGame::SetUp();
        load("midmap", R"({"world": 1, "midmap": 1, "type": 2})");
        // The layout is JSON kept as a string inside a table row, so the writer does the quoting
        // of the inner text.
        engine::JsonWriter layout;
        layout.openObject().key("id").value("001_001").key("json").value(R"({"id": "001_001", "quests": [
            {"id": "001_001_001", "battles": ["001_001_001_001", "001_001_001_002", "001_001_001_003"]},
            {"id": "001_001_002", "x": 1, "battles": ["001_001_002_001"]},
            {"id": "001_001_003", "x": 2, "battles": ["001_001_003_001"]},
            {"id": "001_001_004", "x": 3}]})");
        load("in_midmap", layout.closeObject().take());
        // Builds four rows that differ just in number and name, with a comma before each but the
        // first. Each quest allows three plays a day.
        std::string quests;
        for (const char* number : {"1", "2", "3", "4"})
            quests += std::string(quests.empty() ? "" : ",") +
                      R"({"world": 1, "midmap": 1, "mapId": "0", "max_play_num": 3,
                "scenarioId": "tale", "name": "quest )" +
                      number + R"(", "quest": )" + number + "}";
        load("quest", quests);
        load("scenario", R"({"id": "tale", "title": "A tale"})");
        // Ids are made of these numbers with three digits each, so world 1, midmap 1, quest 1,
        // battle 2 is 001_001_001_002. That one has a scenario and is the story between the two
        // fights.
        load("battle", R"({"world": 1, "midmap": 1, "quest": 1, "battle": 1},
            {"world": 1, "midmap": 1, "quest": 1, "battle": 2, "scenarioId": "tale"},
            {"world": 1, "midmap": 1, "quest": 1, "battle": 3}, {"world": 1, "midmap": 1, "quest": 2, "battle": 1})");
        load("battleDetail",
            R"({"world": 1, "midmap": 1, "quest": 1, "battle": 1, "difficulty": 1, "mission1": "a"},
            {"world": 1, "midmap": 1, "quest": 1, "battle": 2, "difficulty": 1},
            {"world": 1, "midmap": 1, "quest": 1, "battle": 3, "difficulty": 1, "mission1": "a"},
            {"world": 1, "midmap": 1, "quest": 2, "battle": 1, "difficulty": 1, "ticket_num": 1})");
        load("reward", R"({"id": "gem", "type": 1, "num": 5})");
        // The steps are chosen for their edges: one already received, one just reached at 3, one
        // at the full 6 whose reward has no row, and one with a negative goal that must not show.
        load("questMissionReward", R"({"world": 1, "midmap": 1, "quest": 1, "difficulty": 1, "achieve1": 1,
            "reward1": "gem", "achieve2": 3, "reward2": "gem", "achieve3": 6, "reward3": "unknown",
            "achieve4": -6, "reward4": "gem"},
            {"world": 1, "midmap": 1, "quest": 2, "difficulty": 1, "achieve1": 1, "reward1": "gem"})");
        CSave::I()->UpdateLocalTutorialFlag(TUTORIAL_FLAG::FINISH);
    }

    // Only the quest progress differs between calls; battles and received rewards are the same
    // each time. The lists are JSON strings inside the data, as in a server's reply. At normal the
    // first battle has two missions done and the third has one but isn't cleared.
    static void receive(const std::string& quests) {
        CSave::I()->run(CSave::I()->ApplySaveData(
            std::make_shared<Vel::DataStore>(Vel::DataStore{{"activeMap", "001_001"},
                {"PlayerQuestProgress", R"({"list": [)" + quests + "]}"},
                {"PlayerQuestBattleProgress", R"({"list": [{"battleId": "001_001_001_001", "difficulty": 1,
                    "isClear": true, "mission1": true, "mission3": true}, {"battleId": "001_001_001_001",
                    "difficulty": 2, "isClear": true}, {"battleId": "001_001_001_002", "difficulty": 1,
                    "isClear": true, "mission1": true}, {"battleId": "001_001_001_003", "difficulty": 1,
                    "mission1": true}]})"},
                {"PlayerQuestMission",
                    R"({"list": [{"questId": "001_001_001", "difficulty": 1, "step": 1}]})"}}),
            {engine::nobody, [] {}}));
        pass(0.5f);
    }
    static void enter(std::initializer_list<std::pair<const std::string, engine::Value>> params = {}) {
        SceneParamsRef all = sceneParams(params);
        // Set after the caller's parameters are taken over, so the scene always starts with the
        // quest screen.
        all->set("startActiveName", std::string("quest"));
        open("main_inner", all);
        pass(2);
    }
    static void enterReachedMap() {
        // Quest 1 is cleared at normal and reached at hard, quest 2 is reached at normal, quest 3
        // only at hard, and quest 4 at normal though it has no battles.
        receive(R"({"questId": "001_001_001", "difficulty": 1, "clear": true},
            {"questId": "001_001_001", "difficulty": 2}, {"questId": "001_001_002", "difficulty": 1},
            {"questId": "001_001_003", "difficulty": 2}, {"questId": "001_001_004", "difficulty": 1})");
        enter();
    }

    // The favourite is a card id, and that card names character "u", so the character row is
    // loaded before the save data is applied.
    static void receiveFavourite() {
        load("character", R"({"id": "u", "move": 1})");
        CSave::I()->run(CSave::I()->ApplySaveData(std::make_shared<Vel::DataStore>(Vel::DataStore{
                                                      {"favorite", "1"}, {"CardList", R"({"list": [{"id": "1",
            "tid": "u"}]})"}}),
            {engine::nobody, [] {}}));
    }
    // Where the favourite unit stands.
    static float place() {
        const auto* const figure = map().midMapParent->object().getBelow<engine::AnimationPlayer>();
        // The figure hangs below a holder, whose x matches the quest's in the layout: quest 1 has
        // none and is at 0, quest 2 is at 1.
        return figure->object().parent()->position().x;
    }

    static CQuestMapManager& map() { return *CQuestMapManager::I(); }
    // Null when the quest has no icon on the map, which tests use to check that one is hidden.
    static Object* icon(const char* quest) { return map().midMapParent->object().find(quest); }
    static CQuestUI* header() { return overlay().Main->getBelow<CQuestUI>(); }
    // The rows of the list that is open; 0 without one.
    static int battles() {
        const Object* list = overlay().Main->find("CommonListView");
        const Object* rows = list ? list->find("Scroll View/Viewport/Content/ContentParent") : nullptr;
        int count = 0;
        // Rows that are present but inactive don't count.
        for (int i = 0; rows && i < rows->childCount(); ++i) count += rows->child(i)->isActive();
        return count;
    }
};

} // namespace

TEST_F(QuestMapTest, ShowsTheQuestsThatCanBePlayedAndMarksTheNextOne) {
    enterReachedMap();
    ASSERT_TRUE(icon("001_001_001") && icon("001_001_002"));
    icon("001_001_002")->get<QuestIcon>()->UpdateIcon(); // as after a story; nothing changes
    EXPECT_FALSE(icon("001_001_001")->find("Next")->isActive());
    // Quest 1 is cleared at normal, so the mark moves on to quest 2, the next one to play.
    EXPECT_TRUE(icon("001_001_002")->find("Next")->isActive());
    EXPECT_TRUE(icon("001_001_002")->find("Progress/HARD/locked")->isActive());
    EXPECT_FALSE(icon("001_001_003")); // reached at hard only, which can't be
    EXPECT_FALSE(icon("001_001_004")); // without battles
    EXPECT_EQ(cover(*overlay().allLoading), 0);
}

TEST_F(QuestMapTest, TheFavouriteStandsWhereThePlayerWasLastOrAtTheNewestQuest) {
    receiveFavourite();
    enterReachedMap(); // from elsewhere
    // Nothing was played from here yet, so it stands at quest 2, the newest with an icon.
    EXPECT_EQ(place(), 1);
    installBundle("images/midmap/large", "images/midmap/large.png", "texture", png(1500, 2000));
    CData::USE_SERVER = true; // pictures of maps are downloaded
    map().midMapParent->setMap("large");
    CData::USE_SERVER = false;
    map().SelectMidMapIcon("001_001_002", "0");
    // The large picture gives the map room to move. Quest 2 is at x 1, so the map goes to -1 to
    // bring it to the middle.
    EXPECT_EQ(map().midMapParent->object().position().x, -1) << "in the middle of the screen";
    pass(1);
    CGlobalNavigation::I()->Back();
    pass(1);
    // Quest 1 at hard becomes the last place and difficulty; both have to outlive the trip home
    // and back.
    map().SelectMidMapIcon("001_001_001", "0");
    pass(1);
    map().ChangeDifficulty(2);
    pass(1.5f);
    CInnerManager::OpenScreen("home");
    pass(2);
    CInnerManager::OpenScreen("quest");
    pass(2);
    EXPECT_EQ(place(), 0);
    EXPECT_EQ(map().GetCurrentDifficulty(), QUEST_DIFFICULTY::HARD);
}

TEST_F(QuestMapTest, TheFavouriteWalksToAQuestThatAppears) {
    receiveFavourite();
    receive(R"({"questId": "001_002_001", "difficulty": 1})"); // none on this map
    CSave::I()->SetLastDifficulty(1);
    open("main_inner");
    LocalServer server(folder / "server");
    CData::USE_SERVER = true;
    // "new" and the progress are again JSON strings within JSON. The reply reaches quests 1 and 2
    // but calls only quest 2 new, so the favourite has somewhere to start from.
    engine::Files::write(folder / "reply.json", R"({"success": 1, "new": "[\"001_001_002\"]", "userData":
        {"PlayerQuestProgress": "{\"list\": [{\"questId\": \"001_001_001\", \"difficulty\": 1}, )"
                                                R"({\"questId\": \"001_001_002\", \"difficulty\": 1}]}"}})");
    server.order("reply Quest/CheckRelease " + (folder / "reply.json").string());
    CInnerManager::OpenScreen("quest");
    ASSERT_TRUE(runUntil([] { return CQuestMapManager::I() && icon("001_001_002"); }));
    // The icon is there before the walk has ended: the unit still stands at quest 1, and the new
    // quest becomes the last one once it arrives.
    EXPECT_EQ(place(), 0);
    EXPECT_TRUE(runUntil([] { return CSave::I()->GetLastQuestId() == "001_001_002"; }));
    EXPECT_EQ(place(), 1);
}

TEST_F(QuestMapTest, AMapThatDidNotOpenSaysWhyAndLeadsHome) {
    // Without any quest progress the map has nothing to open with.
    receive("");
    enter();
    ASSERT_TRUE(dialog());
    EXPECT_EQ(dialog()->find("Title")->get<engine::Text>()->text.get(), "通信エラー");
    // The loading cover must be gone, or the OK button below could not be reached.
    EXPECT_EQ(cover(*overlay().allLoading), 0);
    press("OK");
    pass(2);
    EXPECT_EQ(CInnerManager::I()->GetCurrentSceneName(), "home");
}

TEST_F(QuestMapTest, AServerThatEndsTheGameIsHeardThroughTheCover) {
    receive(R"({"questId": "001_002_001", "difficulty": 1})"); // none on this map
    open("main_inner");
    LocalServer server(folder / "server");
    CData::USE_SERVER = true;
    // The reply arrives while the screen is still opening under the loading cover, so the dialog
    // has to come through and the cover has to go.
    engine::Files::write(folder / "reply.json", R"({"success": -902})");
    server.order("reply Quest/CheckRelease " + (folder / "reply.json").string());
    CInnerManager::OpenScreen("quest");
    EXPECT_TRUE(runUntil([] { return dialog() && dialog()->find("Title"); }));
    pass(1);
    EXPECT_EQ(cover(*overlay().allLoading), 0);
}

TEST_F(QuestMapTest, AListHoldsTheMapUntilThePlayerLeavesIt) {
    enterReachedMap();
    map().SelectMidMapIcon("001_001_001", "0");
    // The second tap falls into the time in which the first list opens and must be dropped: the
    // title and the three rows below are those of quest 1.
    map().SelectMidMapIcon("001_001_002", "0"); // while the first one comes
    pass(1);
    EXPECT_EQ(header()->questTitle->text.get(), "quest 1");
    EXPECT_EQ(battles(), 3);
    EXPECT_FALSE(map().CanMoveMidmap());
    const auto& first = *overlay().Main->getBelow<CQuestBattleListNode>();
    EXPECT_EQ(first.object().find("Battle/status")->get<engine::Image>()->sprite, first.Clear)
        << "but one of its missions";
    const Object& difficulties = *header()->DifficultySelector;
    EXPECT_TRUE(difficulties.find("normal/chosen")->isActive());
    EXPECT_FALSE(difficulties.find("hard/lock")->isActive() || difficulties.find("hard/chosen")->isActive());
    // Quest 1 is cleared at normal, which shows hard as open but not chosen, while extra stays
    // locked.
    EXPECT_TRUE(difficulties.find("extra/lock")->isActive());

    EXPECT_EQ(map().GetNextDifficulty(), QUEST_DIFFICULTY::HARD);
    map().ChangeDifficulty(2); // stories are seen at normal only
    // Dropped in the same way as the second tap above, so hard remains chosen. Its list has two
    // rows, the three battles less the story.
    map().ChangeDifficulty(1); // while the other list comes
    pass(1.5f);
    EXPECT_EQ(map().GetCurrentDifficulty(), QUEST_DIFFICULTY::HARD);
    EXPECT_EQ(battles(), 2);

    CGlobalNavigation::I()->Back();
    pass(1);
    EXPECT_TRUE(map().CanMoveMidmap());
    EXPECT_EQ(battles(), 0);
    EXPECT_FALSE(header()->object().isActive());
    // Hard was the last choice, but quest 2 is reached only at normal, so the difficulty falls
    // back instead of opening a list that can't be played.
    map().SelectMidMapIcon("001_001_002", "0"); // not reached at hard
    pass(1);
    EXPECT_EQ(map().GetCurrentDifficulty(), QUEST_DIFFICULTY::NORMAL);
    EXPECT_EQ(battles(), 1);
}

TEST_F(QuestMapTest, TheOpenListCountsASkippedBattle) {
    enterReachedMap();
    map().SelectMidMapIcon("001_001_002", "0");
    pass(1);
    const Object& row = overlay().Main->getBelow<CQuestBattleListNode>()->object();
    // A reference to the text of the open row, so the poll at the end sees that very row change
    // without the list being opened again.
    const auto& left = row.find("Battle/Title/playCount")->get<engine::Lettering>()->text;
    EXPECT_EQ(left, "プレイ可能数 3/3");

    LocalServer server(folder / "server");
    CData::USE_SERVER = true;
    // One play counted out of three turns 3/3 into 2/3.
    engine::Files::write(folder / "reply.json", R"({"success": 1, "userData": {
        "DailyPlayCount": "{\"list\": [{\"questId\": \"001_001_002\", \"count\": 1}]}"}})");
    server.order("reply Battle/SkipBattle " + (folder / "reply.json").string());
    map().ShowSpeedTicketPopup("001_001_002_001");
    dialog()->parent()->get<CSpeedTicketDialog>()->Confirm();
    EXPECT_TRUE(runUntil([&] { return left.get() == "プレイ可能数 2/3"; }));
}

TEST_F(QuestMapTest, AStoryThatIsDeclinedGivesTheMapBack) {
    enterReachedMap();
    map().SelectMidMapIcon("001_001_004", "0");
    // The question whether to see the story holds the map, just as an open list does.
    EXPECT_FALSE(map().CanMoveMidmap());
    press("No");
    // If declining had left the map held, this tap would be dropped and no list would open.
    map().SelectMidMapIcon("001_001_002", "0");
    pass(1);
    EXPECT_EQ(battles(), 1);
}

TEST_F(QuestMapTest, AfterABattleItsListOpensOnce) {
    receive(R"({"questId": "001_001_001", "difficulty": 1, "clear": true})");
    // The battle in the parameters opens the list by itself, without a tap on an icon.
    enter({{"questId", std::string("001_001_001")}, {"battleId", std::string("001_001_001_003")}});
    EXPECT_EQ(battles(), 3);
    CInnerManager::OpenScreen("home");
    pass(2);
    // Opened without parameters this time; the earlier battle must not be remembered, so the map
    // is free and no list comes up.
    CInnerManager::OpenScreen("quest");
    pass(3);
    EXPECT_TRUE(map().CanMoveMidmap());
    EXPECT_EQ(battles(), 0);
}

TEST_F(QuestMapTest, AMapThatClosedDuringItsBattleIsRefusedOnce) {
    // The quest table now knows a second map, but the layouts contain only 001_001, so a return to
    // quest 001_002_001 can't be opened.
    load("quest",
        R"({"world": 1, "midmap": 1, "quest": 1, "mapId": "0"}, {"world": 1, "midmap": 2, "quest": 1})");
    receive(R"({"questId": "001_001_001", "difficulty": 1})");
    enter({{"questId", std::string("001_002_001")}});
    ASSERT_TRUE(dialog());
    press("OK");
    pass(2);
    ASSERT_EQ(CInnerManager::I()->GetCurrentSceneName(), "home");
    // The refused quest must not be tried again: without parameters the player's active map
    // 001_001 opens.
    CInnerManager::OpenScreen("quest");
    pass(3);
    EXPECT_TRUE(icon("001_001_001"));
}

TEST_F(QuestMapTest, NoQuestOpensOnceTheScreenIsLeft) {
    enterReachedMap();
    CInnerManager::OpenScreen("home");
    // Short enough that the change to home is still under way when the tap arrives.
    pass(0.1f);
    map().SelectMidMapIcon("001_001_001", "0"); // the icon was tapped just before
    pass(2);
    EXPECT_EQ(battles(), 0);
    // A list that still opened would bring its back button along to the home screen.
    EXPECT_FALSE(CGlobalNavigation::I()->BackButton->isActive());
}

TEST_F(QuestMapTest, MissionsFillTheGaugeAndOfferTheirRewards) {
    enterReachedMap();
    map().SelectMidMapIcon("001_001_001", "0");
    pass(1);
    const Object& missions = *header()->MissionProgress;
    // Two missions of the first battle and one of the third make 3. Two fights of three missions
    // make the 6 in all; the story's saved mission counts for neither.
    EXPECT_EQ(missions.find("Num/achieved")->get<engine::Text>()->text.get(), "3"); // the story has none
    EXPECT_EQ(missions.find("Num/all")->get<engine::Text>()->text.get(), "6");
    // The bar is 14 wide when empty and grows by 351.5 when full, so 3 of 6 gives 175.75 + 14 =
    // 189.75.
    EXPECT_FLOAT_EQ(header()->ProgressBar->size().x, 351.5f / 2 + 14);

    const Object& rewards = *header()->RewardMilestone;
    // Four steps are in the table; the one with a goal of -6 gets no chest.
    ASSERT_EQ(rewards.childCount(), 3);
    EXPECT_FLOAT_EQ(rewards.child(1)->position().x, 169);
    const auto canReceive = [&](int step) { return rewards.child(step)->find("numbers/tap")->isActive(); };
    EXPECT_FALSE(canReceive(0)); // received
    // Needs 3, and exactly 3 are achieved, so reaching the goal is enough; the next needs 6.
    EXPECT_TRUE(canReceive(1));
    EXPECT_FALSE(canReceive(2));
    // A reward id without a row still gets its chest, shown closed.
    EXPECT_EQ(rewards.child(2)->get<engine::Image>()->sprite, header()->ClosedChestImages[2]);

    CGlobalNavigation::I()->Back();
    pass(1);
    map().SelectMidMapIcon("001_001_002", "0"); // rewards, but no missions
    pass(1);
    // With no missions there is no share to work out: the bar stays at its empty width, and the
    // chests of the quest before are gone.
    EXPECT_EQ(header()->ProgressBar->size().x, 14);
    EXPECT_EQ(rewards.childCount(), 0);
}

TEST_F(QuestMapTest, AnItemsSourceLeadsToItsBattle) {
    // Names battle 3 of quest 1 at hard, so following it has to set the quest and the difficulty
    // together.
    load("item_get", R"({"id": "oil", "world": 1, "midmap": 1, "quest": 1, "battle": 3, "difficulty": 2})");
    enterReachedMap();
    CInnerManager::OpenScreen("home");
    pass(2);
    const CTItemGet* source = CData::I()->GetItemGet("oil").front();
    // The first round comes from home, the second while the map is open with its list; both must
    // end in the same place.
    for (int time = 0; time < 2; ++time) { // then from the map itself
        CInnerManager::OpenScreen(
            "quest", sceneParams({{"from", std::string("material")}, {"itemGet", source}}), true);
        pass(3);
        EXPECT_EQ(map().GetCurrentDifficulty(), QUEST_DIFFICULTY::HARD);
        EXPECT_EQ(header()->questTitle->text.get(), "quest 1");
        // The hard list again, without the story.
        EXPECT_EQ(battles(), 2);
    }
    CGlobalNavigation::I()->Back();
    EXPECT_TRUE(map().CanMoveMidmap());
}
