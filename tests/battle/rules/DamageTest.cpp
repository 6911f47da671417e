/*
 * Follows the calculation of damage and healing between two units with rolls and stats set in
 * advance. skillProbCheck uses up the rolls and returns flags for avoiding, guarding and critical
 * hits. calcAttackSkillDamage takes these flags by reference, works out the amount and adds what
 * the elements contributed. The remaining tests look at single parts: defence and guard limits,
 * the factor for elements, special attacks and healing.
 */
#include "battle/rules/Damage.h"

#include "battle/rules/Fighters.h"

namespace {

using E = EFFECT_TYPE;

struct DamageTest : Fighters {
    DamageTest() {
        load("element_advantage",
            R"({"id": 1, "e1": 1, "e2": 0.8, "e3": 1.5}, {"id": 2, "e1": 1.2, "e2": 1, "e3": 0.8})");
        user.element = Element::FIRE;
        enemy.element = Element::WOOD;
    }
    int damageOf(E& flags) { return calcAttackSkillDamage(&blow, user, enemy, flags); }
};

TEST_F(DamageTest, FollowsTheRollsToTheLastPoint) {
    blow.power = 10;
    blow.powerP = 150;
    user.baseStatus.atk = 200;
    user.baseStatus.critical = 18;
    user.luck = 29;
    enemy.luck = 19;
    enemy.baseStatus.def = 100;
    enemy.baseStatus.physic_avoid = 9;
    enemy.baseStatus.physic_guard = 50;
    enemy.baseStatus.physic_perforate = 25;
    enemy.baseStatus.physic_mitig = 30;
    // The base is 200 * 150% + 10 - 100 = 210, and the element makes it 315. A critical hit adds
    // half, 472.5, expected as 473. A guard takes 30% away, 220.5, expected as 221, and a broken
    // guard leaves the full 315. A roll equal to the chance still succeeds, as 0.50 does against a
    // guard of 50.
    struct {
        std::deque<float> rolls; // avoid, guard, perhaps guard break, critical
        E flags;
        int damage;
    } const cases[] = {
        {{0.11f, 0.51f, 0.21f}, E::NONE, 315},
        {{0.11f, 0.51f, 0.20f}, E::CRITICAL, 473},
        {{0.11f, 0.50f, 0.31f, 0}, E::GUARD, 221},
        {{0.11f, 0.50f, 0.25f, 0}, E::GUARD | E::GUARD_BREAK, 315},
        {{0.10f, 0.51f, 0.20f}, E::AVOID | E::CRITICAL, 0},
    };
    for (const auto& each : cases) {
        rolls = each.rolls;
        E flags = skillProbCheck(user, enemy, E::DAMAGE);
        EXPECT_EQ(flags, E::DAMAGE | each.flags) << each.damage;
        // Every roll has to be used. Even an avoided attack draws for guard and critical, and a
        // successful guard draws once more for its breaking, so one draw too few or too many would
        // shift the results that follow.
        EXPECT_TRUE(rolls.empty()) << each.damage;
        EXPECT_EQ(damageOf(flags), each.damage);
        // An avoided attack deals 0 and does not report an advantage of elements.
        EXPECT_EQ(has(flags, E::ELEMENT_ADV), each.damage != 0);
    }
    user.attack_element = AttackElement(3); // of no kind, and so never avoided
    // The first roll of 0.01 would avoid an attack of an ordinary kind.
    rolls = {0.01f, 0.51f, 0.21f};
    EXPECT_EQ(skillProbCheck(user, enemy, E::DAMAGE), E::DAMAGE);
}

TEST_F(DamageTest, MeetsTheDefenceOfItsKindAndDealsAtLeastOne) {
    user.baseStatus.atk = 50;
    enemy.element = Element::FIRE;
    enemy.baseStatus.def = 20;
    enemy.baseStatus.mdef = 60;
    enemy.baseStatus.magic_guard = 150;
    E flags{};
    // Physical: 50 - 20 = 30. Magic meets the other defence, 50 - 60, and is lifted to 1.
    EXPECT_EQ(damageOf(flags), 30);
    EXPECT_EQ(calcGuardProb(user, enemy), 0);
    user.attack_element = AttackElement::MAGIC;
    EXPECT_EQ(damageOf(flags), 1);
    // The chance to guard is held at 95 although the stat says 150, so some attacks always get
    // through.
    EXPECT_EQ(calcGuardProb(user, enemy), 95);
}

TEST_F(DamageTest, WidensWhatElementsDoByTileAndEffect) {
    CTTileType tile;
    tile.value = 30;
    CTBuf intense, dull;
    intense.element_intense = dull.element_intense_delete = true;
    Status intensity;
    intensity.buf = &intense;
    intensity.element_intense = 20;
    Status dullness;
    dullness.buf = &dull;
    // The tile moves the factor by 0.3 away from 1: 1.2 becomes 1.5, and 0.8 becomes 0.5. The
    // effect adds 0.2 more, up to 1.7, unless the defender carries the one that cancels it. That
    // leaves the tile's share alone. A factor of exactly 1 is never moved.
    struct {
        Element skill, defender;
        bool onTile, isIntense, isDulled;
        float factor;
        E flags;
    } const cases[] = {
        {Element::AQUA, Element::FIRE, false, false, false, 1.2f, E::ELEMENT_ADV},
        {Element::AQUA, Element::FIRE, true, false, false, 1.5f, E::ELEMENT_ADV},
        {Element::AQUA, Element::FIRE, true, true, false, 1.7f, E::ELEMENT_ADV},
        {Element::AQUA, Element::FIRE, true, true, true, 1.5f, E::ELEMENT_ADV},
        {Element::AQUA, Element::WOOD, true, false, false, 0.5f, E::ELEMENT_NADV},
        {Element::AQUA, Element::AQUA, true, true, false, 1, E::NONE},
        {Element::AQUA, Element::NONE, true, false, false, 1, E::NONE},
        {Element::UNIT, Element::WOOD, false, false, false, 1.5f, E::ELEMENT_ADV}, // the user's own fire
    };
    for (const auto& each : cases) {
        blow.element = each.skill;
        enemy.element = each.defender;
        user.tileEffect = {};
        if (each.onTile) user.tileEffect = {{TILE_EFFECT::CHANGE_ADV, &tile}};
        user.bufStatus.clear();
        enemy.bufStatus.clear();
        if (each.isIntense) user.bufStatus.set("", intensity);
        if (each.isDulled) enemy.bufStatus.set("", dullness);
        // Starts without flags in each case, as the calculation adds to what it is given.
        E flags{};
        EXPECT_FLOAT_EQ(calcAttackMagnification(&blow, user, enemy, flags), each.factor);
        EXPECT_EQ(flags, each.flags);
    }
}

TEST_F(DamageTest, AddsUpSpecialAttacksUnlessTheDefenderLetsNoneCount) {
    load("battle", R"({"world": 100, "midmap": 10, "quest": 20, "battle": 30})");
    // The targets name the map with growing precision: midmap, quest and battle. The map id begins
    // with all three, so 100, 200 and 300 percent all count.
    load("character", R"({"id": "7", "spatk_fly": 10, "spatk_arch": 5, "spatk_wood": 25})");
    load("sp_attack", R"({"id": "7", "type": 20, "target": "100_010", "value": 100},
        {"id": "7", "type": 21, "target": "100_010_020", "value": 200},
        {"id": "7", "type": 23, "target": "100_010_020_030", "value": 300},
        {"id": "7", "type": 10, "target": "shadow", "value": 400})");
    CActiveMapData map;
    map.id = "100_010_020_030";
    battle.m_MapData = &map;
    user.characterId = "7";
    // Matches the target of the last entry and adds 400 percent. Flying, the bow and the wood
    // element add 10, 5 and 25.
    enemy.cId = "shadow";
    enemy.weapon = EQUIP_TYPE::BOW;
    CTMoveType wings;
    wings.moveType = MOVE_TYPE::FLY;
    enemy.moveType = &wings;
    // Without an element the factor starts from 1, so the sum shows the special attacks alone:
    // 11.4 in total.
    blow.element = Element::NONE;
    E flags{};
    EXPECT_FLOAT_EQ(
        calcAttackMagnification(&blow, user, enemy, flags), 1 + 1 + 2 + 3 + 4 + 0.1f + 0.05f + 0.25f);

    CTBuf buf;
    buf.spatk_delete = true;
    enemy.bufStatus.set("", {}).buf = &buf;
    // The effect on the defender strikes out every special attack, and the bare 1 is left.
    EXPECT_EQ(calcAttackMagnification(&blow, user, enemy, flags), 1);
}

TEST_F(DamageTest, HealsByTheTargetsSizeAndTheHealersStrength) {
    blow.power = 20;
    blow.powerP = 50;
    user.baseStatus.atk = 151;
    enemy.baseStatus.maxhp = 1000;
    // 20% of the target's 1000 hit points is 200, and 50% of the healer's attack of 151 is 75.5.
    // Together that is 275.5, rounded to 276.
    EXPECT_EQ(calcSupportSkillHeal(&blow, user, enemy), 276);
}

} // namespace
