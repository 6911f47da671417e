#include "battle/RunningBattle.h"
#include "battle/field/CBattleUnitHPNumber.h"

namespace {

using BattleSetUpTest = RunningBattle;

TEST_F(BattleSetUpTest, PlacesThePlayersDeckAndThenTheSupporter) {
    CSave::I()->getCardData("1")->mysteryLevel = 3;
    open("battle_inner");
    ASSERT_EQ(battle().m_UserTeam.units.size(), 3);
    EXPECT_EQ(userUnit(1).tilePosition, (TilePos{1, 0}));
    EXPECT_EQ(userUnit(1).atk(), 7); // its sword, from the third frame
    EXPECT_EQ(userUnit(0).mysterySkills.at(0).count, 3) << "each level saves one of the five charges";
    EXPECT_EQ(userUnit(2).characterId, "20");
    EXPECT_EQ(battle().m_UserTeam.leaderUnit, &userUnit(0));
    EXPECT_EQ(battle().m_UserTeam.friendUnit, &userUnit(2));
}

TEST_F(BattleSetUpTest, LeavesUnknownEnemiesAndThoseWithoutAPlaceAway) {
    openMap(R"("shade", "nobody", "shade", "shade")");
    open("battle_inner");
    ASSERT_EQ(battle().m_EnemyTeam.units.size(), 2);
    EXPECT_EQ(enemyUnit(0).tilePosition, (TilePos{0, 3}));
    EXPECT_EQ(enemyUnit(1).tilePosition, (TilePos{2, 3}));
}

TEST_F(BattleSetUpTest, SaysWhatIsMissingAndGoesBack) {
    const auto expectRefusal = [](const char* cause, SceneParamsRef params) {
        SCOPED_TRACE(cause);
        open("battle_inner", std::move(params));
        pass(1);
        ASSERT_TRUE(dialog());
        EXPECT_TRUE(battle().isPhase(BattleState::PHASE::WAIT));
        press("OK");
        pass(3);
        EXPECT_EQ(activeScene(), "main_inner");
    };
    expectRefusal("difficulty", sceneParams({{"difficulty", 2}}));
    expectRefusal("map", sceneParams({{"mapId", std::string("001_001_001_002")}}));
    openMap(R"("nobody")");
    expectRefusal("enemies", nullptr);
    CData::I()->loadTable("active_map", R"({"id": "001_001_001_001", "maps": [{"difficulty": [
        {"userFirstPos": [{}], "enemyFirstPos": [{}], "enemys": ["shade"]}]}]})");
    expectRefusal("tiles", nullptr);
}

TEST_F(BattleSetUpTest, ShowsAnEnemyWithoutLifeAtZero) {
    load("enemy", R"({"id": "shade", "hp": -5, "move": 1})");
    open("battle_inner");
    EXPECT_EQ(battle().m_EnemyUnits.at(0)->hpText->m_NowNum, 0);
}

TEST_F(BattleSetUpTest, FightsWithoutTheMapsPictureWhenItCannotBeRead) {
    CData::I()->loadTable("battle_map_bg", R"({"display": "none"})");
    begin();
}

TEST_F(BattleSetUpTest, AMapWithoutAPictureHasNoWeatherEither) {
    CData::I()->loadTable("battle_map_bg", "{}");
    open("battle_inner");
    EXPECT_TRUE(battle().makeMapChip->e0->object().get<engine::MeshRenderer>()->vertices.empty());
}

TEST_F(BattleSetUpTest, BeginsWithTheViewWhereTheMapSays) {
    CData::I()->loadTable("active_map",
        R"({"id": "001_001_001_001", "w": 20, "h": 20, "maps": [{"anchor_x": 1, "anchor_y": 15}]})");
    open("battle_inner");
    EXPECT_LT(battle().mapObjParent->getPosition().y, -10);
}

} // namespace
