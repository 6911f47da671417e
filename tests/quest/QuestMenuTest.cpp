/*
 * Drives the quest menu of the running game as a player would and reads the result from the scene,
 * the save data and the open dialog. The fixture sets up one player state and opens the inner
 * scene; a test then changes the save, loads extra table rows, enters the menu and selects rows or
 * goes back. Nearly every step ends in pass() or runUntil(), since lists and dialogs take time to
 * appear. The save singleton is shared by tests and game, so a changed record counts at the next
 * check.
 */
#include "data/Quest.h"
#include "engine/Time.h"
#include "engine/text/Text.h"
#include "quest/CBattleMenuNode.h"
#include "quest/CItemDropPopup.h"
#include "quest/CQuestBattleListNode.h"
#include "quest/CQuestMenuManager.h"
#include "quest/CSpeedTicketDialog.h"
#include "quest/OpenBattles.h"
#include "shell/scenes/CInnerManager.h"
#include "state/CSave.h"
#include "support/LocalServer.h"
#include "support/RunUntil.h"
#include "support/RunningGame.h"
#include "toolkit/Clock.h"

using namespace engine;

namespace {

constexpr const char* QUEST = "800_010_010"; // of a unit; a battle and a story

// The menu scene with the tables of the sample world, and a player who owns one unit.
struct QuestMenuTest : RunningGame {
    void SetUp() override {
        RunningGame::SetUp();
        // The day lies within the 2018 to 2037 span of the campaign that a later test adds. With a
        // fixed clock, results that hang on dates don't change with the day of the run.
        Time::fix(Vel::C::DateString2UnixTime("2026/12/25 12:00:00"));
        loadFromWorld({"quest", "midmap", "in_midmap", "battle", "battleDetail", "campaign", "character",
            "reward", "scenario", "item_get"});
        save().m_save.tutorial = TUTORIAL_FLAG::FINISH;
        // Both are 40, so a player starts with full stamina; tests about cost set the current
        // value themselves.
        save().m_save.stamina = save().m_save.maxStamina = 40;
        auto card = std::make_shared<CSaveCard>();
        card->id = "3";
        card->tid = "1412000110";
        save().m_save.cardList.list = {card};
        save().m_save.cardList.Update();
        auto played = std::make_shared<CSavePlayerQuest>();
        played->questId = "100_010_010";
        save().m_save.questProgress.list = {played};
        open("main_inner");
    }

    static CSave& save() { return *CSave::I(); }
    // Looks the menu up again at each call, so no test holds on to a manager across a scene that
    // is opened anew.
    static CQuestMenuManager& menu() { return *CInnerManager::I()->QuestMenu->get<CQuestMenuManager>(); }

    // Appends one record at difficulty 1 for each battle and keeps those already there, so calls
    // add up: a test can first add cleared battles and then an uncleared one. Hard needs a record
    // of its own.
    static void play(std::initializer_list<const char*> battles, bool isClear) {
        for (const char* id : battles) {
            auto progress = std::make_shared<CSavePlayerQuestBattle>();
            progress->battleId = id;
            progress->difficulty = 1;
            progress->isClear = isClear;
            save().m_save.questBattleProgress.list.push_back(progress);
        }
        save().m_save.questBattleProgress.Update();
    }
    // The wait lets the screen change finish before lists() or menu() are used.
    static void enter(SceneParamsRef params = nullptr) {
        CInnerManager::OpenScreen("questMenu", std::move(params));
        pass(1.5f);
    }
    static void back() {
        CGlobalNavigation::I()->Back();
        pass(1);
    }

    // The lists that are open, the visible one last; and what stands in the visible one.
    static std::vector<Object*> lists() {
        // Hidden lists count too, because children() isn't filtered by activity. Without the place
        // there is an empty vector, so callers can compare sizes without a null check.
        const Object* place = overlay().Main->find("menu/Menu/Main");
        return place ? place->children() : std::vector<Object*>();
    }
    // Joins the titles of the last list, each followed by ", ", so two rows read "門番の試し, 祠への道, "
    // with the separator at the end as well. "none" means that no list is open or that the last
    // one is hidden; an active list without titles gives an empty string.
    static std::string shown() {
        std::string titles;
        if (lists().empty() || !lists().back()->isActive()) return "none";
        for (auto* text : lists().back()->allBelow<Text>())
            if (text->object().isActive() &&
                (text->object().name() == "title" || text->object().name() == "Text"))
                titles += std::string(text->text) + ", ";
        return titles;
    }
    // Of a player who holds nine.
    static CSpeedTicketDialog& openTickets(const char* battleId) {
        auto held = std::make_shared<CSaveItem>();
        held->itemId = CQuestManager::SKIP_TICKET_ID;
        held->num = 9;
        // Replaces the whole item list, so each call starts from nine tickets again, whatever an
        // earlier one left.
        save().m_save.itemList.list = {held};
        save().m_save.itemList.Update();
        auto& tickets = *GetSpeedTicketDialogObject()->get<CSpeedTicketDialog>();
        tickets.ShowSpeedTicketPopup(battleId, 1, {});
        return tickets;
    }
    // Fills in only the id and the type; the two texts before them stay empty, as a selection in
    // these tests is told apart by type and id.
    static CBattleMenuObject row(QUEST_BANNER_TYPE type, const char* id) { return {"", "", id, type}; }
};

TEST_F(QuestMenuTest, EachBackLeadsToTheListBefore) {
    enter();
    // Kept to compare with after the way back: the first list must return with the very same rows.
    const std::string menuRows = shown();
    EXPECT_TRUE(menuRows.starts_with("夜空に千の灯を, 星がふる夜だけの戦い, ")) << menuRows;
    EXPECT_FALSE(lists().back()->getBelow<CBattleMenuNode>()->object().find("time")->isActive());
    menu().SelectMenuNode(row(QUEST_BANNER_TYPE::CATEGORY, "character"));
    pass(1);
    EXPECT_EQ(shown(), "カエデ, ");
    menu().SelectMenuNode(row(QUEST_BANNER_TYPE::QUEST, QUEST));
    pass(1);
    EXPECT_EQ(shown(), "約束の木, ");
    // Menu, category and quest are all still open; the deeper list only hides the ones above it,
    // which is what back() returns to.
    EXPECT_EQ(lists().size(), 3u);
    back();
    EXPECT_EQ(shown(), "カエデ, ");
    back();
    EXPECT_EQ(shown(), menuRows);
    // No list is left above the first one, so this step leaves the menu itself.
    back();
    EXPECT_EQ(CInnerManager::I()->GetCurrentSceneName(), "home");
}

// Coming from a battle, the menu opens directly at that battle's list, without the player having
// walked through the lists above it.
TEST_F(QuestMenuTest, AfterABattleItsListIsThereAndBackLeadsToWhereItStands) {
    struct Case {
        const char *battle, *above;
    };
    for (const auto& [battle, above] :
        {Case{"800_010_010_010", "カエデ, "}, Case{"600_010_010_010", "門番の試し, "}}) {
        // The quest id is the same in both cases and belongs to neither battle. The expected lists
        // differ, so the place has to follow from the battle id.
        open("main_inner", sceneParams({{"startActiveName", std::string("questMenu")}, {"fromBattle", 1},
                               {"questId", std::string("100_010_010")}, {"battleId", std::string(battle)}}));
        pass(1.5f);
        // Just the battle's own list is open here. The one above it appears when the player goes
        // back, unlike in the walk down from the menu, where three were open.
        EXPECT_EQ(lists().size(), 1u);
        back();
        EXPECT_EQ(shown(), above);
        // The first of these goes from the list above to the menu, the second from the menu to
        // home.
        back();
        back();
        EXPECT_EQ(CInnerManager::I()->GetCurrentSceneName(), "home");
    }
}

TEST_F(QuestMenuTest, AnItemsSourceThatStandsOnNoMapIsFoundInTheMenu) {
    play({"400_010_010_010"}, true);
    // The rows are given in reverse: the hard one has displayOrder 2 and comes first. The checks
    // below find normal at index 0 and hard at index 1, so the dialog goes by displayOrder.
    load("item_get",
        R"({"id": "200100", "displayOrder": 2, "world": 400, "midmap": 10, "quest": 10, "battle": 10, "difficulty": 2},
        {"id": "200100", "displayOrder": 1, "world": 400, "midmap": 10, "quest": 10, "battle": 10, "difficulty": 1})");
    scenes().showItemDropDialog("200100");
    pass(0.5f);
    const auto sources = dialog()->allBelow<CItemDropNode>();
    EXPECT_TRUE(sources.at(1)->notReleased->isActive()) << "it was never played at hard";
    // The normal source was cleared by play() above, so it can be followed; the menu must open at
    // the quest of that battle.
    sources.at(0)->selectNode();
    pass(2);
    EXPECT_EQ(CInnerManager::I()->GetCurrentSceneName(), "questMenu");
    EXPECT_EQ(shown(), "火と水の灯芯, ");
}

TEST_F(QuestMenuTest, AnItemWithoutAKnownSourceSaysSo) {
    // The row is for item 200200 while the dialog is asked for 200100, so there is no source to
    // list. The dialog must still come with its OK button.
    load("item_get", R"({"id": "200200", "name": "a shop", "shopId": "1"})");
    scenes().showItemDropDialog("200100");
    pass(0.5f);
    EXPECT_FALSE(dialog()->getBelow<CItemDropNode>());
    EXPECT_TRUE(dialog()->find("OK"));
}

TEST_F(QuestMenuTest, ThePlayerSeesTheBattlesUpToTheFirstThatIsNotCleared) {
    // "no battle" has no row in the battle table. It must be passed over: neither counted nor
    // taken for the first uncleared battle, which would end the list there.
    const std::vector<std::string> ids = {
        "100_010_010_010", "100_010_010_020", "no battle", "100_010_010_030", "100_010_020_010"};
    const auto count = [&](int difficulty) { return openBattles(ids, difficulty).battles.size(); };
    EXPECT_EQ(count(1), 1u);
    // Counting at normal: 010 and 020 are cleared, the unknown id is skipped, 030 is uncleared and
    // the last one shown, which makes 3. The battle 100_010_020_010 is cleared too but stands
    // behind 030, so it stays hidden.
    play({"100_010_010_010", "100_010_010_020", "100_010_020_010"}, true);
    play({"100_010_010_030"}, false);
    EXPECT_EQ(count(1), 3u); // up to a story
    // All records are at difficulty 1, so at hard nothing is cleared and only the first battle
    // shows.
    EXPECT_EQ(count(2), 1u);
    EXPECT_EQ(openBattles(ids, 1, "100_010_010_030").focus, CData::I()->getBattleData("100_010_010_030"));
    // A focus is given just for a battle within the open part; one behind the first uncleared
    // battle yields null even though it is cleared.
    EXPECT_EQ(openBattles(ids, 1, "100_010_020_010").focus, nullptr);
}

// It may have taken the last play of the day, and lets the player in all the same.
TEST_F(QuestMenuTest, ABattleWhoseStartWentUnansweredIsLeftToTheServer) {
    auto played = std::make_shared<CSavePlayerPlayCount>();
    played->questId = "400_010_010";
    // Five plays use up the day for this quest, so the first try below is refused.
    played->count = 5;
    save().m_save.playerPlayCount.list = {played};
    save().m_save.playerPlayCount.Update();
    enter();
    const char* battle = "400_010_010_010";
    // Asks anew at each call whether the battle may begin, so runUntil() can poll it while a
    // request is under way.
    const auto begins = [&] { return menu().SelectBattleNode(CData::I()->getBattleData(battle), {}); };
    EXPECT_FALSE(begins());

    LocalServer server(folder / "server");
    // The order stands before the battle starts, so it is the first StartBattle that gets no
    // answer. The client can't tell whether that play was counted, so it must stop refusing by its
    // own count of five.
    server.order("drop 1 Battle/StartBattle");
    CData::USE_SERVER = true;
    menu().IntoBattle(battle);
    EXPECT_TRUE(runUntil(begins));
    // Even a refusal is an answer: from then on the local count decides again and the battle is
    // closed.
    server.order("reply Battle/StartBattle tests/play/replies/battle_refused.json");
    menu().IntoBattle(battle);
    EXPECT_TRUE(runUntil([&] { return !begins(); })) << "the server has answered";
}

TEST_F(QuestMenuTest, EnteredFromItselfItKeepsTheCampaigns) {
    enter();
    CInnerManager::OpenScreen("questMenu", nullptr, true); // the footer does so
    pass(1.5f);
    EXPECT_FALSE(menu().GetCampaignData("500_010_010_010").empty());
}

// Checks the limits from both sides, for a single battle and then for skip tickets.
TEST_F(QuestMenuTest, ABattleLetsInForTheLastPlayOfTheDayAndExactlyItsStamina) {
    load("campaign", R"({"id": "half", "type": 1, "magnitude": 50, "param1": "700_010",
        "start": "2018/01/01 00:00:00", "end": "2037/12/31 23:59:59"})");
    enter();
    menu().SelectMenuNode(row(QUEST_BANNER_TYPE::QUEST, "700_010_010"));
    pass(1);
    auto& battle = *lists().back()->getBelow<CQuestBattleListNode>();
    // The campaign takes 50 percent off the battles under 700_010, so the row has to show half of
    // the table's stamina.
    const int cost = CData::I()->GetBattleDetail("700_010_010_010", 1)->ap / 2;
    EXPECT_EQ(battle.object().find("Battle/Title/stamina")->get<Lettering>()->text, std::to_string(cost));
    auto played = std::make_shared<CSavePlayerPlayCount>();
    played->questId = "700_010_010"; // three a day
    played->Update();
    save().m_save.playerPlayCount.list = {played};
    save().m_save.playerPlayCount.Update();
    // Each case is plays done, stamina held and whether the player gets in. Three of three plays
    // fails despite enough stamina, two plays with one stamina too few fails, and two plays with
    // exactly the cost succeeds.
    for (const auto& [plays, stamina, isLetIn] :
        {std::tuple(3, cost, false), {2, cost - 1, false}, {2, cost, true}}) {
        // The save holds this same record by shared pointer, so the new count is seen without
        // replacing the list.
        played->count = plays;
        save().m_save.stamina = stamina;
        battle.SelectBattle();
        pass(0.5f);
        EXPECT_EQ(overlay().Main->find("sortie") != nullptr, isLetIn) << plays << " plays, " << stamina;
        EXPECT_EQ(dialog() == nullptr, isLetIn) << plays << " plays, " << stamina;
        // The refusal is removed before the next round; otherwise its dialog would still be found
        // there and hide the result.
        if (dialog()) dialog()->parent()->destroy();
    }
    // The last case left two plays done and stamina for one battle. Nine tickets are held, but
    // only 3 - 2 = 1 can be used.
    auto& tickets = openTickets("700_010_010_010");
    EXPECT_EQ(tickets.Tickets->find("Num")->get<Text>()->text, "1") << "what is skipped is played, too";
    tickets.changeUseTickeNum(1);
    EXPECT_TRUE(tickets.YesButton->isInteractable());
}

TEST_F(QuestMenuTest, TheMostTicketsAreThoseThatTheStaminaLastsFor) {
    const char* const battle = "800_010_010_010";
    const int cost = CData::I()->GetBattleDetail(battle, 1)->ap;
    // With cost c: c - 1 still shows "1" but can't be confirmed, 3c - 1 lasts for two, 3c for
    // three, and 50c would last for fifty but stops at the nine tickets held.
    for (const auto& [stamina, most] :
        {std::pair(cost - 1, "1"), {cost * 3 - 1, "2"}, {cost * 3, "3"}, {cost * 50, "9"}}) {
        save().m_save.stamina = stamina;
        auto& tickets = openTickets(battle);
        const Text& chosen = *tickets.Tickets->find("UseNum/currentNum")->get<Text>();
        pass(1);
        // The second round starts after "more" was pressed at the top, so it shows that "most"
        // lands on the same number again.
        for (int times = 0; times < 2; ++times) {
            press("Tickets/most");
            EXPECT_EQ(chosen.text, most);
            EXPECT_EQ(tickets.YesButton->isInteractable(), stamina >= cost);
            press("Tickets/more");
        }
    }
}

TEST_F(QuestMenuTest, AQuestOfAGroupOpensWhenTheOneBeforeIsCleared) {
    auto first = std::make_shared<CSavePlayerQuest>();
    first->questId = "600_010_010";
    first->difficulty = 1;
    save().m_save.questProgress.list.push_back(first);
    save().m_save.questProgress.Update();
    enter();
    // The first round sees an uncleared first quest and so one row. The record is set to cleared
    // at the end of the round, and the second sees both quests.
    for (const char* quests : {"門番の試し, ", "門番の試し, 祠への道, "}) {
        menu().SelectMenuNode(row(QUEST_BANNER_TYPE::GROUP, "600_010"));
        pass(1);
        EXPECT_EQ(shown(), quests);
        back();
        first->clear = true;
    }
    // The one record now belongs to the second quest, so nothing says any more that the first was
    // cleared. Having been begun is enough to keep the second open.
    first->questId = "600_010_020";
    save().m_save.questProgress.Update();
    menu().SelectMenuNode(row(QUEST_BANNER_TYPE::GROUP, "600_010"));
    pass(1);
    EXPECT_EQ(shown(), "門番の試し, 祠への道, ") << "what was begun stays open";
}

TEST_F(QuestMenuTest, ACampaignLowersTheStaminaOfTheBattlesThatItNames) {
    const Rows<CTCampaign> campaigns = CData::I()->GetCampaingData(CAMPAIGN_TYPE::AP);
    // Half of 5 is 2.5 and the cost is 3, so the fraction is not cut off in the player's favour.
    EXPECT_EQ(staminaCost(5, campaignFor(campaigns, "100_010_010_010")), 3); // half of it
    EXPECT_EQ(staminaCost(25, campaignFor(campaigns, "500_010_010_010")), 16);
    // The neighbour in the same quest isn't named by a campaign and costs its full 5.
    EXPECT_EQ(staminaCost(5, campaignFor(campaigns, "100_010_010_020")), 5);
}

} // namespace
