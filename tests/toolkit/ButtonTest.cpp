/*
 * Drives a button through simulated touches and stepped frames, and checks what it tells its
 * listeners and how its picture scales. Listeners append a word for each notice to one string, so
 * a test compares both the kind and the order of notices. Time passes only through the frames a
 * test asks for, which makes lengths exact: most tests step 0.05 s, a few 1/60 s. The settings
 * under test are changed on the button and on the LButtonChild beside it, in the middle of a test
 * if need be.
 */
#include "engine/App.h"
#include "engine/World.h"
#include "engine/draw/Canvas.h"
#include "engine/steps/Hand.h"
#include "engine/touch/Input.h"
#include "shell/overlay/COverlayManager.h"
#include "toolkit/touch/LButton.h"
#include "toolkit/touch/LButtonChild.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

// Each test gets a new canvas with one button, and the touch at (375, 667) is meant to hit it. The
// default settings hold until a test changes them.
class ButtonTest : public testing::Test {
protected:
    // The LButtonChild is fetched without a null check, so adding an LButton must bring one along
    // on the same object.
    ButtonTest() : button(make()), manners(*button.object().get<LButtonChild>()) {
        // A test may end with the finger still down, as BouncesAndComesToRest does, so touches are
        // cleared before the next one starts.
        Input::reset();
        button.click.add(nobody, [this] { events += "click;"; });
        button.OnLongPress.add(nobody, [this] { events += "long;"; });
        button.OnContinuousPress.add(nobody, [this] { events += "again;"; });
        button.OnContinuousPressFinish.add(nobody, [this] { events += "finish;"; });
        App::frame(0);
    }
    ~ButtonTest() override { World::clear(); }
    static Vel::LButton& make() {
        Object& canvas = Object::create("canvas");
        canvas.add<Canvas>();
        Object& object = Object::create("button", &canvas);
        object.setSize({200, 200});
        object.add<Image>();
        return object.add<Vel::LButton>();
    }
    static void frames(int count) {
        while (count-- > 0) App::frame(0.05f);
    }
    // Returns what the button told until shortly after the release.
    std::string press(int framesHeld, float moved = 0) {
        // The press is followed by a frame of no length, so the time held is just framesHeld times
        // 0.05 s: press(5) lifts after 0.25 s. The one frame after the lift gives the button time
        // to tell of it.
        events.clear();
        Hand::press(1, {375, 667});
        App::frame(0);
        frames(framesHeld);
        Hand::lift(1, {375 + moved, 667});
        frames(1);
        return events;
    }

    // Must stay declared before manners, which is initialised from it; members are built in the
    // order of declaration.
    Vel::LButton& button;
    LButtonChild& manners;
    std::string events;
};

// A lift 40 units away still clicks and one 41 away does not. Without LongTap even 0.5 s is a
// click; with it, 0.15 s is one and 0.25 s is not. With disableDoubleTap, a lift 0.75 s after the
// first is swallowed, and one 1.1 s after it clicks again.
TEST_F(ButtonTest, ClicksForAShortPressInOnePlace) {
    EXPECT_EQ(press(2, 40), "click;");
    EXPECT_EQ(press(2, 41), "");
    EXPECT_EQ(press(10), "click;");
    manners.LongTap = true;
    EXPECT_EQ(press(5), "");
    EXPECT_EQ(press(3), "click;");
    manners.LongTap = false;
    manners.disableDoubleTap = true;
    EXPECT_EQ(press(1), "click;");
    EXPECT_EQ(press(14), "");
    frames(5);
    EXPECT_EQ(press(1), "click;");
}

TEST_F(ButtonTest, DrawingASlowPictureIsNoHolding) {
    manners.LongTap = true;
    button.longPressIntervalSeconds = 0.35f;
    const std::pair<int, const char*> cases[] = {{1, "click;"}, {2, ""}, {4, "long;again;finish;"}};
    for (const auto& [pictures, told] : cases) {
        events.clear();
        Hand::press(1, {375, 667});
        // The second argument counts down 4, 3, 2, 1, so four steps of 0.05 s make one picture of
        // 0.2 s. Two pictures last 0.4 s, which is past the interval of 0.35 s, and yet no long
        // press may be told.
        for (int frame = 0; frame < 4 * pictures; ++frame) App::frame(0.05f, 4 - frame % 4);
        // Several small moves arrive between two frames; they must neither end the press nor
        // change its outcome.
        for (const float tremble : {1, 0, 1}) Hand::move(1, {375 + tremble, 667});
        Hand::lift(1, {375, 667});
        for (const int left : {4, 3, 2, 1}) App::frame(0.05f, left);
        frames(1);
        EXPECT_EQ(events, told) << pictures;
    }
}

// Those that add one for a click, for a long press and for each repeat.
TEST_F(ButtonTest, APressOfAThirdOfASecondCountsOnceAtAnySpeed) {
    manners.LongTap = true;
    button.longPressIntervalSeconds = 0.2f;
    for (const int framesToPicture : {1, 2, 4}) {
        const auto picture = [=] {
            for (int left = framesToPicture; left > 0; --left) App::frame(1 / 60.f, left);
        };
        // At most 22 frames of 1/60 s are held, about 0.37 s, whatever the number of frames to a
        // picture. With an interval of 0.2 s both a click and a long press occur in that range,
        // but exactly one notice may come: no silence, no repeat and no finish.
        for (int held = 1; held <= 22 / framesToPicture; ++held) {
            events.clear();
            Hand::press(1, {375, 667});
            for (int i = 0; i < held; ++i) picture();
            Hand::lift(1, {375, 667});
            picture();
            frames(1);
            EXPECT_TRUE(events == "click;" || events == "long;")
                << held << " pictures of " << framesToPicture << " frames: " << events;
        }
    }
}

TEST_F(ButtonTest, NoLongPressIsToldOfWhatIsHidden) {
    manners.LongTap = true;
    Hand::press(1, {375, 667});
    frames(2);
    button.object().setActive(false);
    // These 1.5 s would be ample for a long press and its repeats if the button were still shown.
    frames(30);
    Hand::lift(1, {375, 667});
    frames(1);
    EXPECT_EQ(events, "");
}

TEST_F(ButtonTest, IsAtRestWhenItIsShownAgain) {
    // One frame after the lift the bounce is still under way, so the button is hidden while
    // enlarged.
    press(2);
    EXPECT_GT(button.object().scale().x, 1);
    button.object().setActive(false);
    button.object().setActive(true);
    EXPECT_EQ(button.object().scale().x, 1);
}

TEST_F(ButtonTest, WaitsAfterAnyClickOfTheApp) {
    Object::create("overlay").add<COverlayManager>();
    // The lifts of these presses lie 0.3 s apart. The second is swallowed, the third clicks 0.6 s
    // after the first, so a swallowed press does not start the wait anew.
    EXPECT_EQ(press(2, 41), ""); // one that is turned down counts too
    EXPECT_EQ(press(5), "");
    EXPECT_EQ(press(5), "click;");
    manners.pausesButtons = false; // it waits for the others all the same
    EXPECT_EQ(press(5), "");
    // With pausesButtons off its own clicks start no wait, so taps 0.3 s apart all count.
    for (int taps = 0; taps < 3; ++taps) EXPECT_EQ(press(5), "click;");
}

TEST_F(ButtonTest, RepeatsWhileItIsHeld) {
    manners.LongTap = true;
    EXPECT_EQ(press(30), "long;again;again;finish;");
    EXPECT_FALSE(button.ExteranlInvokeLongPress()) << "a list would tell it once more";
    EXPECT_EQ(press(5), "") << "too long for a click, and too short for the rest";
    button.setInteractable(false);
    EXPECT_EQ(press(30), "");
}

TEST_F(ButtonTest, ARepeatingPressIsEndedWithOrWithoutItsLastCall) {
    for (const bool doLastAction : {false, true}) {
        events.clear();
        Hand::press(1, {375, 667});
        frames(30);
        button.abortContinousPress(doLastAction);
        // Cleared after the abort, so what is compared below was told by later frames and not
        // during the call. No further repeat may show up, although the finger is still down.
        events.clear();
        frames(10);
        EXPECT_EQ(events, doLastAction ? "finish;" : "");
        Hand::lift(1, {0, 0});
        frames(2);
    }
}

// The finger stays down for the whole second, so the bounce has to end by itself, and at exactly
// 1.
TEST_F(ButtonTest, BouncesAndComesToRest) {
    Hand::press(1, {375, 667});
    float largest = 0;
    for (int i = 0; i < 20; ++i) {
        frames(1);
        largest = std::max(largest, button.object().scale().x);
    }
    EXPECT_GE(largest, 1.1f);
    EXPECT_EQ(button.object().scale(), (Vec3{1, 1, 1}));
}

TEST_F(ButtonTest, ReturnsToItsOwnSizeWithoutAJump) {
    const Vec3 own(1.4f, 1.4f, 1);
    button.object().setScale(own);
    Hand::press(1, {375, 667});
    for (int i = 0; i < 40; ++i) {
        const float before = button.object().scale().x;
        // Lifting after five frames cuts into the running bounce. The scale must go on from where
        // it is, by no more than 0.07 in a frame, and end at 1.4 instead of 1.
        if (i == 5) Hand::lift(1, {375, 667});
        App::frame(1 / 60.f);
        EXPECT_NEAR(button.object().scale().x, before, 0.07f) << i;
    }
    EXPECT_EQ(button.object().scale(), own);
}

} // namespace
