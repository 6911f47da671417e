/*
 * Checks that marks of the form [word:reading] are taken out of a text and returned with their
 * places.
 */
#include "toolkit/RubyMarks.h"

#include <gtest/gtest.h>

TEST(RubyMarks, AreTakenOutOfTheText) {
    // Places are the first and last character in the clean text, counted in characters and not in
    // bytes: 晴天 follows three others and stands at 3 to 4. Brackets without a word, a colon or an
    // end stay in the text.
    const struct {
        const char *text, *clean;
        std::vector<ruby_data> rubies;
    } cases[] = {
        {"今日は[晴天:せいてん]です", "今日は晴天です", {{3, 4, "せいてん"}}},
        {"[春:はる]と[秋:あき]", "春と秋", {{0, 0, "はる"}, {2, 2, "あき"}}},
        {"10:00 [月:つき]", "10:00 月", {{6, 6, "つき"}}},
        {"[a] 1:2 [月:つき]", "[a] 1:2 月", {{8, 8, "つき"}}},
        {"]x:[月:つ", "]x:[月:つ", {}},
        {"[:つき]", "[:つき]", {}},
        {"", "", {}},
    };
    for (const auto& [text, clean, rubies] : cases) {
        const RubyMarks marks = cut_ruby(text);
        EXPECT_EQ(marks.text, clean);
        EXPECT_EQ(marks.rubies, rubies) << text;
    }
}

TEST(RubyMarks, BeyondTheTenthLoseTheirReading) {
    std::string text, clean;
    for (int i = 0; i < 12; ++i) text += "[月:つき]", clean += "月";
    const RubyMarks marks = cut_ruby(text);
    EXPECT_EQ(marks.text, clean);
    // All twelve marks are cut from the text, but only RUBY_NUM readings are kept.
    EXPECT_EQ(marks.rubies.size(), RUBY_NUM);
}
