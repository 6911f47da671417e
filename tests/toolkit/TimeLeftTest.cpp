/*
 * Checks two small display components: the badge that shows the time left until a limit, and the
 * sprite that follows its parent's opacity. The badge's three images are read back as a short text
 * such as 15d and compared with a table of durations. The clock and the world are global, so the
 * tests release or clear what they used at their end.
 */
#include "toolkit/TimeLeft.h"

#include "engine/Time.h"
#include "engine/World.h"
#include "engine/draw/SpriteRenderer.h"
#include "toolkit/Clock.h"
#include "toolkit/FollowParentOpacity.h"

#include <gtest/gtest.h>

using engine::Image;
using engine::Object;

TEST(TimeLeft, ShowsItsLargestUnit) {
    Object& badge = Object::create("badge");
    auto& time = badge.add<TimeLeft>();
    const auto picture = [](std::string name) {
        auto sprite = std::make_shared<engine::Sprite>();
        sprite->name = std::move(name);
        return sprite;
    };
    // Sprites are named after what they depict, so the names of the visible pictures joined
    // together read like the label.
    for (int i = 0; i < 10; ++i) time.Digits[i] = picture(std::to_string(i));
    time.Units = {picture("d"), picture("h"), picture("m")};
    Image& tens = Object::create("tens", &badge).add<Image>();
    Image& ones = Object::create("ones", &badge).add<Image>();
    Image& unit = Object::create("unit", &badge).add<Image>();
    time.TensFrame = &tens, time.OnesFrame = &ones, time.UnitsFrame = &unit;
    const auto shown = [&]() -> std::string {
        if (!badge.isActiveSelf()) return "";
        const std::string first = tens.object().isActiveSelf() ? tens.sprite->name : "";
        return first + ones.sprite->name + unit.sprite->name;
    };

    engine::Time::fix(0);
    const std::int64_t minute = 60, hour = 60 * minute, day = 24 * hour;
    const struct {
        std::int64_t seconds;
        int days;
        const char* text;
    } cases[] = {
        {2 * day + 5 * hour, 3, "2d"},
        {3 * day + 23 * hour, 3, "3d"},
        {4 * day, 3, ""},
        {15 * day, 99, "15d"},
        {11 * hour + 1200, 3, "11h"},
        {5 * hour, 3, "5h"},
        {59 * 60, 3, "59m"},
        {40, 3, "1m"},
        {0, 3, ""},
        {-day, 3, ""},
    };
    // The limit is counted nine hours ahead of the clock, hence the added 9 * hour. Units are
    // rounded down (11 h 20 min gives 11h), but 40 seconds still give 1m. With 3 days allowed, 3 d
    // 23 h is shown while 4 d hides the badge.
    for (const auto& [seconds, days, text] : cases) {
        // The case before may have hidden the badge.
        badge.setActive(true);
        time.SetTimeLimit(Vel::DateTime(std::chrono::seconds(seconds + 9 * hour)), days);
        EXPECT_EQ(shown(), text) << seconds;
    }

    badge.setActive(true);
    time.SetTimeLimit(Vel::DateTime(std::chrono::seconds(9 * hour + 2 * minute)), 3);
    // After nine seconds 1 min 51 s would already round down to 1m; the old text stays until ten
    // seconds have passed.
    engine::World::frame(9);
    EXPECT_EQ(shown(), "2m");
    engine::World::frame(1);
    EXPECT_EQ(shown(), "1m");
    engine::Time::release();
    engine::World::clear();
}

TEST(FollowParentOpacity, TakesTheParentsAlpha) {
    Object& parent = Object::create("parent");
    Object& child = Object::create("child", &parent);
    parent.add<Image>().color = engine::Color{1, 1, 1, 0.5f};
    auto& sprite = child.add<engine::SpriteRenderer>();
    sprite.color = engine::Color{1, 0, 0, 1};
    child.add<FollowParentOpacity>();
    engine::World::frame(0.1f);
    // The red stays the child's own; the alpha of 0.5 is the parent's.
    EXPECT_EQ(*sprite.color, (engine::Color{1, 0, 0, 0.5f}));
    engine::World::clear();
}
