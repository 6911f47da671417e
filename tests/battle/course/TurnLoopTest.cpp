#include "battle/RunningBattle.h"
#include "battle/view/CBattleFooter.h"
#include "state/CLocalSave.h"

namespace {

using PHASE = BattleState::PHASE;

struct TurnLoopTest : RunningBattle {
    static bool waitFor(PHASE phase) {
        for (int i = 0; i < 200 && !battle().isPhase(phase); ++i) pass(0.1f);
        return battle().isPhase(phase);
    }
};

TEST_F(TurnLoopTest, GivesThePlayerTheFirstTurnAndTakesItAtItsEnd) {
    open("battle_inner");
    ASSERT_TRUE(waitFor(PHASE::USER_TURN));
    EXPECT_EQ(battle().m_nTurnCount, 1);

    userUnit(0).MoveToAimTappedTile({0, 2});
    battle().colors.showDangerArea();
    battle().turns.TurnEnd();
    EXPECT_TRUE(userUnit(0).activeTurn);
    EXPECT_EQ(userUnit(0).tilePosition, (TilePos{0, 0}));
    ASSERT_TRUE(waitFor(PHASE::ENEMY_TURN));
    EXPECT_FALSE(battle().dangerAreaParent->isActiveSelf());
    battle().turns.TurnEnd(); // from a dialog that was left open
    EXPECT_TRUE(battle().isPhase(PHASE::ENEMY_TURN));

    ASSERT_TRUE(waitFor(PHASE::USER_TURN));
    EXPECT_EQ(battle().m_nTurnCount, 2);
    EXPECT_EQ(CBattleFooter::I()->turnCount->text, "002");
    EXPECT_FALSE(userUnit(0).activeTurn);
}

TEST_F(TurnLoopTest, ShowsTheDangerAnewAfterEachAction) {
    open("battle_inner");
    ASSERT_TRUE(waitFor(PHASE::USER_TURN));
    const auto isSeen = [] {
        const auto& area = battle().dangerAreaParent->get<engine::MeshRenderer>()->vertices;
        return std::ranges::any_of(area, [](const auto& corner) { return corner.color.a > 0; });
    };
    EXPECT_TRUE(isSeen());
    enemyUnit(0).ApplyChangeHP(-30, true, true);
    battle().m_ePhase = PHASE::USER_CHECK_RESULT;
    pass(0.1f);
    EXPECT_FALSE(isSeen());
}

TEST_F(TurnLoopTest, LetsAUnitActThatFellAfterItsTurnAndIsBackInTheNext) {
    open("battle_inner");
    ASSERT_TRUE(waitFor(PHASE::USER_TURN));
    battle().turns.TurnEnd();
    userUnit(0).ApplyChangeHP(-1000, true, true);
    ASSERT_TRUE(waitFor(PHASE::ENEMY_TURN));
    ASSERT_TRUE(waitFor(PHASE::USER_TURN));
    battle().m_UserUnits[0]->ContinueHeal();
    EXPECT_TRUE(userUnit(0).canAct());
}

TEST_F(TurnLoopTest, EndsOnlyTheTurnThatThePlayerWasAskedAbout) {
    open("battle_inner");
    ASSERT_TRUE(waitFor(PHASE::USER_TURN));
    CBattleFooter::I()->showTurnEnd();
    battle().turns.TurnEnd(); // as auto play does below the question
    ASSERT_TRUE(waitFor(PHASE::ENEMY_TURN));
    ASSERT_TRUE(waitFor(PHASE::USER_TURN));
    press("Yes");
    pass(0.1f);
    EXPECT_TRUE(battle().isPhase(PHASE::USER_TURN));
    EXPECT_FALSE(userUnit(0).activeTurn);
}

TEST_F(TurnLoopTest, LetsTheEffectsOfBothSidesRunOutWithTheTurn) {
    open("battle_inner");
    ASSERT_TRUE(waitFor(PHASE::USER_TURN));
    CTBuf brief, lasting, sleep;
    brief.turn = 1;
    lasting.turn = 2;
    sleep.phase = 2; // the rest of this turn, and the other side's
    for (Combatant* unit : {&userUnit(0), &enemyUnit(0)}) {
        unit->bufStatus.set("brief", {}).buf = &brief;
        unit->bufStatus.set("lasting", {}).buf = &lasting;
        unit->bufStatus.set("sleep", {}).buf = &sleep;
    }
    battle().turns.TurnEnd();
    ASSERT_TRUE(waitFor(PHASE::ENEMY_TURN));
    ASSERT_TRUE(waitFor(PHASE::USER_TURN));
    for (Combatant* unit : {&userUnit(0), &enemyUnit(0)}) {
        EXPECT_FALSE(unit->bufStatus.contains("brief")) << unit->cardId;
        EXPECT_FALSE(unit->bufStatus.contains("sleep")) << unit->cardId;
        EXPECT_TRUE(unit->bufStatus.contains("lasting")) << unit->cardId;
    }
}

TEST_F(TurnLoopTest, FiresTheSkillsOfItsBeginningOnceThoughUnitsAreRearranged) {
    load("buf", R"({"id": "breath", "hp": 1, "value": 1})");
    load("skill_condition",
        R"({"id": "own", "code": "t_self_start_phase"}, {"id": "other", "code": "t_opos_start_phase"})");
    open("battle_inner");
    ASSERT_TRUE(waitFor(PHASE::USER_TURN));
    enemyUnit(0).attackSkills.clear(); // or hit points would change by more than the skills
    CTSkillData own;
    own.buf1 = "breath";
    own.buf1_target = CTBuf::BUF_TARGET::SELF;
    own.buf1_prob = 100;
    CTSkillData other = own;
    own.buf1_condition = "own";
    other.buf1_condition = "other";
    userUnit(0).passiveSkills.emplace_back("", 0, 0, 100).data = &own;
    enemyUnit(0).passiveSkills.emplace_back("", 0, 0, 100).data = &other;
    userUnit(0).hp = enemyUnit(0).hp = 10;

    ASSERT_TRUE(battle().formation.IntoChangeFormaion());
    battle().formation.endChangeFormaion();
    ASSERT_TRUE(waitFor(PHASE::USER_TURN));
    EXPECT_EQ(userUnit(0).hp, 10);
    EXPECT_EQ(enemyUnit(0).hp, 10);
    battle().turns.TurnEnd();
    ASSERT_TRUE(waitFor(PHASE::ENEMY_TURN));
    ASSERT_TRUE(waitFor(PHASE::USER_TURN));
    EXPECT_EQ(userUnit(0).hp, 11);
    EXPECT_EQ(enemyUnit(0).hp, 11);
}

TEST_F(TurnLoopTest, EndsThePlayersTurnWhenTheTimeIsOverButNotWhileItIsHeld) {
    CSave::I()->m_localSave->setTimeLimit(true, 3);
    open("battle_inner");
    ASSERT_TRUE(waitFor(PHASE::USER_TURN));
    battle().pause.hold(BattlePause::By::MENU);
    pass(4);
    EXPECT_TRUE(battle().isPhase(PHASE::USER_TURN));
    battle().pause.release(BattlePause::By::MENU);
    pass(2.5f);
    EXPECT_TRUE(battle().isPhase(PHASE::USER_TURN));
    EXPECT_LT(CBattleFooter::I()->timer->size().x, 100) << "it has nearly run down";
    pass(1);
    EXPECT_FALSE(battle().isPhase(PHASE::USER_TURN));
    EXPECT_TRUE(userUnit(0).activeTurn);
}

TEST_F(TurnLoopTest, EndsTheTurnOfAutoPlayWhenTheOthersSleep) {
    CSave::I()->m_localSave->setTimeLimit(false, 3);
    open("battle_inner");
    ASSERT_TRUE(waitFor(PHASE::USER_TURN));
    CTBuf sleep;
    sleep.effect = CTBuf::Effect::SLEEP;
    userUnit(0).bufStatus.set("", {}).buf = &sleep;
    pass(1);
    EXPECT_TRUE(battle().isPhase(PHASE::USER_TURN)); // by hand, the player ends it
    battle().userAIController->setONOFF(true);
    EXPECT_TRUE(waitFor(PHASE::ENEMY_TURN));
    userUnit(0).bufStatus.clear();
}

TEST_F(TurnLoopTest, BeginsAutoPlayWhenThePresentActionIsOver) {
    open("battle_inner");
    ASSERT_TRUE(waitFor(PHASE::USER_TURN));
    battle().m_ePhase = PHASE::USER_ATTACKING;
    battle().userAIController->setONOFF(true);
    pass(0.2f);
    EXPECT_FALSE(battle().userAIController->isActive());
    battle().m_ePhase = PHASE::USER_TURN;
    pass(0.2f);
    EXPECT_TRUE(battle().userAIController->isActive());
    ASSERT_TRUE(waitFor(PHASE::ENEMY_TURN));
}

} // namespace
