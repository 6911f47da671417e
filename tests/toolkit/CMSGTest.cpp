/*
 * Checks the message table, the counting of lines, the typing out of a text and some helpers for
 * strings. Table and typing state are kept between calls, so the order of calls within a test
 * matters.
 */
#include "toolkit/CMSG.h"

#include <gtest/gtest.h>

TEST(Messages, LoadOnlyWholeLines) {
    // The first comma ends the key and $ becomes a line break. Lines that start with #, or do not
    // have exactly two fields, are dropped, and the first A wins over the later one.
    CMSG::LoadMessageCsv("A,x$y\n#B,z\n\nC,p,q\nD\nE, text\nA,again\nLEFT,{0} left");
    EXPECT_EQ(CMSG::T("A"), "x\ny");
    EXPECT_EQ(CMSG::T("E"), " text");
    for (const char* key : {"#B", "B", "C", "D", "", "unknown"}) EXPECT_EQ(CMSG::T(key), "") << key;
    EXPECT_EQ(CMSG::T("LEFT"), "{0} left");
    EXPECT_EQ(CMSG::T("LEFT", 3), "3 left");
    // Loading replaces the whole table, even with nothing.
    CMSG::LoadMessageCsv("");
    EXPECT_EQ(CMSG::T("A"), "");
}

TEST(Messages, CountLinesOfABox) {
    // Widths count in halves: a box of 4 has 8, and the text that fills it already counts as two
    // lines. Four full-width characters do so, seven half-width ones do not.
    EXPECT_EQ(CMSG::getLineCount("abcdefg", 4), 1);
    EXPECT_EQ(CMSG::getLineCount("abcdefgh", 4), 2);
    EXPECT_EQ(CMSG::getLineCount("あいうえ", 4), 2);
    EXPECT_EQ(CMSG::getLineCount("ｱｲｳｴｵｶｷ", 4), 1);
    EXPECT_EQ(CMSG::getLineCount("\n", 4), 2);
}

TEST(Messages, TypeOutAText) {
    // 1.2 / 0.5 is 2.4, which shows the third character. At 2.5 all five are out, but the end is
    // reported only past that, and changeTextEnd tells it once.
    EXPECT_EQ(CMSG::getStringByLength("あいうえお", 1.2f, 0.5f), "あいう");
    EXPECT_FALSE(CMSG::changeTextEnd());
    EXPECT_EQ(CMSG::getStringByLength("あいうえお", 2.5f, 0.5f), "あいうえお");
    EXPECT_FALSE(CMSG::nowTextEnd());
    EXPECT_EQ(CMSG::getStringByLength("あいうえお", 2.6f, 0.5f), "あいうえお");
    EXPECT_TRUE(CMSG::changeTextEnd());
    EXPECT_FALSE(CMSG::changeTextEnd());
    CMSG::getTextEndIcon(false);
    EXPECT_FALSE(CMSG::changeTextEnd());
}

TEST(Messages, FindWhatIsInBrackets) {
    EXPECT_EQ(CMSG::PinchedText("a[b]c", '[', ']'), "b");
    EXPECT_EQ(CMSG::PinchedText("a「あ」c", U'「', U'」'), "あ");
    for (const char* text : {"a[b[c]", "a[b", "ab]"}) EXPECT_EQ(CMSG::PinchedText(text, '[', ']'), "");
    EXPECT_TRUE(CMSG::checkControllCharacter("a:b"));
    EXPECT_FALSE(CMSG::checkControllCharacter("アリス"));
    EXPECT_EQ(CMSG::getEncode("aあ😀", "UTF-16", "Shift_JIS"), "aあ?");
}
