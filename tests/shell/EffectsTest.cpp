/*
 * Runs effects frame by frame through a CEffectManager and checks their numbers, their lifetime
 * and the callbacks that report their end. The effects come from a small template whose player
 * names the animation "shine", and note collects the reported numbers in ended. shotEffect() plays
 * once and removes itself, while showEffect() stays until hideEffect(). One test also reads drawn
 * pixels, which is why the fixture builds on OffScreen.
 */
#include "engine/Log.h"
#include "engine/World.h"
#include "engine/draw/Camera.h"
#include "shell/effects/CEffectManager.h"
#include "support/OffScreen.h"

using namespace engine;

namespace {

// An effect of ten frames, a third of a second.
struct EffectsTest : OffScreen {
    // The manager belongs to World and is gone after World::clear(), so the destructor must not
    // use it past that point.
    CEffectManager& effects = Object::create("effects").add<CEffectManager>();
    AnimationPtr animation = Animation::read(R"({ "textures": [], "parts": [ { "name": "all" } ],
                             "animations": [ { "name": "shine", "frames": 10 }, { "name": "burst", "frames": 10 } ] })",
        "shine", {});
    Template shine = Template::fromJson(
        Json::parse(R"({ "children": [ { "name": "picture" },)"
                    R"({ "name": "player", "AnimationPlayer": { "animation": "shine" } } ] })"),
        "shine");
    std::vector<int> ended;
    CEffectManager::onEffectEndCallback note{nobody, [this](int id) { ended.push_back(id); }};
    using Ids = std::vector<int>;

    EffectsTest() {
        setLogSink([](LogLevel, std::string_view) {});
        run(1);
    }
    ~EffectsTest() override {
        World::clear();
        setLogSink({});
    }
    // One step is one animation frame at 30 per second, so run(10) is the length of a whole
    // effect.
    void run(int frames) {
        while (frames-- > 0) World::frame(1 / 30.f);
    }
    AnimationPlayer& player(int id) { return *effects.getEffectObject(id)->getBelow<AnimationPlayer>(); }
};

} // namespace

TEST_F(EffectsTest, GoOnceAndCallBackWithTheirNumber) {
    EXPECT_EQ(effects.shotEffect(shine, {1, 2}, {2, 2, 2}, 0, note, 10), 1);
    EXPECT_EQ(effects.shotEffect(shine, "burst", {}, {1, 1, 1}, {}, nullptr, note, 5), 2);
    Object& first = *effects.getEffectObject(1);
    EXPECT_EQ(first.position(), (Vec3{1, 2}));
    // The scale is divided by 100 on the way in, 2 becoming 0.02, while the position is taken as
    // it is.
    EXPECT_FLOAT_EQ(first.scale().x, 0.02f);
    run(5);
    EXPECT_EQ(player(2).current(), 1);
    EXPECT_EQ(player(2).object().layer(), 5);
    EXPECT_EQ(ended, Ids());
    // 15 frames in all, past the end of both ten-frame effects.
    run(10);
    EXPECT_EQ(ended, (Ids{1, 2}));
    EXPECT_EQ(effects.getEffectObject(1), nullptr);
}

TEST_F(EffectsTest, FollowEachOtherWithoutAGap) {
    int next = 0;
    const auto follow = [&](int) { next = effects.showEffect(shine, {}, 0); };
    effects.shotEffect(shine, {}, {1, 1, 1}, 0, {nobody, follow}, 10);
    while (!next) run(1);
    EXPECT_TRUE(player(next).isPlaying());
}

TEST_F(EffectsTest, StayUntilTheyAreHidden) {
    const int id = effects.showEffect(shine, {}, 0, note);
    // Three times the length of the animation, after which the effect must still be there to be
    // hidden.
    run(30);
    // Hiding without a fade removes the effect at once and drops its callback. With a fade it
    // lives on for some frames and reports its number at the end.
    effects.hideEffect(id, false);
    EXPECT_EQ(effects.getEffectObject(id), nullptr);

    const int fading = effects.showEffect(shine, {}, 0, note);
    run(15);
    effects.hideEffect(fading, true);
    run(2);
    EXPECT_TRUE(effects.getEffectObject(fading));
    run(10);
    EXPECT_EQ(ended, Ids{fading}); // the first one was cut off
}

TEST_F(EffectsTest, HoldThemselvesBetweenTwoFrames) {
    const int id = effects.showEffect(shine, {}, 0);
    effects.setFrameLoop(id, 4, 8, note);
    run(7);
    // The range of five frames is run through several times, yet the callback must come once.
    for (int i = 0; i < 20; ++i) {
        run(1);
        EXPECT_GE(player(id).frameNumber(), 4);
        EXPECT_LE(player(id).frameNumber(), 8);
    }
    EXPECT_EQ(ended, Ids{id});
}

TEST_F(EffectsTest, ForgetWhoWaitedForAFrameLoopWithTheNextOne) {
    const int left = effects.showEffect(shine, {}, 0);
    effects.setFrameLoop(left, 4, 8, note);
    // A new loop replaces the callback of the one before, even when it brings none of its own.
    effects.setFrameLoop(left, 1, 2);
    run(20);
    EXPECT_EQ(ended, Ids());
    // Here the callback belongs to the effect itself, so loops without one leave it in place. It
    // is called once, not once for each loop.
    const int placed = effects.showEffect(shine, {}, 0, note);
    effects.setFrameLoop(placed, 4, 8);
    effects.setFrameLoop(placed, 1, 2);
    run(20);
    EXPECT_EQ(ended, Ids{placed});
}

TEST_F(EffectsTest, AnswerAtOnceForWhatIsMissing) {
    EXPECT_EQ(effects.shotEffect("no", "such", {}, {1, 1, 1}, 0, note, 10), 0);
    EXPECT_EQ(ended, Ids{0});
    // A kind out of range gives 0 from shotEffect() and -1 from showEffect(), and no callback,
    // unlike the unknown name above, which reports 0 before the call returns.
    EXPECT_EQ(effects.shotEffect(CEffectManager::NUM, {}, 0, note), 0);
    EXPECT_EQ(effects.showEffect(CEffectManager::NUM, {}, 0, note), -1);
    EXPECT_EQ(ended, Ids{0});
    // The template exists and only the animation is missing, so the effect gets a real number and
    // reports its end within two frames. Whoever waits for it is not left hanging. A template
    // without a player behaves the same way.
    const int id = effects.shotEffect(shine, "no such", {}, {1, 1, 1}, {}, nullptr, note, 5);
    run(2);
    EXPECT_EQ(ended, (Ids{0, id}));
    const Template broken = Template::fromJson(Json::parse(R"({ "name": "no player" })"), "broken");
    const int still = effects.shotEffect(broken, {}, {1, 1, 1}, 0, note, 10);
    run(2);
    EXPECT_EQ(ended, (Ids{0, id, still}));
}

TEST_F(EffectsTest, WearOtherTexturesFromTheirFirstFrameOn) {
    Object::create("camera").add<Camera>();
    const auto filled = [](Pixel color) {
        const TexturePtr texture = Texture::create(200, 200);
        texture->fill(color);
        return texture;
    };
    constexpr Pixel red{255, 0, 0, 255}, blue{0, 0, 255, 255};
    // Replaces the fixture's animation under the same name, so that effects made from now on have
    // a texture. The loader answers with red whatever image is asked for.
    animation = Animation::read(
        R"({ "textures": [ { "image": "", "cells": { "all": [0, 0, 200, 200, 100, 100] } } ],
             "parts": [ { "name": "all", "cell": "all" } ], "animations": [ { "name": "shine", "frames": 10 } ] })",
        "shine", [&](const std::string&) { return filled(red); });
    const int plain = effects.showEffect(shine, {2, 0}, 0);
    const int swapped = effects.showEffect(shine, {}, 0);
    effects.setSwapImage(swapped, {{0, filled(blue)}});
    run(1);
    effects.setSwapImage(plain, {{0, filled(blue)}}); // too late
    run(1);
    // The effects stand 2 units apart, which is 200 pixels: 375 is the swapped one and 575 the
    // plain one, whose swap came after its first frame.
    EXPECT_EQ(pixelAt(375, 667), blue);
    EXPECT_EQ(pixelAt(575, 667), red);
}

TEST_F(EffectsTest, MarkEveryPressForAMoment) {
    effects.onDown({200, 300});
    ASSERT_TRUE(effects.getEffectObject(1));
    // The pressed point is in pixels and the effect in units of 100 pixels, so 200, 300 becomes 2,
    // 3.
    EXPECT_EQ(effects.getEffectObject(1)->position(), (Vec3{2, 3}));
    run(30);
    EXPECT_FALSE(effects.getEffectObject(1));
}
