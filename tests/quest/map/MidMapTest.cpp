/*
 * Checks how far the map picture can be moved and zoomed, first through the map's own methods and
 * then through fingers and the mouse wheel. Pictures of three sizes are installed as bundles, and
 * show() puts one of them on the single map object of the quest map manager. The expected numbers
 * follow from the picture and window sizes at 100 pixels to a unit.
 */
#include "quest/map/CMidMap.h"

#include "engine/draw/Screen.h"
#include "quest/map/CQuestMapManager.h"
#include "support/InstallBundle.h"
#include "support/Png.h"
#include "support/RunningGame.h"

using engine::Vec2;
using engine::Vec3;

namespace {

struct MidMapTest : RunningGame {
    void SetUp() override {
        RunningGame::SetUp();
        open("main_inner");
        // Larger than the window both ways, smaller both ways, and narrower but taller: each
        // leaves a different set of directions to move in.
        install("large", 1500, 2000);
        install("small", 700, 900);
        install("narrow", 500, 2000);
    }

    static void install(const std::string& id, int width, int height) {
        const std::string bundle = "images/midmap/" + id;
        installBundle(bundle, bundle + ".png", "texture", png(width, height));
    }
    static CMidMap& show(const std::string& id) {
        CMidMap& map = *CQuestMapManager::I()->midMapParent;
        CData::USE_SERVER = true; // pictures of maps are downloaded
        map.setMap(id);
        // Switched off again at once, so that only setting the picture runs in server mode.
        CData::USE_SERVER = false;
        return map;
    }
    static void expectReach(const CMidMap& map, Vec2 least, Vec2 most) {
        // Asks for points far outside at both corners; what comes back is cut to the allowed range
        // and so gives its limits.
        const Vec3 low = map.getMovablePos({-99, -99, 0}), high = map.getMovablePos({99, 99, 0});
        EXPECT_NEAR(low.x, least.x, 0.01f);
        EXPECT_NEAR(low.y, least.y, 0.01f);
        EXPECT_NEAR(high.x, most.x, 0.01f);
        EXPECT_NEAR(high.y, most.y, 0.01f);
    }
};

} // namespace

TEST_F(MidMapTest, KeepsThePictureOnTheScreenAtEveryZoom) {
    CMidMap& map = show("large");
    // The picture is 15 units wide and the window 7.5, which leaves (15 - 7.5) / 2 = 3.75 to each
    // side. Upwards and downwards the range spans 9 of its 20 units, so 11 have to stay filled.
    expectReach(map, {-3.75f, -4.53f}, {3.75f, 4.47f});
    map.onPinched(50); // no larger than it is
    EXPECT_EQ(map.object().scale().x, 1);
    map.onPinched(-80); // no smaller than what it has to fill
    // 11 / 20 = 0.55 is the scale at which the height just fills, so nothing is left to move
    // vertically. The width is then 8.25, which leaves (8.25 - 7.5) / 2 = 0.375.
    EXPECT_NEAR(map.object().scale().x, 0.55f, 0.001f);
    expectReach(map, {-0.375f, 0}, {0.375f, 0});

    map.resetMap();
    expectReach(show("small"), {}, {});
    expectReach(show("narrow"), {0, -4.53f}, {0, 4.47f}); // as any picture is on the tallest screens
}

TEST_F(MidMapTest, KeepsToItsEdgesWhenTheWindowChanges) {
    const auto open = [](int width, int height) {
        engine::Screen::setResolution(width, height);
        pass(0.1f);
    };
    CMidMap& map = show("large");
    CQuestMapManager::I()->object().setActive(true);
    // Starts at the right edge of the range, so that a wider window has to push the map back: at
    // 1000 pixels the limit is (15 - 10) / 2 = 2.5.
    map.setPos({3.75f, 0, 1}, false);
    open(1000, 1334);
    EXPECT_NEAR(map.object().position().x, 2.5f, 0.01f);
    expectReach(map, {-2.5f, -4.53f}, {2.5f, 4.47f});
    open(2371, 1334); // shows all of it
    EXPECT_EQ(map.object().position().x, 0);

    map.onPinched(-80);
    open(750, 1624);
    // The window is 290 pixels taller than 1334, so 11 + 2.9 = 13.9 units must be filled, and 13.9
    // / 20 = 0.695. The earlier, smaller scale would leave a gap.
    EXPECT_NEAR(map.object().scale().x, 0.695f, 0.001f); // fills it again
    open(0, 0);
}

TEST_F(MidMapTest, OneFingerCarriesItAndTwoZoom) {
    CMidMap& map = show("large");
    CQuestMapManager::I()->object().setActive(true);
    pass(0.1f);
    const Vec2 middle = engine::Screen::size() * 0.5f;
    // One map unit as a length on the screen, so the finger movements below can be checked as map
    // positions.
    const float unit = 100 * engine::Canvas::scaleFor(engine::Screen::size()); // in screen pixels
    engine::Hand::press(1, middle);
    pass(0.1f);
    engine::Hand::move(1, middle + Vec2{unit, -2 * unit});
    pass(0.1f);
    EXPECT_NEAR(map.object().position().x, 1, 0.05f);
    EXPECT_NEAR(map.object().position().y, -2, 0.05f);

    engine::Hand::press(2, middle);
    pass(0.1f);
    // Mirrored to the other side of the second finger: the distance is the same, so there is no
    // zoom, and with two fingers down the map isn't carried either.
    engine::Hand::move(1, middle + Vec2{-unit, -2 * unit}); // as far apart as before
    pass(0.1f);
    EXPECT_NEAR(map.object().position().x, 1, 0.05f);
    // A tenth closer together makes the map smaller, but not yet as small as the limit of 0.55.
    engine::Hand::move(1, middle + Vec2{-unit, -2 * unit} * 0.9f);
    pass(0.1f);
    EXPECT_LT(map.object().scale().x, 1);
    EXPECT_GT(map.object().scale().x, 0.55f);
    // The fingers are not part of the map, so they are lifted here rather than left pressed.
    engine::Hand::lift(1, middle);
    engine::Hand::lift(2, middle);
    pass(0.1f);
}

TEST_F(MidMapTest, TheWheelZoomsItWhereItIsSeen) {
    CMidMap& map = show("large");
    CQuestMapManager::I()->object().setActive(true);
    const auto turn = [&](float notches) {
        engine::Hand::wheel(engine::Screen::size() * 0.5f, notches);
        pass(0.1f);
        return map.object().scale().x;
    };
    const float before = turn(-1);
    EXPECT_LT(before, 1);
    // With a dialog over the map the same turn of the wheel must change nothing.
    scenes().showSingleDialog("title", "message", nullptr);
    EXPECT_EQ(turn(-1), before);
}
