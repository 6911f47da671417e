/*
 * Tests the arena screens in a running game: the standing of the player, the choice of challenge
 * rights, the way back after a lost ranking fight, the ranking result and the rewards. The fixture
 * loads small tables, puts one arena record into the save and opens the menu. The tests then alter
 * the record, the save or the tables, let time pass where a view needs frames to follow, and read
 * the texts and buttons by their paths.
 */
#include "arena/ArenaStanding.h"
#include "arena/CArenaChallengeRightsPopup.h"
#include "arena/CArenaManager.h"
#include "arena/CArenaRewardController.h"
#include "arena/StepRewards.h"
#include "engine/text/Lettering.h"
#include "engine/ui/Button.h"
#include "shell/scenes/CInnerManager.h"
#include "state/CSave.h"
#include "support/RunningGame.h"
#include "toolkit/DataStore.h"

using namespace engine;

namespace {

// The menu scene with both arenas, and a player who has fought in them.
struct ArenaTest : RunningGame {
    // The save holds this same object, so a test that alters a field changes what the screens
    // read.
    std::shared_ptr<CSaveArenaDetail> record = std::make_shared<CSaveArenaDetail>();

    void SetUp() override {
        RunningGame::SetUp();
        load("arena",
            R"({"id": "p", "type": 1, "max_height": 4, "startdate": "2018/06/01", "enddate": "2018/06/25",
                "reward_period_cycle": 7},
               {"id": "r", "type": 2, "max_height": 4, "specialRule": "rule"})");
        // Each exp is what its level adds to those before: level 3 begins at 0 + 40 + 60 = 100
        // points and level 4 at 300.
        load("arena_floor_exp", R"({"id": 1, "level": 1, "exp": 0}, {"id": 1, "level": 2, "exp": 40},
            {"id": 1, "level": 3, "exp": 60}, {"id": 1, "level": 4, "exp": 200})");
        record->arenaId = "p";
        save().m_save.tutorial = TUTORIAL_FLAG::FINISH;
        save().m_save.arenaDetails.list = {record};
        save().m_save.arenaDetails.Update();
        auto played = std::make_shared<CSavePlayerQuest>();
        played->questId = "100_010_010"; // or else the quests come first
        save().m_save.questProgress.list = {played};
        open("main_inner");
    }

    static CSave& save() { return *CSave::I(); }
    static void answerTop(const char* reply) { CData::I()->setArenaDetail(*Vel::DataStore::fromJson(reply)); }
    // A part that cannot be found reads as "hidden", just like one that is inactive.
    static std::string text(const Object& whole, const char* part) {
        const Object* place = whole.find(part);
        return place && place->isActive() ? std::string(place->get<Lettering>()->text) : "hidden";
    }
    // What stands below the title bar.
    static Object& screen() { return *overlay().Main->child(overlay().Main->childCount() - 1); }
};

TEST_F(ArenaTest, TellsHowFarThePlayerIs) {
    answerTop(R"({"ArenaWinSeq": [0, 5, 10, 20]})");
    // Step 3 runs from 100 to 300 points, so 200 points fill half of the bar's 133, which is 66.5,
    // and 50 points leave it at 0. The bonus is the entry one past the wins: 1 win gives 10, 2
    // give 20, and 9 stay at the last entry. Period 3 begins 21 days after the start and is cut
    // off by the end of the arena before its 7 days are over.
    struct {
        int wins, period, step, points;
        std::string streak, bonus, days;
        float bar;
    } cases[] = {
        {0, 0, 1, 0, "hidden", "hidden", "(06/01～06/01)", 0},
        {1, 1, 3, 200, "勝中", "+10%", "(06/08～06/15)", 66.5f},
        {2, 2, 4, 9999, "連勝中", "+20%", "(06/15～06/22)", 133},
        {9, 3, 3, 50, "連勝中", "+20%", "(06/22～06/25)",
            0}, // beyond the list, the end, and the floor's points
    };
    Object& panel = *Template("arena/top").make(overlay().Main.get(), {}, true)->find("PermanentArena");
    for (const auto& each : cases) {
        record->win_sequence = each.wins;
        record->period = each.period;
        record->step = each.step;
        record->point_all = each.points;
        const ArenaStanding standing(CTArenaData::Type::PERMANENT);
        standing.showFloor(*panel.find("frame"));
        standing.showPoints(*panel.find("frame"));
        standing.showStreak(panel);
        EXPECT_EQ(text(panel, "ribon/ribonText"), each.streak);
        EXPECT_EQ(text(panel, "balloon/bonus"), each.bonus);
        EXPECT_EQ(text(panel, "frame/nowPoint/periodText"), each.days);
        EXPECT_FLOAT_EQ(panel.find("frame/nowStage/bar")->size().x, each.bar) << each.points;
    }
    // The record still has the nine wins of the last case, so only the missing list can hide the
    // bonus.
    answerTop("{}"); // the request failed
    ArenaStanding(CTArenaData::Type::PERMANENT).showStreak(panel);
    EXPECT_EQ(text(panel, "balloon/bonus"), "hidden");
}

TEST_F(ArenaTest, RightsGoAsFarAsThePlayerHasThem) {
    save().m_save.arenaStamina = 3;
    save().m_save.maxArenaStamina = 5;
    auto& popup = *scenes().showArenaChallengeRightsDialog()->get<CArenaChallengeRightsPopup>();
    std::pair<int, int> decided;
    // Rates are given for one and two rights only, so the third has none of its own.
    popup.SetInformation(2, {100, 120}, {nobody, [&](int slot, int rights) { decided = {slot, rights}; }});
    // Four steps up would pass the 3 rights that the player holds. The upper limit shown is these
    // 3, not the 5 that he could have.
    for (int i = 0; i < 4; ++i) popup.AddUseStamina();
    pass(0.1f);
    EXPECT_EQ(std::string(popup.num->text) + std::string(popup.max->text), "3/3");
    EXPECT_EQ(popup.percent->text, "120%") << "the last rate that is known";
    popup.buttonSelectBattle();
    EXPECT_EQ(decided, std::pair(2, 3));
    for (int i = 0; i < 4; ++i) popup.RemoveUseStamina();
    // Starts again at one right, now without any rates.
    popup.SetInformation(2, {}, {});
    pass(0.1f);
    EXPECT_EQ(popup.num->text, "1");
    EXPECT_EQ(popup.percent->text, "--%");
    // The popup is not told of this. It has to notice the change by itself while frames pass.
    save().m_save.arenaStamina = 0;
    pass(0.1f);
    EXPECT_EQ(popup.num->text, "0");
    EXPECT_EQ(popup.percent->text, "100%");
}

TEST_F(ArenaTest, AfterALostFightTheDeckIsThereOnce) {
    // These parameters lead straight to the deck of the ranking arena. The first step back must
    // reach the arena top and the second one leave the arena, so the deck may not be waiting in
    // between.
    open("main_inner", sceneParams({{"startActiveName", std::string("arena")}, {"RankingLose", 1}}));
    pass(1.5f);
    EXPECT_TRUE(screen().find("sortie"));
    EXPECT_EQ(CArenaManager::getActiveArena()->id, "r");
    CGlobalNavigation::I()->Back();
    pass(1);
    EXPECT_TRUE(screen().find("PermanentArena")) << "and not the deck again";
    EXPECT_TRUE(screen().find("RankingArena/LButton")->isActive()) << "without a banner of its own";
    CGlobalNavigation::I()->Back();
    pass(1.5f);
    EXPECT_EQ(CInnerManager::I()->GetCurrentSceneName(), "questMenu");
}

TEST_F(ArenaTest, ARankingThatEndedDuringTheFightShowsItsResultOverTheTop) {
    // Replaces the table by one without the ranking arena, as if it had ended while the fight went
    // on.
    load("arena", R"({"id": "p", "type": 1})");
    record->defenceCount = 3;
    record->defenceBattleCount = 4;
    open("main_inner", sceneParams({{"startActiveName", std::string("arena")}, {"RankingLose", 1}}));
    pass(1.5f);
    EXPECT_TRUE(overlay().Modal->find("ranking_result"));
    // The numbers are the two defence counts of the record, so the top below the result has been
    // filled in as well.
    EXPECT_EQ(text(screen(), "TodayDeffenceFrame/DeiffencePermanent/floor"), "3/4") << "it was drawn";
    const Object* const rewards = GetArenaReward();
    pass(0.1f);
    EXPECT_FALSE(rewards->find("RankingResult")->get<Button>()->isInteractable());
}

TEST_F(ArenaTest, TheResultNamesTheRewardsOfThePlace) {
    load("step_reward", R"({"id": "cup", "idx": 0, "min": 1, "max": 1, "reward1": "gold"},
        {"id": "cup", "idx": 1, "min": 2, "max": 3, "reward1": "silver"})");
    load("reward", R"({"id": "gold", "title": "金の灯"}, {"id": "silver", "title": "銀の灯"})");
    // Both ends of a step belong to it: place 3 still gets silver from the step 2 to 3, while
    // place 4 lies beyond the last step and gets nothing. Each reward ends its own line.
    for (const auto& [place, rewards] : {std::pair(1, "金の灯\n"), {3, "銀の灯\n"}, {4, ""}}) {
        save().setArenaRankingData(std::make_shared<Vel::DataStore>(
            Vel::DataStore{{"rank", place}, {"point", 5}, {"reward", "cup"}}));
        const Object& popup = *scenes().showArenaRankingDialog();
        pass(0.1f);
        EXPECT_EQ(text(popup, "frame/column_reward/rewardItem"), rewards) << place;
    }
}

TEST_F(ArenaTest, RewardsAreForAllPointsOrForThoseOfThePeriod) {
    record->point_all = 500;
    record->point = 20;
    Object& page = *GetArenaReward();
    pass(0.1f);
    EXPECT_EQ(text(page, "TotalPointFrame/total"), "500pt");
    // No frames pass before the next check, so the total has to change within the call.
    page.get<CArenaRewardController>()->changeRewardTypeTo(CArenaRewardController::PERIOD);
    EXPECT_EQ(text(page, "TotalPointFrame/total"), "20pt");

    // Visits the ranking tab first, so that the rays are seen both appearing and going away.
    for (const auto tab : {CTArenaData::Type::RANKING, CTArenaData::Type::PERMANENT}) {
        page.get<CArenaRewardController>()->changeTabTo(tab);
        EXPECT_EQ(page.find("ground/rays")->isActive(), tab == CTArenaData::Type::RANKING);
    }
}

TEST(StepRewards, NamesThePlacesOfAStep) {
    // An end of 99999999 is still written out, while 100000000 leaves the range open.
    for (const auto& [min, max, range] : {std::tuple(1, 1, "1位"), {2, 10, "2位～10位"},
             {11, 99'999'999, "11位～99999999位"}, {1001, 100'000'000, "1001位～"}})
        EXPECT_EQ(rankRange({.min = min, .max = max}), range);
}

} // namespace
