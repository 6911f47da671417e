/*
 * Checks the evaluation of formulas, including malformed ones, which give a number instead of an
 * error.
 */
#include "toolkit/NumberFomula.h"

#include <gtest/gtest.h>

#include <limits>

TEST(NumberFomula, ReadsWhatItCan) {
    // Commas are dropped, so 2,5 is 25. A missing closing bracket is supplied and a surplus one
    // ignored: 1+2)*3 is 1 + 6 = 7.
    const struct {
        const char* formula;
        double value;
    } cases[] = {
        {"1+2*3", 7},
        {"(1+2)*3", 9},
        {"8/2/2", 2},
        {"2-3-4", -5},
        {"100 * 3 / 2", 150},
        {"-5", -5},
        {"2*-3", -3},
        {"1.5*2", 3},
        {"((2))", 2},
        {"(640-40)/2-(2*(3+1))", 292},
        {"2-6/3*2+1", -1},
        {"2,5", 25},
        {"0x10+1", 1},
        {"", 0},
        {"()", 0},
        {"2*(3+1", 8},
        {"1+2)*3", 7},
        {"#+1", 1},
        {"2+", 2},
        {"2(3)", 0},
        {"3/0", std::numeric_limits<double>::infinity()},
    };
    for (const auto& [formula, value] : cases) EXPECT_EQ(NumberFomula::Eval(formula), value) << formula;
}
