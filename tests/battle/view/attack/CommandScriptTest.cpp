/*
 * Checks how an attack script is unrolled before it is played. The part between the loop marks is
 * written once for each hit, "$" becomes the number of the round, and what follows the loop moves
 * back by the rounds added. Values given as text are read as numbers, formulas or colours on the
 * way.
 */
#include "battle/view/attack/CommandScript.h"

#include <gtest/gtest.h>

#include <algorithm>

namespace {

ScriptFrames frames(const std::string& script, int hits) {
    return UpdateLoopFrame(*Vel::DataStore::fromJson(script), hits);
}

// With three hits and a loop of 8 frames, 20 also lands on 28 and 36, and 24 on 32 and 40. What
// follows moves by 2 times 8, from 40 to 56 and from 50 to 66, clear of the loop.
const std::string THREE_STROKES = R"({"0": [{}], "10": [{}], "loopStart1": {"frame": 8},
    "20": [{"count": "$", "x": "$*40"}], "24": [{"target": "unit[$]"}], "loopEnd1": {},
    "40": [{"name": "back"}], "50": [{"name": "end"}]})";

TEST(CommandScriptTest, PlaysItsLoopOnceForEachHit) {
    const ScriptFrames script = frames(THREE_STROKES, 3);
    std::vector<int> at;
    for (const auto& [frame, commands] : script) at.push_back(frame);
    // Sorted first, so the comparison does not depend on how the frames are stored.
    std::ranges::sort(at);
    EXPECT_EQ(at, (std::vector{0, 10, 20, 24, 28, 32, 36, 40, 56, 66}));
    EXPECT_EQ(script.at(36)[0].count, 3);
    // The third round: 3 * 40.
    EXPECT_EQ(script.at(36)[0].x, 120);
    EXPECT_EQ(script.at(32)[0].target, "unit[2]");
    EXPECT_EQ(script.at(56)[0].name, "back");

    EXPECT_EQ(frames(THREE_STROKES, 1).at(20)[0].count, 1);
    EXPECT_EQ(frames(THREE_STROKES, 1).at(50)[0].name, "end");
    // No hits still leaves the six frames as written, like a single round.
    EXPECT_EQ(frames(THREE_STROKES, 0).size(), 6u);
}

TEST(CommandScriptTest, CopiesTheLoopFromWhatWasWrittenWhenItsRoundsOverlap) {
    const ScriptFrames script =
        frames(R"({"loopStart1": {"frame": 4}, "20": [{"x": "$"}], "24": [{"y": "$"}]})", 2);
    // The second round of frame 20 lands here too, but the command written at 24 stays in front.
    // Its own copy goes to 28, with the 2 of its round.
    EXPECT_EQ(script.at(24)[0].y, 1);
    EXPECT_EQ(script.at(28)[0].y, 2);
}

TEST(CommandScriptTest, ReadsNumbersAsFormulasAndColoursAsParts) {
    const CommandScript command = frames(
        R"({"0": [{"frame": 3.9, "x": "10+2*3", "loop": "True", "color": "255,0,51"}], "half": [{}]})", 1)
                                      .at(0)[0];
    // Fractions are cut off, not rounded. The frame named "half" is no number and is passed over.
    EXPECT_EQ(command.frame, 3);
    EXPECT_EQ(command.x, 16);
    // The text "True" does not count as the boolean.
    EXPECT_FALSE(command.loop);
    // Each part is divided by 255, so 51 gives 0.2; the missing fourth part is full opacity.
    EXPECT_EQ(command.color, (engine::Color{1, 0, 0.2f, 1}));
    EXPECT_EQ(command.target, "attack");
    EXPECT_EQ(frames(R"({"loopStart1": {"frame": "much"}, "0": [{}], "loopEnd1": {}})", 2).size(), 1u);
}

} // namespace
