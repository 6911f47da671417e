/*
 * Checks that a throw of the banner depends on the finger's speed and not on the frame rate. Each
 * run builds a small world with two banners, moves a finger and clears up again.
 */
#include "engine/App.h"
#include "engine/World.h"
#include "engine/steps/Hand.h"
#include "engine/touch/Input.h"
#include "home/CBanner.h"
#include "toolkit/touch/CTouchManager.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

// Whether a stroke of so many pixels a tick brings in the other banner.
bool turnsBanner(float speed, int rate) {
    Input::reset();
    Object::create("manager").add<CTouchManager>();
    Object& strip = Object::create("strip");
    strip.setSize({750, 200});
    Object &first = Object::create("first", &strip), &second = Object::create("second", &strip);
    second.setActive(false);
    CBanner& banner = strip.add<CBanner>();
    banner.Parent = &strip;
    banner.m_Banners = {&first, &second};

    Vec2 finger{100, 667};
    Hand::press(1, finger);
    App::frame(0.1f);
    // About a tenth of a second at any rate. With a speed of 90 that is 6 frames of 90 pixels at
    // 60 a second, or 3 of 180 at 30.
    for (int i = 0; i < rate / 10; ++i) {
        finger.x += speed * 60 / float(rate);
        Hand::move(1, finger);
        App::frame(1 / float(rate));
    }
    // Read before the world is cleared, which destroys the banner.
    const bool turns = second.isActive();
    Input::reset();
    World::clear();
    return turns;
}

TEST(BannerTest, TakesTheSameThrowOnAnyDisplay) {
    for (const int rate : {30, 60, 75, 100, 120}) {
        EXPECT_FALSE(turnsBanner(70, rate)) << rate;
        EXPECT_TRUE(turnsBanner(90, rate)) << rate;
    }
}

} // namespace
