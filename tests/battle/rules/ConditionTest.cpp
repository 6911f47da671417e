/*
 * Tests how conditions written as text are judged: first the joining of terms with && and ||, then
 * the comparison of a number with a limit or a percentage. A condition is split into terms and
 * operators, and holds asks a callback about each term.
 */
#include "battle/rules/Condition.h"

#include <gtest/gtest.h>

namespace {

bool isTrue(const char* code) {
    return holds(CTSkillCondition::_p(code), [](const std::string& term) { return term == "yes"; });
}

TEST(ConditionTest, JoinsFromLeftToRightWithoutPrecedence) {
    EXPECT_TRUE(isTrue("yes"));
    // Read from the left this is (yes||no)&&no, which fails. With the usual precedence of && it
    // would hold.
    EXPECT_FALSE(isTrue("yes||no&&no"));
    EXPECT_TRUE(isTrue("yes||(no&&no)"));
    EXPECT_TRUE(isTrue("no&&no||yes"));
}

TEST(ConditionTest, DoesNotHoldWhenBadlyFormed) {
    // The callback agrees to every term, so only the faulty form can make these fail: nothing at
    // all, an operator without a right side, and an unknown operator.
    EXPECT_FALSE(holds({}, [](const std::string&) { return true; }));
    EXPECT_FALSE(holds({"a", "&&"}, [](const std::string&) { return true; }));
    EXPECT_FALSE(holds({"a", "or", "b"}, [](const std::string&) { return true; }));
}

TEST(ConditionTest, ReadsAnOperatorFromTheNumbersSideWhenItStandsBehindIt) {
    EXPECT_TRUE(checkRemString("<=3", 3, 0));
    EXPECT_FALSE(checkRemString("<3", 3, 0));
    // With the operator behind it, the number is the left side: 3 < 4 holds, 3 < 3 does not.
    EXPECT_TRUE(checkRemString("3<", 4, 0));
    EXPECT_FALSE(checkRemString("3<", 3, 0));
    // The spelling => is read as "at least", so this asks whether 3 >= 2.
    EXPECT_TRUE(checkRemString("3=>", 2, 0));
    EXPECT_TRUE(checkRemString("==3", 3, 0));
    EXPECT_FALSE(checkRemString("3", 3, 0));
    EXPECT_FALSE(checkRemString("<many", 3, 0));
}

TEST(ConditionTest, RoundsAShareOfTheWholeToTheEvenNeighbour) {
    // 101 of 200 is 50.5%, which rounds to the even 50 and not to 51.
    EXPECT_TRUE(checkRemString("<=50%", 101, 200));
    EXPECT_FALSE(checkRemString(">50%", 101, 200));
    // A share of nothing never holds, though 10 is not below half of 0 either way.
    EXPECT_FALSE(checkRemString("<50%", 10, 0));
}

} // namespace
