/*
 * Plays the same gestures and effects at different frame rates and expects the same outcome, so
 * that speeds kept for each tick do not depend on the display. Each measuring method returns one
 * number, and the tests change rate between calls and compare. All measurements of a test share
 * one battle, so those that move the map put it back before they end.
 */
#include "battle/RunningBattle.h"
#include "battle/field/CBattleOverlayScroll.h"
#include "battle/field/coords.h"
#include "engine/World.h"
#include "engine/steps/Hand.h"

namespace {

namespace Hand = engine::Hand;
using engine::Vec2;

// What has its speed for each tick, at different numbers of frames.
struct PaceTest : RunningBattle {
    int rate = 60; // frames a second

    void SetUp() override {
        RunningBattle::SetUp();
        begin();
        battle().mapObjParent->setMapSize(20, 20);
        play(0.1f); // it comes within its new edges
    }
    void play(float seconds) {
        // Rounded to the nearest frame, since a product just below a whole number would lose one:
        // 0.1 seconds are 6 frames at 60 and 12 at 120.
        for (int i = int(seconds * float(rate) + 0.5f); i > 0; --i) engine::App::frame(1 / float(rate));
    }
    // From a tile upwards, at so many pixels a second.
    Vec2 drag(TilePos tile, float seconds, float speed) {
        Vec2 finger = getMapTilePos2ScreenPos(getTilePos(tile).xy(), {}) * 100;
        Hand::press(1, finger);
        play(0.4f);
        for (int i = int(seconds * float(rate) + 0.5f); i > 0; --i) {
            // The way is the same at any rate: 1200 a second for 0.1 seconds is 120, in 6 steps of
            // 20 or 12 of 10.
            finger.y += speed / float(rate);
            Hand::move(1, finger);
            play(1 / float(rate));
        }
        return finger;
    }
    float wayOfMap(float seconds) {
        play(seconds);
        const float way = battle().mapObjParent->getPosition().y;
        // Lets the movement run out after the reading, so that it does not disturb the return to
        // the start.
        play(1);
        battle().mapObjParent->AnimationMoveTo({0, 0}, false);
        return way;
    }

    float slide() {
        battle().mapObjParent->DragMoveBy({0, -15});
        Hand::lift(1, drag({1, 2}, 0.1f, 1200));
        return wayOfMap(0.1f);
    }
    float scrollBelowUnit() {
        const Vec2 finger = drag({1, 0}, 0.5f, 1600);
        const float way = wayOfMap(0.1f);
        Hand::lift(1, {finger.x, 1300}); // where it cannot be dropped, so that it returns
        play(1);
        return way;
    }
    float fadeArrow() {
        auto* const arrows = engine::World::root().getBelow<CBattleOverlayScroll>();
        arrows->addPower(CBattleOverlayScroll::TOP, 1);
        play(0.25f);
        return arrows->Image[CBattleOverlayScroll::TOP]->scale().y;
    }
    float countDots() { // how often they change
        overlay().showAllLoading(false);
        const auto& dots = overlay().allLoading->loadingText->text;
        float changes = 0;
        // Watches 1.5 seconds, which is 90 frames at 60 and 180 at 120. Frames in which the text
        // stays the same add nothing.
        for (int i = 0; i < rate * 3 / 2; ++i) {
            const std::string before = dots;
            play(1 / float(rate));
            changes += dots != before;
        }
        overlay().hideAllLoading();
        return changes;
    }
};

TEST_F(PaceTest, IsTheSameOnAFasterDisplay) {
    const struct {
        const char* what;
        float (PaceTest::*play)();
    } cases[] = {
        {"the map slides on", &PaceTest::slide},
        {"the map scrolls below a dragged unit", &PaceTest::scrollBelowUnit},
        {"an arrow at its edge fades", &PaceTest::fadeArrow},
        {"the dots of the loading view", &PaceTest::countDots},
    };
    for (const auto& [what, play] : cases) {
        rate = 60;
        const float usual = (this->*play)();
        rate = 120;
        const float fast = (this->*play)();
        EXPECT_NEAR(fast, usual, 0.01f) << what;
    }
}

// Here a tick lasts now one frame, now two.
TEST_F(PaceTest, TheMapSlidesAsFarInWhicheverFrameItIsLetGo) {
    const auto slideAfter = [this](int frames) {
        battle().mapObjParent->DragMoveBy({0, -15});
        Hand::lift(1, drag({1, 2}, float(frames) / float(rate), 1200));
        // Read after the finger has lifted, because a longer drag has already carried the map
        // further and only the slide is to be compared.
        const float from = battle().mapObjParent->getPosition().y;
        return wayOfMap(0.2f) - from;
    };
    const float usual = slideAfter(8);
    rate = 75;
    // At 75 frames a second, five frames last as long as four ticks, so five counts in a row let
    // go at each place within that pattern.
    for (int frames = 8; frames < 13; ++frames) EXPECT_NEAR(slideAfter(frames), usual, 0.01f) << frames;
    rate = 30;
    EXPECT_NEAR(slideAfter(4), usual, 0.01f) << "each frame lasts two ticks";
}

} // namespace
