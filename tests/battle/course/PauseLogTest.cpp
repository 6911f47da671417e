#include "battle/RunningBattle.h"
#include "battle/field/CBattleResource.h"
#include "battle/field/CBattleUnitHPNumber.h"
#include "battle/view/CBattleFooter.h"
#include "engine/ui/Button.h"

namespace {

using PHASE = BattleState::PHASE;

struct PauseLogTest : RunningBattle {
    void SetUp() override {
        RunningBattle::SetUp();
        openMap(R"("shade", "shade")");
        begin();
    }

    static std::string written() {
        battle().pauseLog.SetPauseLog();
        return CSave::I()->getPauseLog()->toJson();
    }
    // The scene is opened anew, as after the title's question.
    static std::string resumed() {
        battle().pause.hold(BattlePause::By::MENU); // the old one is dead
        open("battle_inner", sceneParams({{"fromTitle", 1}}));
        return CSave::I()->getPauseLog()->toJson();
    }
};

TEST_F(PauseLogTest, BringsBackTheSameFieldAfterAnyAction) {
    const std::pair<const char*, std::function<void()>> actions[] = {
        {"walk",
            [] {
                userUnit(1).MoveToAimTappedTile({1, 2});
                battle().m_UserUnits[1]->ActiveTurnEnd(true);
            }},
        {"strike", [] { enemyUnit(0).ApplyChangeHP(-12, true, true); }},
        {"kill", [] { enemyUnit(1).ApplyChangeHP(-30, true, true); }},
        {"lose",
            [] {
                userUnit(0).activeTurn = true;
                userUnit(0).ApplyChangeHP(-100, true, true);
            }},
        {"charge", [] { battle().m_UserTeam.setAllMysteryCount(7); }},
        {"continue",
            [] {
                battle().m_nTurnCount = 4;
                battle().m_nContinueCount = 2;
            }},
    };
    std::string before = written();
    for (const auto& [name, act] : actions) {
        act();
        const std::string now = written();
        EXPECT_NE(now, before) << name;
        EXPECT_EQ(resumed(), now) << name;
        before = now;
    }
    EXPECT_TRUE(userUnit(0).isRemoved());
    EXPECT_TRUE(enemyUnit(1).isRemoved());
    EXPECT_EQ(enemyUnit(1).deadPosition, (TilePos{1, 3}));
    EXPECT_EQ(battle().m_EnemyUnits[0]->hpText->m_NowNum, 18);
    EXPECT_EQ(userUnit(1).preMoveTilePosition, (TilePos{1, 2}));
    EXPECT_EQ(battle().m_UserTeam.friendUnit->characterId, "20");
}

TEST_F(PauseLogTest, KnowsTheDifficultyBeforeTheFieldIsMade) {
    battle().m_Difficulty = 2;
    written();
    battle().m_Difficulty = 0;
    battle().pauseLog.RepairByDictionaryPreMake();
    EXPECT_EQ(battle().m_Difficulty, 2);
}

TEST_F(PauseLogTest, GoesOnWithTheSideWhoseTurnItWas) {
    const std::pair<PHASE, PHASE> cases[] = {{PHASE::USER_CHECK_RESULT, PHASE::USER_TURN_INIT},
        {PHASE::ENEMY_TURN_INIT, PHASE::ENEMY_TURN_INIT}, {PHASE::ENEMY_TURN, PHASE::ENEMY_TURN_INIT},
        {PHASE::ENEMY_TURN_END, PHASE::USER_TURN_INIT}};
    for (const auto& [phase, next] : cases) {
        battle().m_ePhase = phase;
        written();
        EXPECT_EQ(battle().pauseLog.firstPhase(), next) << int(phase);
    }
}

TEST_F(PauseLogTest, LetsThePlayersUnitsActInATurnThatHadNotBegun) {
    // After the enemies' turn, and after a continue.
    for (const PHASE phase : {PHASE::ENEMY_TURN_END, PHASE::USER_TURN_INIT}) {
        userUnit(0).activeTurn = enemyUnit(0).activeTurn = true;
        battle().m_ePhase = phase;
        written();
        EXPECT_FALSE(CSave::I()->getPauseLog()->Bool("begun")) << int(phase);
        resumed();
        EXPECT_FALSE(userUnit(0).activeTurn) << int(phase);
        EXPECT_TRUE(enemyUnit(0).activeTurn) << int(phase);
    }
}

// The server tells how often the player has gone on when the battle is taken up again.
TEST_F(PauseLogTest, GivesAHealOnceThatWasPaidForButNeverHeardOf) {
    userUnit(0).ApplyChangeHP(-100, true, true);
    userUnit(1).ApplyChangeHP(-30, true, true);
    userUnit(1).activeTurn = true;
    battle().m_nTurnCount = 5;
    battle().m_ePhase = PHASE::ENEMY_TURN;
    written();
    CSave::I()->getPauseLog()->set("paidContinues", 1);
    resumed();
    for (int i = 0; i < 2; ++i) {
        EXPECT_EQ(userUnit(i).hp, 100) << i;
        EXPECT_FALSE(userUnit(i).isRemoved() || userUnit(i).activeTurn) << i;
    }
    EXPECT_EQ(battle().m_nContinueCount, 1);
    EXPECT_EQ(battle().m_nTurnCount, 1);
    EXPECT_EQ(battle().pauseLog.firstPhase(), PHASE::USER_TURN_INIT) << "though it was the enemies' turn";

    userUnit(1).ApplyChangeHP(-30, true, true);
    written();
    CSave::I()->getPauseLog()->set("paidContinues", 1);
    resumed();
    EXPECT_EQ(userUnit(1).hp, 70);
}

TEST_F(PauseLogTest, GoesOnAsBeforeWhenItIsInterruptedInTheOpening) {
    battle().m_ePhase = PHASE::ENEMY_TURN;
    written();
    battle().m_ePhase = PHASE::WAIT;
    battle().pauseLog.m_bRepairDictionary = true; // as a battle that was taken up again opens
    written();
    EXPECT_EQ(battle().pauseLog.firstPhase(), PHASE::ENEMY_TURN_INIT);

    battle().pauseLog.m_bRepairDictionary = false; // and a new one
    battle().m_nTurnCount = 0;
    written();
    EXPECT_EQ(battle().pauseLog.firstPhase(), PHASE::TURN_START) << "or the first turn would be turn 0";
}

TEST_F(PauseLogTest, BeginsABattleWhoseFieldNeverStood) {
    const std::string fresh = written();
    enemyUnit(0).ApplyChangeHP(-12, true, true);
    CSave::I()->setPauseLog(std::make_shared<Vel::DataStore>(Vel::DataStore{
        {"mapId", battle().m_MapData->id}, {"supportUnit", CSave::I()->GetSupportSendData().value_or("")}}));
    EXPECT_EQ(resumed(), fresh);
    const auto mayChangeFormation = [] {
        return CBattleFooter::I()->buttonChangeUnit->get<engine::Button>()->isInteractable();
    };
    EXPECT_TRUE(mayChangeFormation());

    battle().m_nTurnCount = 1;
    written();
    resumed();
    EXPECT_FALSE(mayChangeFormation());
}

TEST_F(PauseLogTest, ShowsHowFarTheEnemiesMysteriesAreCharged) {
    load("enemy", R"({"id": "shade", "hp": 30, "move": 1, "skill1": "burst", "skill1_count": 5})");
    open("battle_inner");
    enemyUnit(0).mysterySkills.at(0).c = 3;
    written();
    resumed();
    const auto shown = battle().m_EnemyUnits[0]->object().find("mysteryCount")->get<engine::SpriteRenderer>();
    ASSERT_TRUE(shown->sprite);
    EXPECT_EQ(shown->sprite, CBattleResource::I()->getMysteryCountSprite(2));

    battle().m_nTurnCount = 1;
    battle().m_ePhase = PHASE::ENEMY_TURN;
    written();
    resumed();
    EXPECT_EQ(enemyUnit(0).mystery_count(), 3) << "the turn had charged them already";
}

TEST_F(PauseLogTest, KeepsABattleThatItsTurnsHaveDecided) {
    load("winlose_condition", R"({"id": "win", "code": "turn>1"})");
    battle().m_ePhase = PHASE::TURN_START;
    pass(0.5f);
    EXPECT_EQ(CSave::I()->getPauseLog()->Int("turn"), 2) << "or its last turn would be played again";
}

TEST_F(PauseLogTest, KeepsNoArenaBattle) {
    CSave::I()->deletePauseLog();
    battle().m_bArena = true;
    battle().pauseLog.SetPauseLog();
    EXPECT_FALSE(CSave::I()->getPauseLog());
}

} // namespace
