#include "battle/RunningBattle.h"
#include "battle/rules/CBattleLog.h"
#include "battle/view/CBattleFooter.h"
#include "data/Ai.h"
#include "engine/ui/Button.h"
#include "state/CLocalSave.h"
#include "toolkit/Random.h"

namespace {

using PHASE = BattleState::PHASE;

struct CBattleAIControllerTest : RunningBattle {
    CTAIType brave;

    void SetUp() override {
        RunningBattle::SetUp();
        Vel::C::setRandomSource(Vel::C::seededRandom(1));
        CSave::I()->m_localSave->setEffectSwitchBattle(false);
        open("battle_inner");
        passUntil([] { return battle().isPhase(PHASE::USER_TURN); });

        // The enemy strikes whenever it can, and has somebody in reach.
        brave.target_hp_high = 100;
        enemyUnit(0).AI = &brave;
        enemyUnit(0).attackSkills[0].prob = 100;
        userUnit(0).MoveToAimTappedTile({0, 1});
        userUnit(0).ResetTilePos();
    }
    void TearDown() override {
        RunningBattle::TearDown();
        Vel::C::setRandomSource({});
    }

    template <class Test>
    static void passUntil(Test test) {
        for (int i = 0; i < 600 && !test(); ++i) pass(0.1f);
        ASSERT_TRUE(test());
    }
    static bool isNextTurn() { return battle().m_nTurnCount == 2 && battle().isPhase(PHASE::USER_TURN); }
    static CBattleAIController& autoPlay() { return *battle().userAIController; }
    static int hitPoints() { return userUnit(0).hp + userUnit(1).hp + userUnit(2).hp; }
    static int acted() {
        return int(std::ranges::count(battle().m_UserTeam.units, true, &Combatant::activeTurn));
    }
};

TEST_F(CBattleAIControllerTest, PlaysTheEnemiesTurnAndEndsIt) {
    battle().turns.TurnEnd();
    passUntil(isNextTurn);
    EXPECT_TRUE(enemyUnit(0).activeTurn);
    EXPECT_LT(hitPoints(), 300);
}

TEST_F(CBattleAIControllerTest, EndsTheTurnOfThoseWhoCannotActOrWhoseActionIsRefused) {
    CTBuf sleep;
    sleep.effect = CTBuf::Effect::SLEEP;
    enemyUnit(0).bufStatus.set("", {}).buf = &sleep;
    battle().turns.TurnEnd();
    passUntil(isNextTurn);
    EXPECT_FALSE(enemyUnit(0).activeTurn);

    enemyUnit(0).bufStatus.clear();
    CTSkillData refused = *enemyUnit(0).attackSkill(); // it draws two targets, and takes one
    refused.random = true;
    refused.attack_count = 2;
    enemyUnit(0).attackSkills[0].data = &refused;
    battle().m_nTurnCount = 1;
    battle().turns.TurnEnd();
    passUntil(isNextTurn);
    EXPECT_TRUE(enemyUnit(0).activeTurn);
    EXPECT_EQ(hitPoints(), 300);
}

TEST_F(CBattleAIControllerTest, PlaysForThePlayerUntilItIsSwitchedOff) {
    autoPlay().setONOFF(true);
    pass(0.5f); // the first unit is about to walk
    autoPlay().setONOFF(false);
    pass(10);
    EXPECT_EQ(acted(), 1);
    const auto kept = CSave::I()->getPauseLog()->List<Vel::DataRef>("userUnit");
    EXPECT_EQ(std::ranges::count_if(*kept, [](const auto& unit) { return unit->Bool("active"); }), 1);
    EXPECT_FALSE(autoPlay().isActive());
    EXPECT_TRUE(battle().isPhase(PHASE::USER_TURN));

    autoPlay().setONOFF(true);
    passUntil(isNextTurn);
    EXPECT_TRUE(autoPlay().isActive());
}

TEST_F(CBattleAIControllerTest, StopsAtTheBlowThatDecidesTheBattleAndKeepsIt) {
    load("winlose_condition", R"({"id": "win", "code": "o_eliminate"})");
    enemyUnit(0).hp = 1;
    for (Combatant* unit : battle().m_UserTeam.units) unit->AI = &brave;
    autoPlay().setONOFF(true);
    passUntil([] { return enemyUnit(0).dead() && !autoPlay().isActive(); });
    const int actedByThen = acted();
    ASSERT_LT(actedByThen, 3);
    pass(1);
    EXPECT_TRUE(battle().isPhase(PHASE::WAIT)) << "the victory plays";
    EXPECT_EQ(acted(), actedByThen);
    const auto enemies = CSave::I()->getPauseLog()->List<Vel::DataRef>("enemyUnit");
    EXPECT_EQ(enemies->at(0)->Int("hp"), 0);

    bool hasWalked = false;
    for (const auto& entry : CBattleLog::I()->m_logs)
        if (const auto* move = std::get_if<CBattleLog::LogMove>(&entry))
            hasWalked |= move->isUser && TilePos{move->sx, move->sy} != TilePos{move->ex, move->ey};
    EXPECT_TRUE(hasWalked);
}

TEST_F(CBattleAIControllerTest, LeavesTheTurnToThePlayerWhenItIsSwitchedOff) {
    const auto turnEnd = [] { return CBattleFooter::I()->buttonTurnEnd->get<engine::Button>(); };
    battle().menu.buttonRecommend();
    EXPECT_FALSE(turnEnd()->isInteractable());
    battle().menu.buttonRecommend(); // before it has begun
    pass(0.1f);
    EXPECT_TRUE(turnEnd()->isInteractable());
}

TEST_F(CBattleAIControllerTest, MarksTheTilesOfItsUnitsAlsoWithNobodyLeftToFight) {
    enemyUnit(0).ApplyChangeHP(-100, true, true);
    autoPlay().setONOFF(true);
    pass(0.5f);
    autoPlay().setONOFF(false);
    passUntil([] { return acted() == 1 && !autoPlay().isActive(); });
    for (const Combatant* unit : battle().m_UserTeam.units)
        EXPECT_TRUE(battle().getBattleTile(unit->tilePosition)->isInFriendUnit());
}

TEST_F(CBattleAIControllerTest, StandsStillWhileTheBattleIsPaused) {
    autoPlay().setONOFF(true);
    pass(0.5f);
    battle().pause.hold(BattlePause::By::MENU);
    pass(10);
    EXPECT_EQ(acted(), 0);
    battle().pause.releaseAll();
    passUntil([] { return acted() == 1; });
}

} // namespace
