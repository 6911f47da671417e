/*
 * Opens the quest menu in a running game, selects one battle and checks the screen that comes
 * before the fight: which deck goes, where the player lands after going back or after a battle
 * that does not start, and what the popup about a battle shows. SetUp brings each test to the same
 * place, with the sortie screen open. From there the tests press buttons or change the save
 * directly, and let time pass before they look again, since screens and decks need a moment to
 * move.
 */
#include "engine/Time.h"
#include "engine/text/Lettering.h"
#include "engine/ui/Button.h"
#include "quest/CQuestMenuManager.h"
#include "quest/sortie/CBattleDetail.h"
#include "quest/sortie/CQuestSortie.h"
#include "shell/scenes/CGlobalNavigation.h"
#include "shell/scenes/CInnerManager.h"
#include "state/CSave.h"
#include "support/RunningGame.h"
#include "toolkit/Clock.h"

using engine::Object;

namespace {

constexpr const char* BATTLE = "800_010_010_010";

// The quest menu with the tables of the sample world; the player has three decks, the last one empty.
struct SortieTest : RunningGame {
    void SetUp() override {
        RunningGame::SetUp();
        // A fixed date keeps whatever depends on the calendar, such as campaigns, the same on each
        // run.
        engine::Time::fix(Vel::C::DateString2UnixTime("2026/12/25 12:00:00"));
        loadFromWorld({"quest", "battle", "battleDetail", "character", "reward", "campaign", "enemy",
            "questMission", "winlose_condition"});
        auto& player = CSave::I()->m_save;
        player.tutorial = TUTORIAL_FLAG::FINISH;
        player.stamina = player.maxStamina = 40;
        player.deck = CSaveDeck();
        // A leader of "0" is an empty place, so the third deck is there but cannot go into a
        // battle.
        for (const char* leader : {"3", "4", "0"}) {
            auto deck = std::make_shared<CSaveSingleDeck>();
            deck->cardIds = {leader, "0", "0", "0"};
            deck->equipIds = {"0", "0", "0", "0"};
            player.deck->decks.push_back(deck);
        }
        player.deck->Update();
        open("main_inner");
        CInnerManager::OpenScreen("questMenu", nullptr);
        pass(1.5f);
        menu().SelectNode(CData::I()->getBattleData(BATTLE));
        pass(0.5f);
    }

    static CQuestMenuManager& menu() { return *CInnerManager::I()->QuestMenu->get<CQuestMenuManager>(); }
    static Object* sortie() { return overlay().Main->find("sortie"); }
    static bool canGo() { return sortie()->find("sortie")->get<engine::Button>()->isInteractable(); }
    static bool isMenuShown() { return overlay().Main->find("menu/Menu")->isActive(); }
    static std::string text(const Object& whole, const char* part) {
        return whole.find(part)->get<engine::Lettering>()->text;
    }
};

TEST_F(SortieTest, TheDeckInViewFights) {
    ASSERT_TRUE(sortie());
    EXPECT_FALSE(isMenuShown());
    EXPECT_TRUE(canGo());
    // Deck 0 is in view, so one step back wraps round to the last deck, 2, and one step on from
    // there leads to 0 again.
    sortie()->get<CQuestSortie>()->ShowPreviousDeck();
    EXPECT_FALSE(canGo()) << "without a leader, even before the deck is there";
    pass(0.5f);
    EXPECT_EQ(CSave::I()->GetActiveDeckIndex(DECK_TYPE::QUEST), 2);
    EXPECT_TRUE(sortie()->find("Decks/2")->isActive());
    EXPECT_FALSE(sortie()->find("Decks/0")->isActive());
    sortie()->get<CQuestSortie>()->ShowNextDeck();
    pass(0.5f);
    EXPECT_EQ(CSave::I()->GetActiveDeckIndex(DECK_TYPE::QUEST), 0);
    EXPECT_TRUE(canGo());
}

TEST_F(SortieTest, BackLeadsToTheList) {
    CGlobalNavigation::I()->Back();
    pass(0.5f);
    EXPECT_FALSE(sortie());
    EXPECT_TRUE(isMenuShown());
}

TEST_F(SortieTest, ABattleThatDoesNotStartLeadsToTheList) {
    // SetUp gave 40 stamina. With none left the button can still be pressed, but no battle comes
    // of it.
    CSave::I()->m_save.stamina = 0;
    CSave::I()->m_save.staminaRecoverTime = "";
    const int dialogs = overlay().Modal->childCount();
    sortie()->find("sortie")->get<engine::Button>()->click();
    pass(1);
    EXPECT_EQ(overlay().Modal->childCount(), dialogs + 1) << "it tells why";
    EXPECT_FALSE(sortie());
    EXPECT_TRUE(isMenuShown());
    // A loading cover that stayed behind would lie over the list the player has just returned to.
    EXPECT_EQ(cover(*overlay().miniLoading), 0);
}

TEST_F(SortieTest, TheTutorialStartsItsBattleItself) {
    CSave::I()->m_save.tutorial = TUTORIAL_FLAG::DECK;
    sortie()->find("sortie")->get<engine::Button>()->click();
    pass(1);
    EXPECT_TRUE(sortie());
    // Still covered, because the battle is on its way and the sortie screen is not left for the
    // list.
    EXPECT_EQ(cover(*overlay().miniLoading), 1);
}

TEST_F(SortieTest, TellsWhatABattleHolds) {
    const auto details = [](const char* battle) {
        Object* popup = GetBattleDetailObject();
        popup->get<CBattleDetail>()->ShowQuestDetailPopup(battle, 1);
        return popup;
    };
    EXPECT_FALSE(details("no battle")->isActive());

    const Object& festival = *details("200_010_010_010")->find("Dialog");
    EXPECT_TRUE(festival.isActive());
    EXPECT_EQ(text(festival, "ClearRewards/3/num"), "x<color=#F7D358>1000</color>")
        << "a campaign doubles the money";
    EXPECT_GT(festival.find("Enemies/Viewport/Content")->childCount(), 0);
    EXPECT_FALSE(festival.find("Missions/mission1/star")->isActive());
    EXPECT_FALSE(festival.find("FirstClear/isCleared")->isActive());

    // The popup showed 1000 as twice a base of 500. Now it shows 250, half of 500, so the campaign
    // loaded here counts and the doubling one no longer does.
    load("campaign", R"({"id": "half", "type": 4, "magnitude": 50, "param1": "200_010",
        "start": "2018/01/01 00:00:00", "end": "2037/12/31 23:59:59"})");
    EXPECT_EQ(text(*details("200_010_010_010")->find("Dialog"), "ClearRewards/3/num"), "x250");

    auto progress = std::make_shared<CSavePlayerQuestBattle>();
    progress->battleId = "200_010_010_010";
    progress->difficulty = 1;
    progress->isClear = progress->mission1 = true;
    CSave::I()->m_save.questBattleProgress.list = {progress};
    // Update follows the direct change of the list, as it does for the decks in SetUp.
    CSave::I()->m_save.questBattleProgress.Update();
    const Object& again = *details("200_010_010_010")->find("Dialog");
    EXPECT_TRUE(again.find("Missions/mission1/star")->isActive());
    EXPECT_FALSE(again.find("Missions/mission2/star")->isActive());
    EXPECT_TRUE(again.find("FirstClear/isCleared")->isActive());
}

} // namespace
