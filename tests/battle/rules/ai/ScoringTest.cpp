/*
 * Checks the number that the computer player gives to a single action. The fixture lets the enemy
 * act on the user, and each test sets weights in the AI record, changes the fighters or the
 * action's own view of them, and reads the score again. What the action foresees is kept apart
 * from the fighters themselves, so a test can let a target fall in the one and stand in the other.
 */
#include "battle/rules/ai/Thinkers.h"

#include "data/Ai.h"

namespace {

struct ScoringTest : Thinkers {
    CTAIType ai;
    EvalAction action;

    ScoringTest() {
        enemy.AI = &ai;
        enemy.attackSkills.clear();
        user.hp = 50;
        enemy.baseStatus.move = 4;
        begin();
    }
    // Must run again after a change to the fighters' stats, because the action is set up from them
    // here.
    void begin() {
        action.init(enemy, everybody());
        action.targets = {&user};
        // In the action's view the user falls, while user.hp stays at 50; the terms on damage look
        // at the former.
        action.units.find(&user)->hp = 0;
    }
    float score() { return singleActionSumValue(action, everybody(), own(), other()); }
};

TEST_F(ScoringTest, WeighsEachTermByItsRecord) {
    user.baseStatus.atk = 30;
    user.element = Element::AQUA;
    action.move = {2, -1};
    const struct {
        int CTAIType::*weight;
        float value; // with 100
    } cases[] = {
        {&CTAIType::self_move_high, 75},
        {&CTAIType::self_move_low, 25},
        {&CTAIType::self_attack_low, 100},
        {&CTAIType::self_support_low, 100},
        {&CTAIType::target_hp_high, 50},
        {&CTAIType::target_atk_high, 300},
        {&CTAIType::target_damage_last, 100},
        {&CTAIType::target_damage_max, 100},
        {&CTAIType::target_move_walk, 100},
        {&CTAIType::target_element_aqua, 100},
        {&CTAIType::target_element_fire, 0},
    };
    // The score without weights is not 0, so it is taken off to leave the one term under test.
    const float rest = score();
    for (const auto& [weight, value] : cases) {
        ai = {};
        ai.*weight = 100;
        EXPECT_FLOAT_EQ(score() - rest, value) << value;
    }
    ai = {};
    ai.target_damage_last = 100;
    // The user falls and the enemy does not: (100 + 0) / 2.
    action.targets = {&user, &enemy}; // an average
    EXPECT_FLOAT_EQ(score() - rest, 50);
}

TEST_F(ScoringTest, FollowsTheWaysToItsOpponents) {
    ai.self_distance_near = 100;
    // Lays a straight way of so many tiles from (0, 2) towards the user and puts the enemy at x =
    // place in the action's view. Place 1 lies on the way; place 9 is neither on it nor beside it.
    const auto along = [&](int entries, int place) {
        ShortestPath::Paths ways;
        SPath& way = ways[&user];
        for (int i = 0; i < entries; ++i) way.push_back({i, 2});
        EvalUnit& me = *action.units.find(&enemy);
        me.shortestPath = std::make_shared<ShortestPath::Paths>(ways);
        me.pos = {place, 2};
        return score();
    };
    EXPECT_FLOAT_EQ(along(6, 1), 101);
    EXPECT_FLOAT_EQ(along(6, 9), 0);
    EXPECT_FLOAT_EQ(along(4, 9), 99); // so near that it counts in any case
    user.hp = 0;
    EXPECT_FLOAT_EQ(along(6, 1), 0);
}

TEST_F(ScoringTest, StaysANumberForStatsOfZero) {
    ai.self_move_low = ai.target_atk_low = 7;
    ai.self_move_high = ai.target_atk_high = 100;
    enemy.baseStatus.move = enemy.baseStatus.atk = 0;
    begin();
    // The two low weights give 7 each, the high ones nothing: 14 - 1. A division by zero would
    // give NaN, which equals no number here.
    EXPECT_FLOAT_EQ(score(), 13); // and no way to the opponent: 1 less
}

} // namespace
