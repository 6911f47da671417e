/*
 * Reads a small figure from JSON text and checks its poses at given frames, playing, looping,
 * stopping and painting, and the messages for broken files. The fixture holds one player with this
 * figure and a callback that counts in calls; frames() moves the world on by one animation frame
 * at a time.
 */
#include "engine/World.h"
#include "engine/animation/AnimationPlayer.h"
#include "engine/draw/Arrivals.h"
#include "engine/draw/Brush.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

// The tests use the order in these lists: part 0 is all and 1 is eye, cell 0 is open and 1 is
// shut, animation 0 is wait and 1 is hit.
constexpr auto figure = R"({
  "textures": [ { "image": "a", "cells": { "open": [0, 0, 8, 8, 4, 4], "shut": [8, 0, 8, 8, 4, 4] } } ],
  "parts": [ { "name": "all", "add": true, "children": [ { "name": "eye", "cell": "open", "at": [0, 10] } ] } ],
  "animations": [
    { "name": "wait", "frames": 10, "fps": 10, "keys": {
        "all": { "at": [[0, [0, 0]], [4, [8, 0]]], "alpha": [[2, 0.5], [6, 1, "hold"]] },
        "eye": { "cell": [[0, "open"], [5, "shut"], [8, null]] } } },
    { "name": "hit", "frames": 4, "fps": 10, "keys": {} } ]
})";

AnimationPtr read(std::string_view text) {
    return Animation::read(text, "test", [](const std::string&) { return nullptr; });
}

struct AnimationTest : testing::Test {
    AnimationPlayer& player = Object::create("player").add<AnimationPlayer>();
    int calls = 0;
    Callback<void()> count{nobody, [this] { ++calls; }};

    AnimationTest() { player.animation = read(figure); }
    ~AnimationTest() override { World::clear(); }
    void frames(int number) {
        // Both animations have 10 frames a second; a little more than 0.1 keeps rounding from
        // leaving a step just short of its frame.
        for (int i = 0; i < number; ++i) World::frame(0.1001f);
    }
};

} // namespace

TEST_F(AnimationTest, KeysMoveTheParts) {
    using enum Animation::Number;
    const auto& wait = player.animation->clips[0];
    struct Case {
        float frame, x, alpha, cell;
    };
    // At frame 1 x is a quarter of the way from 0 to 8, so 2. Alpha has its first key's value even
    // before frame 2, and "hold" keeps 0.5 until frame 6 instead of blending. The null cell reads
    // as -1.
    for (const auto& [frame, x, alpha, cell] : {Case{0, 0, 0.5f, 0}, {1, 2, 0.5f, 0}, {4, 8, 0.5f, 0},
             {5, 8, 0.5f, 1}, {6, 8, 1, 1}, {9, 8, 1, -1}}) {
        const auto poses = player.animation->pose(wait, frame);
        EXPECT_FLOAT_EQ(poses[0][X], x) << frame;
        EXPECT_FLOAT_EQ(poses[0][Alpha], alpha) << frame;
        EXPECT_FLOAT_EQ(poses[1][CellNumber], cell) << frame;
        EXPECT_FLOAT_EQ(poses[1][Y], 10) << frame;
    }
}

TEST_F(AnimationTest, PartsTakeAnotherTextureAndTheLightOfTheOneAbove) {
    player.play("wait");
    const auto before = player.changes();
    player.setTexture(0, Texture::create(16, 8));
    EXPECT_NE(player.changes(), before);
    Brush brush;
    brush.moveTo({}, {{}, 1, {750, 1334}}, 1);
    player.paint(brush);
    // Only the eye has a cell, so there is one quad; it takes "add" from its parent.
    ASSERT_EQ(brush.vertices.size(), 4u);
    EXPECT_EQ(brush.vertices[0].color.a, 0); // light covers nothing
}

TEST_F(AnimationTest, PlaysSoManyTimesAndKeepsTheLastPicture) {
    EXPECT_FALSE(player.play("none"));
    EXPECT_FALSE(player.play(2));
    EXPECT_TRUE(player.play("hit", 2, count));
    // Two rounds of four frames are eight: after seven steps the second round is at its last
    // frame, 3, and the eighth step ends it there.
    frames(7);
    EXPECT_TRUE(player.isPlaying());
    EXPECT_EQ(player.frameNumber(), 3);
    frames(1);
    EXPECT_FALSE(player.isPlaying());
    EXPECT_EQ(player.current(), 1);
    EXPECT_EQ(player.frameNumber(), 3);
    frames(5);
    EXPECT_EQ(calls, 1);
}

TEST_F(AnimationTest, BeginsWhenItIsSeen) {
    Arrivals::note(player.object(), true);
    // What is still missing when the frame ends holds the animation at 0; the next endFrame()
    // without a miss lets it go.
    Arrivals::miss(player.object());
    Arrivals::endFrame();
    player.play("wait");
    frames(3);
    EXPECT_EQ(player.frameNumber(), 0);
    Arrivals::endFrame();
    frames(3);
    EXPECT_EQ(player.frameNumber(), 3);
}

TEST_F(AnimationTest, AnotherAnimationDropsTheOldEnd) {
    player.play(1, 1, count);
    player.play(0);
    frames(25);
    EXPECT_TRUE(player.isPlaying());
    player.play(1, 1, count);
    player.stop();
    frames(5);
    EXPECT_EQ(player.current(), -1);
    EXPECT_EQ(calls, 0);
}

TEST_F(AnimationTest, LoopsBetweenTwoFrames) {
    player.play("wait", 1);
    player.setFrameNumber(5);
    player.loopBetween(3, 7, count);
    frames(1);
    EXPECT_EQ(calls, 0);
    frames(1);
    // From 5 the second step reaches 7, which already counts as 3 again, so a round has four
    // frames.
    EXPECT_EQ(player.frameNumber(), 3);
    frames(40);
    EXPECT_EQ(player.frameNumber(), 3);
    // Forty steps are ten more rounds, yet the callback comes only once.
    EXPECT_EQ(calls, 1);
    player.endLoop();
    // From 3, seven steps reach 10, the end of the single round asked for.
    frames(7);
    EXPECT_FALSE(player.isPlaying());
}

TEST(Animation, ABrokenFileIsNamedWithTheFault) {
    std::string logged;
    const LogSink before = setLogSink([&](LogLevel, std::string_view line) { logged = line; });
    const auto broken = [&](const char* text, const char* reason) {
        EXPECT_FALSE(read(text));
        EXPECT_NE(logged.find("test"), std::string::npos) << logged;
        EXPECT_NE(logged.find(reason), std::string::npos) << logged;
    };
    broken(R"({ "parts": [ { "name": "a", "cell": "b" } ] })", "no cell b");
    broken(R"({ "animations": [ { "name": "x", "frames": 1, "keys": { "a": {} } } ] })", "x/a: no such part");
    broken(R"({ "parts": [ { "name": "a" } ],
                "animations": [ { "name": "x", "frames": 5, "keys": { "a": { "turn": [[3, 1], [2, 1]] } } } ] })",
        "keys must go forwards");
    // The sink writes to a local string, so it must be replaced before that string is gone.
    setLogSink(before);
}
