#include "battle/field/CBattleMapChipLayer.h"
#include "battle/field/CBattleMapMoving.h"
#include "battle/field/coords.h"
#include "engine/App.h"
#include "engine/World.h"
#include "engine/draw/Screen.h"

#include <gtest/gtest.h>

namespace {

using engine::Object;
using engine::Vec2;

struct BattleMapTest : testing::Test {
    ~BattleMapTest() override { engine::World::clear(); }
};

// --- its picture: two tiles beside each other, one layer ---

struct MapPictureTest : BattleMapTest {
    Object& object = Object::create("chips");
    engine::MeshRenderer& mesh = object.add<engine::MeshRenderer>();
    CBattleMapChipLayer& chips = object.add<CBattleMapChipLayer>();

    void init(const char* display) {
        chips.init(2, 1, nullptr, *Vel::DataStore::fromJson(display)->List<Vel::Value>("display"));
    }
    // The column and row of a quarter's picture in the texture; none when nothing is seen.
    std::optional<std::pair<int, int>> pictureAt(int column, int row) const {
        const auto* quad = &mesh.vertices[size_t(row * 4 + column) * 4];
        if (quad->color.a == 0) return std::nullopt;
        EXPECT_EQ(quad->position, (Vec2{float(column) * 0.625f, float(row) * 0.625f}));
        return std::pair(int(quad[0].uv.x * 32), 11 - int(quad[0].uv.y * 32));
    }
};

TEST_F(MapPictureTest, IsMadeOfQuartersAndLeavesOutWhatHasNoPlace) {
    init(R"({"display": [{"layer": [
        {"grid": [{"x": 3, "y": 0}, {"x": "4", "y": "11"}, {"x": -1, "y": -1}, {"x": 1, "y": 1}, {"x": 9, "y": 9}]},
        {"grid": [{"x": 5, "y": 5}]}, {"grid": [{"x": 6, "y": 6}]}]}]})");
    EXPECT_EQ(pictureAt(0, 0), std::pair(3, 0));
    EXPECT_EQ(pictureAt(1, 0), std::pair(4, 11));
    EXPECT_EQ(pictureAt(2, 0), std::nullopt);
    EXPECT_EQ(pictureAt(0, 1), std::pair(5, 5));
    EXPECT_EQ(pictureAt(1, 1), std::nullopt);
}

TEST_F(MapPictureTest, ChangesOneTile) {
    init(R"({"display": [{"layer": []}]})");
    chips.changeChip(0, {1, 0}, 22);
    chips.changeChip(1, {0, 0}, 22);
    chips.changeChip(0, {2, 0}, 22);
    EXPECT_EQ(pictureAt(1, 0), std::nullopt);
    EXPECT_EQ(pictureAt(2, 0), std::pair(12, 3));
    EXPECT_EQ(pictureAt(3, 0), std::pair(13, 3));
    EXPECT_EQ(pictureAt(2, 1), std::pair(12, 2));
    EXPECT_EQ(pictureAt(3, 1), std::pair(13, 2));
    chips.changeChip(0, {1, 0}, -1);
    EXPECT_EQ(pictureAt(3, 1), std::nullopt);
}

// --- its place ---

struct MapScrollTest : BattleMapTest {
    Object& object = Object::create("map");
    CBattleMapMoving& map = object.add<CBattleMapMoving>();

    static void pass(float seconds) {
        for (float time = 0; time < seconds; time += 0.02f) engine::App::frame(0.02f);
    }
};

TEST_F(MapScrollTest, StaysWithinItsEdges) {
    map.setMapSize(10, 12);
    map.DragMoveBy({-2, -1});
    EXPECT_EQ(map.getPosition(), (Vec2{-2, -1}));
    map.DragMoveBy({9, -9});
    EXPECT_EQ(map.getPosition(), (Vec2{0, -5}));
    map.setMapSize(4, 8);
    map.DragMoveBy({0, 1});
    EXPECT_EQ(map.getPosition(), (Vec2{2.5f, 0}));
}

TEST_F(MapScrollTest, ScrollsOnlyToWhatTheScreenDoesNotShow) {
    map.setMapSize(8, 8);
    const auto lastOn = [&](int width, int height) {
        engine::Screen::setResolution(width, height);
        map.DragMoveBy({-9, 0});
        return map.getPosition();
    };
    EXPECT_EQ(lastOn(748, 1334), (Vec2{-2.5f, 0})) << "a phone's shape";
    EXPECT_EQ(lastOn(900, 1334), (Vec2{-1.75f, 0}));
    EXPECT_EQ(visibility({7, 0}, lastOn(885, 1310)), 1);
    EXPECT_EQ(lastOn(2000, 1334), (Vec2{-1.25f, 0})) << "all columns are seen";
    EXPECT_EQ(visibility({0, 0}, map.getPosition()), 1);
    engine::Screen::setResolution(0, 0);
}

TEST_F(MapScrollTest, BringsATileToTheMiddleAndIgnoresAllElseMeanwhile) {
    pass(0.02f); // it starts
    map.setMapSize(10, 12);
    map.AnimationMoveTo({5, 6}, true);
    pass(0.1f);
    map.AnimationMoveTo({0, 0}, true);
    map.DragMoveBy({1, 1});
    pass(0.5f);
    EXPECT_EQ(map.getPosition(), (Vec2{3.75f - 5.5f * 1.25f, 5 - 6.5f * 1.25f}));
    map.AnimationMoveTo({0, 0}, false);
    EXPECT_EQ(map.getPosition(), (Vec2{0, 0}));
}

} // namespace
