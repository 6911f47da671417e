#include "battle/RunningBattle.h"

namespace {

using PHASE = BattleState::PHASE;

struct BattleTutorialTest : RunningBattle {
    void SetUp() override {
        RunningBattle::SetUp();
        begin();
    }
    static BattleTutorial& tutorial() { return battle().tutorial; }
};

TEST_F(BattleTutorialTest, LeavesOtherBattlesAlone) {
    tutorial().SetPhase(PHASE::END_BATTLE);
    tutorial().ChargeAllMyteryCount();
    EXPECT_TRUE(battle().isPhase(PHASE::USER_TURN));
    EXPECT_EQ(battle().m_UserTeam.allMysteryCount, 0);
    EXPECT_EQ(tutorial().GetAvailableTilePos(), TilePos{});
}

TEST_F(BattleTutorialTest, LetsTheGuideLeadThroughTheBattle) {
    overlay().TutorialUITemplate = battle().BattleOverlayBlackTemplate; // any object will do as a guide
    battle().playerTutorialFlag = TUTORIAL_FLAG::BATTLE1;
    battle().m_nTurnCount = 0;
    battle().m_ePhase = PHASE::TUTORIAL_INITIAL;
    pass(0.1f);
    EXPECT_TRUE(battle().isPhase(PHASE::WAIT));
    EXPECT_EQ(battle().m_nTurnCount, 1);
    for (const TilePos allowed : {TilePos{2, 3}, {3, 4}, {3, 3}, {3, 4}, {}}) {
        EXPECT_EQ(tutorial().GetAvailableTilePos(), allowed);
        tutorial().incrementStep();
    }
    tutorial().SetFocus(9); // nobody
    EXPECT_FALSE(battle().selection.m_SelectedActUnit);
    tutorial().SetFocus(1);
    EXPECT_EQ(battle().selection.m_SelectedActUnit.get(), battle().m_UserUnits[1].get());
    tutorial().SetPhase(PHASE::USER_TURN);
    EXPECT_TRUE(battle().isPhase(PHASE::USER_TURN));
}

} // namespace
