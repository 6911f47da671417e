/*
 * Checks how touches on the screen reach objects that stand in the world. A catcher as large as
 * the design lies on a canvas and its touch manager passes the finger on to the receiver whose
 * collider lies below it. The touch() helper plays a whole press from down to lift and returns
 * what the receivers wrote into the shared string. The clock is fixed, because telling a double
 * tap from two single ones depends on the time between them.
 */
#include "engine/App.h"
#include "engine/Time.h"
#include "engine/World.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Image.h"
#include "engine/steps/Hand.h"
#include "engine/touch/BoxCollider.h"
#include "engine/touch/Input.h"
#include "toolkit/touch/LInnerTouchManager.h"
#include "toolkit/touch/LSPRButton.h"
#include "toolkit/touch/LSPRFlick.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

std::string heard;

// Writes its object's name before each event, so that the order among several receivers can be
// checked as well.
class Unit : public LSPREventer {
public:
    void tell(const char* what) { heard += object().name() + " " + what + ";"; }
    void onSPRDown(Vec2) override { tell("down"); }
    void onSPRUp(Vec2) override { tell("up"); }
    void onSPRMove(Vec2, Vec2) override { tell("move"); }
    void onSPRTap(Vec2) override { tell("tap"); }
    void onSPRDoubleTap(Vec2) override { tell("double"); }
};

// A screen of the design's size, where the world's origin is at (375, 667) and a unit has 100 pixels.
class WorldTouchTest : public testing::Test {
protected:
    WorldTouchTest() {
        Input::reset();
        // Starts far above zero, so that a later test step can set the clock back to 0.
        Time::fix(1'000'000);
        heard.clear();
        Object::create("Inner Camera").add<Camera>();
        Object& canvas = Object::create("canvas");
        canvas.add<Canvas>();
        Object& catcher = Object::create("catcher", &canvas);
        catcher.setSize(Canvas::design);
        catcher.add<Image>();
        catcher.add<LInnerTouchManager>();
    }
    ~WorldTouchTest() override {
        World::clear();
        Time::release();
    }

    // Puts a receiver on the world's x axis with a collider of the default size; neighbours one
    // unit apart do not share the points touched here.
    template <class Receiver>
    static Receiver& make(const char* name, float x) {
        Object& object = Object::create(name);
        object.setPosition({x, 0});
        object.add<BoxCollider>();
        return object.add<Receiver>();
    }
    static void frames(float seconds) {
        // The small tolerance absorbs float errors: repeated subtraction of 0.05 may leave a tiny
        // rest, which would otherwise cost one more frame.
        for (; seconds > 0.0001f; seconds -= 0.05f) App::frame(0.05f);
    }
    static Vec2 over(float x) { return Vec2{375 + 100 * x, 667}; }
    // Returns what the receivers heard.
    static std::string touch(std::initializer_list<float> way, float held = 0.1f, float step = 0) {
        heard.clear();
        Hand::press(1, over(*way.begin()));
        App::frame(0);
        frames(held);
        for (const float x : way) {
            Hand::move(1, over(x));
            App::frame(step);
        }
        Hand::lift(1, over(*(way.end() - 1)));
        App::frame(0);
        return heard;
    }
};

// A second tap soon after the first is told as double in place of tap. The pair is then used up,
// so the third touch is a plain tap again.
TEST_F(WorldTouchTest, UnitsAreTappedAndTappedTwice) {
    Unit& unit = make<Unit>("unit", 0);
    EXPECT_EQ(touch({0}, 0.2f), "unit down;unit up;unit tap;");
    EXPECT_EQ(touch({0}), "unit down;unit up;unit double;");
    EXPECT_EQ(touch({0}), "unit down;unit up;unit tap;");
    EXPECT_EQ(touch({0}, 0.25f), "unit down;unit up;");

    touch({0});
    heard.clear();
    App::frame(0.2f); // while this slow picture was drawn, the finger came and went
    Hand::press(1, over(0));
    Hand::lift(1, over(0));
    for (const int left : {4, 3, 2, 1}) App::frame(0.05f, left);
    EXPECT_EQ(heard, "unit down;unit up;unit tap;") << "the first tap was longer ago";

    // The last tap now lies in the future. The time since then is negative and thus below any
    // limit, but it must not make a double tap.
    Time::fix(0); // somebody has set the clock back
    EXPECT_EQ(touch({0}), "unit down;unit up;unit tap;");

    // Without interact the down is still told, but neither the up nor the tap.
    unit.interact = false;
    EXPECT_EQ(touch({0}), "unit down;");
    EXPECT_EQ(touch({3}), "");
}

TEST_F(WorldTouchTest, AnObjectIsReleasedWhenTheFingerLeavesIt) {
    make<Unit>("one", 0);
    make<Unit>("two", 1);
    // At 0.9 the finger is over the second object, which hears the move before the first one is
    // released. It gets its up at the lift, without a down or a tap.
    EXPECT_EQ(touch({0, 0.2f, 0.9f}), "one down;one move;two move;one up;two up;");
    EXPECT_EQ(touch({0, 3}), "one down;one up;");
}

TEST_F(WorldTouchTest, AnObjectIsReleasedWhenItHasMovedAwayBelowTheFinger) {
    const Unit& unit = make<Unit>("unit", 0);
    Hand::press(1, over(0));
    App::frame(0);
    // The object is gone from below the finger before the lift, yet it must hear the up, or it
    // would stay pressed.
    unit.object().setPosition({3, 0});
    Hand::lift(1, over(0));
    App::frame(0);
    EXPECT_EQ(heard, "unit down;unit up;");
}

TEST_F(WorldTouchTest, ASpriteButtonIsTappedWhenItHasComeToRest) {
    LSPRButton& button = make<LSPRButton>("icon", 0);
    int taps = 0;
    button.OnTap.add(nobody, [&] { ++taps; });
    App::frame(0);
    touch({0});
    // The tap waits for the button's scaling: it is still missing 0.15 seconds after the lift and
    // has come by 0.45.
    frames(0.15f);
    EXPECT_EQ(taps, 0);
    frames(0.3f);
    EXPECT_EQ(taps, 1);
    EXPECT_EQ(button.object().scale(), (Vec3{1, 1, 1}));

    touch({0});
    // Switching the object off while a tap is waiting drops that tap, also when the object comes
    // back at once.
    button.object().setActive(false);
    button.object().setActive(true);
    frames(0.5f);
    EXPECT_EQ(taps, 1);

    // Without scaling there is nothing to wait for, so the tap arrives within touch() itself.
    button.ScalingButton = false;
    touch({0});
    EXPECT_EQ(taps, 2);
}

// The button must end at the 0.9 it was given and not at a scale of 1, even if single frames are
// as long as 0.2 seconds.
TEST_F(WorldTouchTest, ASpriteButtonReturnsToItsOwnSize) {
    const Vec3 own(0.9f, 0.9f, 0.9f);
    Object& icon = make<LSPRButton>("icon", 0).object();
    icon.setScale(own);
    App::frame(0);
    touch({0}, 0);
    for (int i = 0; i < 5; ++i) App::frame(0.2f); // in which growing and shrinking end together
    EXPECT_EQ(icon.scale(), own);
}

// Speed decides, not the distance per frame: 40 pixels in 1/60 s and 20 in 1/120 s are both 2400
// pixels per second and too slow, while 60 and 30 make 3600 and count. The second press turns back
// to the right after its flick, which no longer counts.
TEST_F(WorldTouchTest, APressFlicksOnce) {
    std::vector<FLICK> flicks;
    LSPRFlick& character = make<LSPRFlick>("character", 0);
    // Wide enough to keep the finger on the object along all the ways below.
    character.object().get<BoxCollider>()->size = {7, 7};
    character.onFlick.add(nobody, [&](FLICK flick) { flicks.push_back(flick); });
    touch({0, 0.4f, 0.8f, 1.2f}, 0.1f, 1 / 60.f); // too slow
    touch({0, -0.6f, 1}, 0.1f, 1 / 60.f);
    touch({0, 0.2f, 0.4f, 0.6f}, 0.1f, 1 / 120.f); // as slow, where the display shows more frames
    touch({0, 0.3f, 0.6f, 0.9f}, 0.1f, 1 / 120.f);
    EXPECT_EQ(flicks, (std::vector{FLICK::LEFT, FLICK::RIGHT}));
}

} // namespace
