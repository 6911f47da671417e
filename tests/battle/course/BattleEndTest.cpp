/*
 * Brings battles to their end by victory, defeat or giving up, and checks where the player lands
 * and what is kept. SetUp supplies the conditions that the battle's details name: the enemies are
 * beaten, or one of the player's units is dead. It opens no battle, so a test can still load
 * tables or change the save before begin().
 */
#include "battle/RunningBattle.h"

#include "arena/CArenaManager.h"
#include "battle/rules/CBattleLog.h"
#include "shell/effects/CEffectManager.h"

namespace {

using PHASE = BattleState::PHASE;

struct BattleEndTest : RunningBattle {
    void SetUp() override {
        RunningBattle::SetUp();
        load("winlose_condition",
            R"({"id": "win", "code": "o_eliminate"}, {"id": "lose", "code": "c_dead_unit==1"})");
    }
    // A victory shows its result after the banner, and that needs a button of its own. If the tap
    // has already led out of the battle, there is no such button to press.
    static void touchBanner() {
        pass(2);
        ASSERT_TRUE(CEffectManager::I()->m_ScreenTouch->isActive());
        tap(*CEffectManager::I()->m_ScreenTouch);
        pass(3);
        if (activeScene() != "battle_inner") return;
        battle().ending.DecideButtonInResult(); // the result was read
        pass(3);
    }
};

TEST_F(BattleEndTest, GoesFromTheVictoryToTheMenuAndForgetsTheBattle) {
    begin();
    enemyUnit(0).ApplyChangeHP(-30, true, true);
    pass(1);
    EXPECT_TRUE(CSave::I()->getPauseLog()) << "it could still be interrupted";
    touchBanner();
    EXPECT_EQ(activeScene(), "main_inner");
    EXPECT_EQ(scenes().getSceneParams()->text("battleId"), "001_001_001_001");
    EXPECT_FALSE(CSave::I()->getPauseLog());
}

TEST_F(BattleEndTest, KeepsTheStarsOfEarlierVictories) {
    load("questMission", R"({"id": "first", "type": "200000", "condition": 2, "num": 99},
        {"id": "second", "type": "200000", "condition": 2, "num": 99})"); // never met
    const auto before = std::make_shared<CSavePlayerQuestBattle>();
    before->battleId = "001_001_001_001";
    before->difficulty = 1;
    before->mission2 = true;
    CSave::I()->m_save.questBattleProgress.list = {before};
    CSave::I()->m_save.questBattleProgress.Update();
    begin();
    // The first mission is not met and was not met before, the second keeps its star from the
    // save, and the third counts as earned.
    EXPECT_EQ(battle().ending.earnedStars(), (std::array{false, true, true})) << "there is no third mission";
}

TEST_F(BattleEndTest, CountsAVictoryAndADefeatAtOnceAsADefeat) {
    begin();
    enemyUnit(0).ApplyChangeHP(-30, true, true);
    userUnit(1).ApplyChangeHP(-100, true, true);
    pass(1);
    EXPECT_TRUE(battle().isPhase(PHASE::LOSE_SELECT_HEAL));
    // A defeat first offers to heal and go on, so the banner comes after this is declined.
    battle().continueHeal.cancelContinueHealButton();
    touchBanner();
    EXPECT_EQ(activeScene(), "main_inner");
}

TEST_F(BattleEndTest, LeadsFromALostArenaBattleBackToThatArena) {
    load("arena", R"({"id": "ranking", "type": 2})");
    begin(sceneParams({{"arenaEnemys", std::vector<std::string>{"shade"}}, {"arenaId", "ranking"}}));
    userUnit(1).ApplyChangeHP(-100, true, true);
    pass(1);
    touchBanner();
    const CTArenaData* const shown = CArenaManager::getActiveArena();
    ASSERT_TRUE(shown);
    EXPECT_EQ(shown->id, "ranking");
}

TEST_F(BattleEndTest, StopsWhateverRunsWhenThePlayerGivesUp) {
    begin();
    battle().turns.TurnEnd();
    pass(0.1f); // the enemies' banner
    battle().menu.optionButtonGiveUp();
    pass(5);
    // Had the enemies' turn run on behind the end, the phase would have moved on from WAIT within
    // these 5 seconds.
    EXPECT_TRUE(battle().isPhase(PHASE::WAIT));
    EXPECT_FALSE(battle().Mask->isActive());
    touchBanner();
    EXPECT_EQ(activeScene(), "main_inner");
}

} // namespace
