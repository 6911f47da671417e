/*
 * Checks number patterns and the placing of arguments into texts.
 */
#include "toolkit/Format.h"

#include <gtest/gtest.h>

TEST(Format, WritesNumbersByPattern) {
    // Halves round away from zero, so 2.5 gives 3 and 12.5 % gives 13%. 1.005 becomes 1.01
    // although its double lies just below, so the decimal digits are what is rounded. A number
    // that rounds to zero loses its minus sign, and a text ignores the pattern.
    const struct {
        Vel::Value number;
        const char *pattern, *text;
    } cases[] = {
        {1234567, "#,0", "1,234,567"},
        {12345678.0f, "#,0", "12,345,678"},
        {-1234, "#,###,###,##0", "-1,234"},
        {0, "#,###,###,##0", "0"},
        {100, "#,0", "100"},
        {7, "000", "007"},
        {1234, "000", "1234"},
        {7, "0#", "07"},
        {0, "#", ""},
        {7, "##0\\%", "7%"},
        {0.125, "0%", "13%"},
        {0.5, "0", "1"},
        {2.5, "0", "3"},
        {-0.4, "0", "0"},
        {1.005, "##0.00", "1.01"},
        {99.996f, "0.00", "100.00"},
        {0.05, "0.0#", "0.05"},
        {3.0, "0.##", "3"},
        {0.004, "0.00", "0.00"},
        {12, "'No.'0", "No.12"},
        {5, "0年", "5年"},
        {7, "D3", "007"},
        {1234.5, "N0", "1,235"},
        {"abc", "0", "abc"},
    };
    for (const auto& [number, pattern, text] : cases)
        EXPECT_EQ(Vel::formatNumber(number, pattern), text) << pattern;
}

TEST(Format, PutsArgumentsIntoTexts) {
    EXPECT_EQ(Vel::format("{1}/{0:#,0} {{{1}}}", {12345, "x"}), "x/12,345 {x}");
    // With one argument only {0} exists; lone braces and other indexes throw.
    for (const char* text : {"{1}", "{", "}", "{x}", "{-1}", "{0"})
        EXPECT_ANY_THROW(Vel::format(text, {1})) << text;
}
