/*
 * Checks when conditions hold and when the effects tied to them fire. Conditions are small codes
 * that ask for a moment, the kind of skill and the values of the two units, with c_ for one's own
 * side and o_ for the opponent. The effects come from passive skills or from the skill in use, and
 * their result is read from the hit points.
 */
#include "battle/rules/SkillMoments.h"

#include "Fighters.h"

namespace {

using T = CTSkillCondition::T;
using B = CTSkillCondition::B;

struct SkillMomentsTest : Fighters {
    // Of the user's blow against the enemy.
    bool holds(const std::string& code, B b, T t = T::NONE) {
        // The code is loaded under one id again for each question, so the answers do not depend on
        // earlier ones.
        load("skill_condition", R"({"id": "asked", "code": ")" + code + "\"}");
        return SkillCondition({&user, &enemy, &user, &blow, &blow, t, b}, "asked");
    }
};

TEST_F(SkillMomentsTest, AsksForMomentsSkillsAndBothUnits) {
    EXPECT_TRUE(holds("b_pre", B::PRE));
    EXPECT_FALSE(holds("b_pre", B::RE_PRE));
    EXPECT_TRUE(holds("b_always", B::POST));
    EXPECT_FALSE(holds("b_always", B::NONE, T::SELF_START_PHASE));
    EXPECT_TRUE(holds("t_self_start_phase", B::NONE, T::SELF_START_PHASE));
    EXPECT_FALSE(holds("t_action", B::PRE)) << "actions have no trigger";

    user.baseStatus.atk = 10;
    enemy.baseStatus.atk = 99;
    // 50 of 100 points is exactly the limit, which still counts. Without a prefix no unit is
    // named, and the condition fails.
    enemy.hp = 50;
    EXPECT_TRUE(holds("b_pre && c_atk==10 && o_atk==99", B::PRE));
    EXPECT_TRUE(holds("o_hp<=50%", B::PRE));
    EXPECT_FALSE(holds("c_hp<=50%", B::PRE));
    EXPECT_FALSE(holds("hp<=50%", B::PRE));

    EXPECT_TRUE(holds("c_attack_me && o_attack_enemy", B::PRE));
    EXPECT_FALSE(holds("mystery", B::PRE));
    // Once the blow changes its type, it is no longer an attack for either side.
    blow.type = SKILL_TYPE::SAPPORT_MYSTERY;
    EXPECT_TRUE(holds("mystery", B::PRE));
    EXPECT_FALSE(holds("c_attack_me || o_attack_enemy", B::PRE));
}

TEST_F(SkillMomentsTest, LetsThePassiveOfWhoIsHitAnswerTheAttacker) {
    load("buf", R"({"id": "thorns", "hp": 1, "value": -10})");
    load("skill_condition", R"({"id": "hit", "code": "b_post && o_atk==10"})");
    CTSkillData passive;
    passive.buf1 = "thorns";
    passive.buf1_condition = "hit";
    passive.buf1_target = CTBuf::BUF_TARGET::OPPO;
    passive.buf1_prob = 100;
    // Different values show whose attack is asked for: seen from the enemy, o_ is the user with
    // 10.
    enemy.baseStatus.atk = 99;
    enemy.passiveSkills.emplace_back("thorns", 0, 0, 100).data = &passive;

    checkUseSkillCondition(enemy, &user, &enemy, &blow, B::PRE);
    EXPECT_EQ(user.hp, 100);
    checkUseSkillCondition(enemy, &user, &enemy, &blow, B::POST);
    EXPECT_EQ(user.hp, 90);
    EXPECT_EQ(enemy.hp, 100);

    // With no rolls prepared the die gives 1, so a chance of 99 fails where 100 succeeds.
    passive.buf1_prob = 99;
    checkUseSkillCondition(enemy, &user, &enemy, &blow, B::POST);
    EXPECT_EQ(user.hp, 90);
}

TEST_F(SkillMomentsTest, HealsOnceInATurnThatIsTakenUpAgain) {
    load("buf", R"({"id": "breath", "hp": 1, "value": 10})");
    CTSkillData passive;
    passive.buf1 = "breath";
    passive.buf1_target = CTBuf::BUF_TARGET::SELF;
    passive.buf1_prob = 100;
    user.passiveSkills.emplace_back("breath", 0, 0, 100).data = &passive;
    user.hp = 50;
    checkPassiveSkillCondition(user, T::SELF_START_PHASE);
    EXPECT_EQ(user.hp, 60);
    // The flag marks a turn that is resumed, and the start must not heal a second time.
    checkPassiveSkillCondition(user, T::SELF_START_PHASE, true);
    EXPECT_EQ(user.hp, 60);
}

TEST_F(SkillMomentsTest, FiresTheSkillInUseForItsUserAlone) {
    load("buf", R"({"id": "cost", "hp": 1, "value": -10})");
    blow.buf1 = "cost";
    blow.buf1_target = CTBuf::BUF_TARGET::SELF;
    blow.buf1_prob = 100;
    // The enemy is asked here, but the blow belongs to the user, so nobody pays the cost.
    checkUseSkillCondition(enemy, &user, &enemy, &blow, B::PRE);
    EXPECT_EQ(user.hp, 100);
    checkUseSkillCondition(user, &user, &enemy, &blow, B::PRE);
    EXPECT_EQ(user.hp, 90) << "no condition: at every moment";
}

} // namespace
