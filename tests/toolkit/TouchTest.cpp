/*
 * Plays fingers on the screen and checks what the touch receivers are told about taps, drags,
 * pinches and flicks. Hand queues a press, move or lift, App::frame lets the touch manager work on
 * it, and the receivers append what they hear to one shared string. The fixture's frame() empties
 * that string first, so an expectation covers exactly one frame. The last tests check the fitting
 * of the design into the screen, the pinch control and the pure function that names a flick.
 */
#include "engine/App.h"
#include "engine/World.h"
#include "engine/draw/Screen.h"
#include "engine/steps/Hand.h"
#include "engine/touch/Input.h"
#include "toolkit/action/Action.h"
#include "toolkit/touch/CPinchControl.h"
#include "toolkit/touch/CTouchManager.h"
#include "toolkit/touch/Flick.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

std::string events;

// Rounds to whole pixels, so that small float errors do not show in the compared texts.
std::string written(Vec2 point) {
    return " " + std::to_string(std::lround(point.x)) + "," + std::to_string(std::lround(point.y)) + ";";
}

class Follower : public Vel::Action {
public:
    // With the default drag priority of -1 a receiver hears no drags, which keeps them out of the
    // tap and pinch expectations; Dragger passes 0 to get them.
    explicit Follower(int pinch = -1, int drag = -1) {
        USE_TOUCH = true;
        PinchPriority = pinch;
        DragPriority = drag;
    }
    void onDown(Vec2 position) override { events += "down" + written(position); }
    void onUp(Vec2 position) override { events += "up" + written(position); }
    void onTap(Vec2) override { events += "tap;"; }
    void onDrag(Vec2, Vec2 move) override { events += "drag" + written(move); }
    void onPinch(Vec2 center, float change) override {
        events += std::to_string(PinchPriority) + " pinch " + std::to_string(std::lround(change)) + " at" +
                  written(center);
    }
};
// The priority is a template argument because add<>() is called here without constructor
// arguments.
template <int PINCH>
class Pincher : public Follower {
public:
    Pincher() : Follower(PINCH) {}
};
class Dragger : public Follower {
public:
    Dragger() : Follower(-1, 0) {}
};

// The screen has the design's size.
class TouchTest : public testing::Test {
protected:
    // Fingers left over from an earlier test are forgotten before the manager is switched on.
    TouchTest() : manager(Object::create("manager").add<CTouchManager>()) {
        Input::reset();
        manager.enableTouchEvent(true);
    }
    ~TouchTest() override {
        World::clear();
        // The resolution is global and one test changes it, so it must not reach the next test.
        Screen::setResolution(0, 0);
    }
    static std::string frame(float seconds = 0.1f) {
        events.clear();
        App::frame(seconds);
        return events;
    }

    CTouchManager& manager;
};

TEST_F(TouchTest, ATapIsShortAndInOnePlace) {
    Object::create("follower").add<Follower>();
    const struct {
        float held, moved;
        const char* events;
    } cases[] = {{0.2f, 9, "up 109,100;tap;"}, {0.25f, 0, "up 100,100;"}, {0.2f, 10, "up 110,100;"}};
    for (const auto& each : cases) {
        Hand::press(1, {100, 100});
        EXPECT_EQ(frame(1), "down 100,100;"); // this frame does not count
        EXPECT_EQ(frame(each.held), "");
        Hand::lift(1, {100 + each.moved, 100});
        EXPECT_EQ(frame(0.5f), each.events); // nor does this one
    }
    Hand::press(1, {100, 100});
    // Four steps of 0.1 seconds would be too long for a tap, but they belong to the picture in
    // which the press came, so none of them counts.
    for (const int left : {4, 3, 2, 1}) App::frame(0.1f, left); // of one picture
    Hand::lift(1, {100, 100});
    EXPECT_EQ(frame(), "up 100,100;tap;");
    Hand::press(1, {100, 100});
    frame();
    // Letting go ends the press with an up but without a tap, however short it was.
    Input::letGo();
    EXPECT_EQ(frame(), "up 100,100;");
    manager.disableInnetwork(true);
    Hand::press(1, {100, 100});
    EXPECT_EQ(frame(), "");
}

// Receivers of equal drag priority both hear the drag, also in a frame without movement, as 0,0.
// The jump to the place of the lift comes with the up and not as another drag.
TEST_F(TouchTest, EveryDragIsTold) {
    Object::create("one").add<Dragger>();
    Object::create("other").add<Dragger>();
    Hand::press(1, {100, 100});
    frame();
    Hand::move(1, {103, 98});
    EXPECT_EQ(frame(), "drag 3,-2;drag 3,-2;");
    EXPECT_EQ(frame(), "drag 0,0;drag 0,0;");
    Hand::lift(1, {200, 98});
    EXPECT_EQ(frame(), "up 200,98;up 200,98;");
}

// The highest priority is created between the two others, so neither the first nor the last
// receiver could win by its place.
TEST_F(TouchTest, ThePinchOfTheHighestPriorityIsTold) {
    Object::create("low").add<Pincher<1>>();
    Object::create("high").add<Pincher<3>>();
    Object::create("middle").add<Pincher<2>>();
    Hand::press(1, {100, 100});
    frame();
    frame(1);
    Hand::press(2, {200, 100});
    EXPECT_EQ(frame(), "3 pinch 0 at 150,100;"); // the press of the first finger is dropped
    // The distance grows from 100 to 200 pixels and is told as -10: a tenth of the change, with
    // the sign turned round. The centre moves to 200,100.
    Hand::move(2, {300, 100});
    EXPECT_EQ(frame(), "3 pinch -10 at 200,100;");
    // A third finger silences the pinch. Once two are lifted, the finger that remains does not
    // become a press again, so its lift is silent too.
    Hand::press(3, {0, 0});
    EXPECT_EQ(frame(), "");
    Hand::lift(3, {0, 0});
    Hand::lift(2, {300, 100});
    EXPECT_EQ(frame(), "");
    Hand::lift(1, {100, 100});
    EXPECT_EQ(frame(), "");
    Hand::press(1, {100, 100});
    EXPECT_EQ(frame(), "down 100,100;down 100,100;down 100,100;");
    Hand::lift(1, {100, 100}); // a tap: the time of the dropped press does not count
    EXPECT_EQ(frame(), "up 100,100;tap;up 100,100;tap;up 100,100;tap;");
}

// The smaller of width / 750 and height / 1334 is the scale, and the spare room is split between
// both sides. For 1125 x 2436 it is 1.5: the height holds 2436 / 1.5 = 1624 design pixels, 290 too
// many, so the lower edge lies at -145.
TEST_F(TouchTest, TheDesignIsFittedIntoTheScreen) {
    const struct {
        int width, height;
        Vec2 screen, design;
    } cases[] = {{1080, 1920, {0, 0}, {-0.19f, 0}}, {1080, 1920, {540, 960}, {375, 667}},
        {1536, 2048, {0, 2048}, {-125.25f, 1334}}, {1125, 2436, {1125, 0}, {750, -145}}};
    for (const auto& each : cases) {
        Screen::setResolution(each.width, each.height);
        const Vec2 found = Vel::Action::touch_position(each.screen);
        EXPECT_NEAR(found.x, each.design.x, 0.01f);
        EXPECT_NEAR(found.y, each.design.y, 0.01f);
    }
}

TEST_F(TouchTest, PinchControlTellsTheChangeOfEachFrame) {
    std::vector<float> changes;
    Object::create("map").add<CPinchControl>().SetCallback(
        &manager, [&](float change) { changes.push_back(std::round(change)); });
    const auto spread = [](float distance) {
        Hand::move(2, {distance, 0});
        frame();
    };
    Hand::press(1, {0, 0});
    Hand::press(2, {200, 0});
    // The first distance only sets the base: 200, 230, 220 gives 30 and -10. After the finger was
    // lifted the base is taken anew, so the step from 220 to 100 is not told.
    for (const float distance : {200, 230, 220}) spread(distance);
    Hand::lift(2, {220, 0});
    frame();
    Hand::press(2, {100, 0});
    for (const float distance : {100, 101}) spread(distance);
    EXPECT_EQ(changes, (std::vector<float>{30, -10, 1}));
}

// Sideways wins as soon as x is beyond 50, even if y is larger. Exactly 50 is not enough, so {50,
// 51} goes up and {50, 50} is no flick.
TEST(FlickTest, SidewaysGoesFirst) {
    EXPECT_EQ(flickOf({60, 80}), FLICK::RIGHT);
    EXPECT_EQ(flickOf({-51, -80}), FLICK::LEFT);
    EXPECT_EQ(flickOf({-30, -51}), FLICK::DOWN);
    EXPECT_EQ(flickOf({50, 51}), FLICK::UP);
    EXPECT_EQ(flickOf({50, 50}), std::nullopt);
}

} // namespace
