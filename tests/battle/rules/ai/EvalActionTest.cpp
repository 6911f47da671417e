/*
 * Checks how a computer-led unit picks a walk and a skill with its targets. EvalAction works on
 * its own record of each unit's place and hit points, which init() fills, so decisions can build
 * on a walk or a blow that has not been played. A test sets up the field, lets the action decide
 * and reads the move, skill, targets and expected state.
 */
#include "battle/rules/ai/Thinkers.h"

namespace {

struct EvalActionTest : Thinkers {
    EvalAction action;

    // init() runs before each decision, so that what the test has changed since the last one is
    // taken in.
    void decideMove() {
        action.init(enemy, everybody());
        action.decideMoveTo(own(), other());
    }
    void decideSkill() {
        action.init(enemy, everybody());
        action.decideSkillTo(own(), other());
    }
};

TEST_F(EvalActionTest, WalksOntoFreeTilesWithinItsPoints) {
    Combatant ally;
    place(ally, {3, 4});
    place(user, {4, 3});
    battle.m_EnemyTeam.units.push_back(&ally);
    grounds[2][4].type = TILE_TYPE::FOREST;
    std::set<TilePos> ends;
    // The walk is drawn by chance, so many draws are gathered to see every end it can have.
    for (int i = 0; i < 1000; ++i) {
        decideMove();
        ends.insert(action.units.at(&enemy).pos);
    }
    // Past its ally, but neither past its opponent nor through the wood.
    EXPECT_EQ(ends, (std::set<TilePos>{{4, 4}, {3, 3}, {2, 3}, {3, 2}}));
}

TEST_F(EvalActionTest, StaysWhereItIsWhenThereIsNoWay) {
    enemy.baseStatus.move = 0;
    decideMove();
    EXPECT_EQ(action.move, TilePos());
    enemy.baseStatus.move = 3;
    place(enemy, OFF_MAP);
    decideMove();
    // A default position stands for no walk, both without points and off the map.
    EXPECT_EQ(action.move, TilePos());
}

TEST_F(EvalActionTest, StrikesWithTheTargetsOfOneSkillAlone) {
    CTSkillData shot = blow;
    shot.range = 2;
    place(user, {4, 3});
    for (const CTSkillData* second : {&blow, &shot}) { // another one in reach, and one that is not
        // This drops the second skill of the pass before.
        enemy.attackSkills.resize(1, {"", 0, 0, 100});
        enemy.attackSkills.emplace_back("", 0, 0, 100).data = second;
        decideSkill();
        ASSERT_TRUE(action.skill);
        // The blow reaches the neighbour and is chosen as second skill, index 1. The shot needs a
        // distance of exactly 2, which leaves index 0.
        EXPECT_EQ(action.skill->index, second == &blow);
        EXPECT_EQ(action.targets, std::vector<Combatant*>{&user});
        EXPECT_EQ(action.units.at(&user).hp, 90);
    }
}

TEST_F(EvalActionTest, SpreadsAnAreaFromTheEndOfItsWalk) {
    CTSkillData thrust = blow; // through two tiles in a row
    thrust.radiusType = RADIUS_TYPE::NEAR;
    thrust.radius = {{0, 0}, {0, 1}};
    Combatant behind = user;
    place(user, {2, 2});
    place(behind, {2, 1});
    battle.m_UserTeam.units.push_back(&behind);
    enemy.attackSkills.resize(1, {"", 0, 0, 100});
    enemy.attackSkills[0].data = &thrust;
    action.init(enemy, everybody());
    // This replaces the place that init() filled in, so it must come after it. From (2, 3) the
    // thrust goes down through (2, 2) to (2, 1).
    action.units.find(&enemy)->pos = {2, 3};
    action.decideSkillTo(own(), other());
    EXPECT_EQ(action.targets, (std::vector<Combatant*>{&user, &behind}));
}

TEST_F(EvalActionTest, HealsOnlyTheWoundedAndNotInSilence) {
    CTSkillData cure = blow;
    cure.type = SKILL_TYPE::SUPPORT;
    Combatant ally = enemy;
    place(ally, {4, 3});
    battle.m_EnemyTeam.units.push_back(&ally);
    enemy.supportSkills.emplace_back("", 0, 0, 100).data = &cure;
    decideSkill();
    EXPECT_FALSE(action.skill);
    ally.hp = 50;
    decideSkill();
    ASSERT_TRUE(action.skill);
    EXPECT_EQ(action.targets, std::vector<Combatant*>{&ally});
    // The gain is looked up in the action's record of the ally.
    EXPECT_GT(action.units.at(&ally).hp, 50);
    CTBuf silence;
    silence.effect = CTBuf::Effect::SILENCE;
    enemy.bufStatus.set("", {}).buf = &silence;
    decideSkill();
    EXPECT_FALSE(action.skill);
}

TEST_F(EvalActionTest, StrikesAnObstacleWhenNobodyIsInReach) {
    CTMapObject barrel;
    barrel.action = CTMapObject::MAP_OBJECT_ACTION::ATTACK;
    Combatant object;
    object.mapObjectData = &barrel;
    object.hp = 1;
    place(object, {4, 3});
    battle.m_MapObjects = {&object};
    decideSkill();
    EXPECT_EQ(action.targets, std::vector<Combatant*>{&object});
    // An object that holds a reward is left alone, while a reward of "0" counts as none.
    barrel.reward = "gem";
    decideSkill();
    EXPECT_FALSE(action.skill);
    barrel.reward = "0";
    place(user, {3, 4});
    decideSkill();
    EXPECT_EQ(action.targets, std::vector<Combatant*>{&user});
    // A unit within reach of one skill goes before an object that another skill could strike.
    CTSkillData shot = blow; // which reaches the object alone
    shot.range = 2;
    place(object, {4, 2});
    enemy.attackSkills.emplace_back("", 0, 0, 100).data = &shot;
    decideSkill();
    EXPECT_EQ(action.targets, std::vector<Combatant*>{&user});
}

} // namespace
