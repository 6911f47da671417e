/*
 * Tests a single fighting unit away from any view: its stats, hit points, death, the life of its
 * effects, its counterattacks and the ground under it. Most tests set fields directly, give the
 * unit a status that points to a shared effect, and ask the unit what it can do. The order of
 * calls matters where turns, moves or deaths are played through. A last test turns the area of a
 * skill with the direction of the attack.
 */
#include "battle/rules/Combatant.h"
#include "battle/rules/BattleState.h"
#include "battle/rules/PatternTiles.h"
#include "data/Enemy.h"

#include "data/Store.h"

namespace {

struct CombatantTest : Store {
    Combatant unit;
    CTBuf buf;

    // The status holds a pointer to the shared effect, so later changes to buf also reach statuses
    // given earlier. Giving again under the same key replaces the old one.
    Status& give(const char* key) {
        Status block;
        block.buf = &buf;
        return unit.bufStatus.set(key, block);
    }
};

TEST_F(CombatantTest, TakesPercentagesOfItsOwnStatsAndRoundsThemByTheirSource) {
    CTEnemyData enemy;
    enemy.atk = 55;
    buf.atk = true;
    buf.value = 3;
    buf.valueP = 10;
    // 10% of 55 is 5.5. An effect rounds it upwards, to 6 when it is added and to -5 when it is
    // taken away, while a tile drops the fraction and gives 5.
    EXPECT_EQ(Status(enemy, buf).atk, 3 + 6);
    buf.valueP = -10;
    EXPECT_EQ(Status(enemy, buf).atk, 3 - 5);
    CTTileType tile;
    tile.value = 5;
    tile.valueP = 10;
    EXPECT_EQ(Status(enemy, TileEffects{{TILE_EFFECT::ATK, &tile}}).atk, 5 + 5);
}

TEST_F(CombatantTest, LosesHitPointsLethallyOrNot) {
    struct {
        int hp, change;
        bool lethal, forbears;
        int left;
    } const cases[] = {
        {30, -50, true, false, 0}, {30, -50, false, false, 1}, {30, -50, true, true, 1},
        {1, -50, true, true, 0}, {30, 500, true, false, 100},
        {0, 20, true, false, 20}, // still on the field during its exchange
    };
    unit.baseStatus.maxhp = 100;
    for (const auto& each : cases) {
        unit.hp = each.hp;
        unit.bufStatus.clear();
        buf.forbear = each.forbears;
        give("forbear");
        unit.ApplyChangeHP(each.change, each.lethal, false);
        EXPECT_EQ(unit.hp, each.left) << each.hp << " " << each.change;
    }
}

TEST_F(CombatantTest, DiesOnceAndStaysDead) {
    unit.baseStatus.maxhp = unit.hp = 10;
    unit.tilePosition = {3, 4};
    unit.ApplyChangeHP(-10, true, true);
    // removeDead notes the last tile before it takes the unit off the map, so where it fell can
    // still be asked.
    unit.removeDead();
    EXPECT_EQ(unit.deadPosition, (TilePos{3, 4}));
    EXPECT_EQ(unit.tilePosition, OFF_MAP);
    // Once removed, a unit no longer takes healing.
    unit.ApplyChangeHP(5, true, false);
    EXPECT_TRUE(unit.dead());
}

TEST_F(CombatantTest, DropsAnEffectByWhicheverOfItsLimitsComesFirst) {
    buf.turn = 2;
    buf.phase = 3;
    give("a");
    // One phase, one turn and one battle go by, and the effect is still there.
    unit.CheckBufPhase();
    unit.CheckBufTurn();
    unit.CheckBufBattle();
    EXPECT_TRUE(unit.bufStatus.contains("a"));
    // The second turn reaches the limit of 2, and the effect goes although only one of its 3
    // phases has been used.
    unit.CheckBufTurn();
    EXPECT_FALSE(unit.bufStatus.contains("a"));
}

TEST_F(CombatantTest, ActsNeitherAsleepNorParalysed) {
    const CTSkillData blow;
    Combatant target;
    unit.hp = target.hp = 1;
    unit.attackSkills.emplace_back("", 0, 0, 100).data = &blow;
    // Forces the counter and the chase, so that distance plays no part and only the ailment can
    // prevent them.
    buf.force_counter = buf.chaser = true;
    give("a");
    EXPECT_TRUE(unit.canAct() && unit.isEnableCounter(target) && unit.isEnableChaser(target));
    for (const auto effect : {CTBuf::Effect::SLEEP, CTBuf::Effect::PARALYSIS}) {
        buf.effect = effect;
        give("a");
        EXPECT_FALSE(unit.canAct() || unit.isEnableCounter(target) || unit.isEnableChaser(target))
            << int(effect);
        // foreseeCounter looks ahead to the moment after the attack: a sleeper will be awake and
        // may counter, a paralysed unit will not.
        EXPECT_EQ(unit.foreseeCounter(target) != nullptr, effect == CTBuf::Effect::SLEEP)
            << "the attack wakes it first";
    }
}

TEST_F(CombatantTest, CountersOnlyAtExactlyTheRangeOfASkill) {
    CTSkillData shot;
    shot.range = 2;
    unit.attackSkills.emplace_back("", 0, 0, 100).data = &shot;
    Combatant attacker;
    unit.hp = attacker.hp = 1;
    // The distance is taken to the tile the attacker has decided on. (1, 1) is 2 steps away and
    // matches the range, while (1, 0) is 1 step away and too near, as a range of 2 does not
    // include shorter ones.
    attacker.preDecideTilePosition = {1, 1};
    EXPECT_EQ(unit.isEnableCounter(attacker), &shot);
    attacker.preDecideTilePosition = {1, 0};
    EXPECT_EQ(unit.isEnableCounter(attacker), nullptr);
    // A forced counter lifts the demand for the exact distance.
    buf.force_counter = true;
    give("force");
    EXPECT_EQ(unit.isEnableCounter(attacker), &shot);
}

TEST_F(CombatantTest, FeelsTheGroundThatItActsFromAndTheOneWhereItBegan) {
    load(
        "tile_type", R"({"id": 1, "effect": 1, "value": 7, "walk": 1}, {"id": 3, "effect": 11, "value": 5})");
    const CActiveMapData::CSingleMapData::CMapTileData plain{0, 0, TILE_TYPE::PLAIN},
        wood{0, 1, TILE_TYPE::FOREST};
    FieldTile first, second;
    // The unit begins on (0, 0), which is forest here and heals, and (0, 1) is plain and
    // strengthens the attack.
    first.data = &wood;
    second.data = &plain;
    BattleState battle;
    battle.m_MapTiles = {{&first, &second}};
    unit.battle = &battle;

    unit.MoveToAimTappedTile({0, 1});
    EXPECT_TRUE(unit.tileEffect.contains(TILE_EFFECT::ATK));
    // Both effects hold at once: the attack bonus of the tile it acts from and the healing of the
    // tile where it began.
    EXPECT_TRUE(unit.tileEffect.contains(TILE_EFFECT::HEAL));
    unit.ResetTilePos();
    EXPECT_FALSE(unit.tileEffect.contains(TILE_EFFECT::HEAL));
    unit.MoveToAimTappedTile({0, 0});
    EXPECT_FALSE(unit.tileEffect.contains(TILE_EFFECT::ATK)) << "it acts from elsewhere";
    unit.ApplyReactBuf();
    EXPECT_TRUE(unit.tileEffect.contains(TILE_EFFECT::HEAL)) << "its second move begins there";
}

TEST(PatternTilesTest, TurnsAnAreaWithTheDirectionOfTheAttack) {
    CTSkillData skill;
    skill.radiusType = RADIUS_TYPE::NEAR;
    skill.radius = {{0, 1}, {-1, 1}, {1, 1}};
    skill.range = 1;
    // The attack goes towards +x, so an offset (x, y) becomes (y, -x) from the aimed tile. For
    // (-1, 1) that is (1, 1), which gives (7, 6).
    EXPECT_EQ(patternTiles(skill, {6, 5}, {5, 5}), (std::vector<TilePos>{{7, 5}, {7, 6}, {7, 4}}));
    skill.radius = {{0, 0}};
    skill.range = 0;
    // Aimed at its own tile, the attack has no direction. The area then lies one step towards +y.
    EXPECT_EQ(patternTiles(skill, {5, 5}, {5, 5}), (std::vector<TilePos>{{5, 6}}));
}

} // namespace
