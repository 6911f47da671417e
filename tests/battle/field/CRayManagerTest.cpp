#include "battle/field/CRayManager.h"
#include "engine/Object.h"
#include "engine/World.h"

#include <gtest/gtest.h>

namespace {

TEST(CRayManagerTest, CallsTheNearestOfTheHighestPriorityOnceAFrame) {
    CRayManager& rays = engine::Object::create("rays").add<CRayManager>();
    int called = 0;
    const auto hit = [&](float distance, int priority, int param) {
        rays.AddRayHit(distance, priority, {engine::nobody, [&](int value) { called += value; }}, param);
    };
    hit(1, 1, 1);
    hit(3.5f, 5, 10);
    hit(3, 5, 100);
    rays.lateFrame();
    EXPECT_EQ(called, 100);
    rays.lateFrame();
    EXPECT_EQ(called, 100);

    engine::Object::create("second").add<CRayManager>();
    EXPECT_EQ(CRayManager::I(), &rays);
    engine::World::clear();
}

} // namespace
