#include "battle/RunningBattle.h"
#include "battle/field/CBattleResource.h"
#include "battle/field/CBattleUnitBase.h"
#include "battle/field/coords.h"
#include "battle/rules/BattleState.h"
#include "battle/view/CBattleFooter.h"
#include "engine/touch/BoxCollider.h"
#include "shell/effects/CAudio.h"

#include "support/InstallBundle.h"
#include "support/RunningGame.h"
#include "support/Wave.h"

namespace {

// A unit of its own on a field of four plain tiles in a row.
struct FieldUnitTest : RunningGame {
    CActiveMapData::CSingleMapData::CMapTileData plain{0, 0, TILE_TYPE::PLAIN};
    FieldTile tiles[4];
    CTMoveType walk;
    BattleState battle;
    CBattleUnitBase* unit = nullptr;

    void SetUp() override {
        RunningGame::SetUp();
        for (int x = 0; x < 4; ++x) {
            tiles[x].x = x;
            tiles[x].data = &plain;
            battle.m_MapTiles.push_back({&tiles[x]});
        }
        engine::Object::create("resource").add<CBattleResource>();
        walk.cost = {{TILE_TYPE::PLAIN, 1}};
        unit = &engine::Template("battle/unit").make()->add<CBattleUnitBase>();
        unit->battle = &battle;
        unit->moveType = &walk;
        unit->baseStatus.maxhp = unit->hp = 50;
        unit->init(0, "1", "", "", {0, 0}, getTileSize());
        battle.m_UserTeam.units = {unit};
        pass(0.1f);
    }

    bool standsOn(TilePos tile) const {
        return unit->object().position().xy() == getTilePos(tile).xy() && unit->tilePosition == tile;
    }
    bool isTouchable() const { return unit->object().get<engine::BoxCollider>()->size == getTileSize(); }
};

TEST_F(FieldUnitTest, WalksToTheLastTileThatItWasSentToAndBack) {
    unit->MoveToAimTappedTile({3, 0});
    pass(0.1f);
    EXPECT_FALSE(isTouchable());
    unit->MoveToAimTappedTile({1, 0});
    pass(0.18f); // the first walk would have ended
    EXPECT_TRUE(unit->isTileAnimating());
    EXPECT_FALSE(isTouchable());
    pass(0.2f);
    EXPECT_TRUE(standsOn({1, 0}));
    EXPECT_TRUE(isTouchable());

    unit->returnToPreMoveTile();
    pass(0.4f);
    EXPECT_TRUE(standsOn({0, 0}));
}

TEST_F(FieldUnitTest, MakesStepsOnlyWhenItWalks) {
    installBundle("sound/se/se118", "sound/se/SE118.wav", "sound", wave(1));
    CData::USE_SERVER = true; // sounds are looked for among what is installed
    const auto isHeard = [] {
        return std::ranges::any_of(CAudio::I()->se, [](const auto& source) { return source->isPlaying(); });
    };
    unit->returnToPreMoveTile();
    pass(0.1f);
    EXPECT_FALSE(isHeard()) << "it stands there";
    unit->MoveToAimTappedTile({1, 0});
    pass(0.1f);
    EXPECT_TRUE(isHeard());
}

TEST_F(FieldUnitTest, DiesOnItsWayAndComesBackWhole) {
    unit->mysterySkills.emplace_back("", 0, 4, 100);
    unit->MoveToAimTappedTile({2, 0});
    pass(0.1f);
    unit->ApplyChangeHP(-50, true, true);
    EXPECT_FALSE(unit->object().isActive());
    EXPECT_EQ(battle.getUnitInTile({2, 0}), nullptr);

    Combatant other; // takes its tile
    other.tilePosition = {2, 0};
    battle.m_EnemyTeam.units = {&other};
    unit->ContinueHeal();
    pass(0.4f);
    EXPECT_TRUE(standsOn({3, 0}));
    EXPECT_TRUE(unit->object().isActive());
    EXPECT_TRUE(isTouchable());
    EXPECT_EQ(unit->hp, 50);
    EXPECT_EQ(unit->preMoveTilePosition, (TilePos{3, 0}));
    EXPECT_TRUE(unit->mysterySkills[0].isCharged());
    unit->ApplyChangeHP(-50, true, true);
    EXPECT_FALSE(unit->object().isActive());
}

TEST_F(FieldUnitTest, ShowsItsChargeInTheUsualSizeAlsoWhenAChangeIsCutShort) {
    unit->mysterySkills.emplace_back("", 0, 4, 100);
    const engine::Object& number = *unit->object().find("mysteryCount");
    const engine::Vec3 usual = number.scale();
    unit->MysteryCountUp(1);
    pass(0.15f);
    EXPECT_GT(number.scale().x, usual.x);
    unit->resetMysteryCount("");
    EXPECT_EQ(number.scale().x, usual.x);
}

using FieldObjectTest = RunningBattle;

TEST_F(FieldObjectTest, LeavesItsRuinsWhereItStood) {
    load("map_object", R"({"id": "fence", "hp": 10, "action": 1, "reward_type": 3, "move": 1})");
    CData::I()->loadTable("battle_map_bg", R"({"display": [{"layer": []}, {"layer": []}, {"layer": []}]})");
    openMap(R"("shade")", R"("fence")");
    open("battle_inner");
    battle().m_MapObjects.at(0)->ApplyChangeHP(-10, true, true);
    const auto& picture = battle().makeMapChip->layer0->object().get<engine::MeshRenderer>()->vertices;
    const auto seen = std::ranges::find_if(picture, [](const auto& corner) { return corner.color.a > 0; });
    ASSERT_NE(seen, picture.end());
    EXPECT_EQ(seen->position, (engine::Vec2{TILE, TILE}));
}

TEST_F(FieldObjectTest, GivesItsTreasureAway) {
    load("map_object", R"({"id": "chest", "hp": 10, "action": 1, "reward_type": 1, "move": 1})");
    openMap(R"("shade")", R"("chest")");
    open("battle_inner");
    battle().m_MapObjects.at(0)->ApplyChangeHP(-10, true, true);
    EXPECT_EQ(CBattleFooter::I()->treasureCount->text, "001");
}

} // namespace
