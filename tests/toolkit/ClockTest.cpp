/*
 * Checks reading, writing and comparing of times, which are Unix milliseconds shown as Japanese
 * time, nine hours ahead of UTC. The engine's clock is fixed where a test needs to know the
 * present.
 */
#include "toolkit/Clock.h"

#include "engine/Time.h"

#include <gtest/gtest.h>

#include <climits>

using namespace Vel;

TEST(Clock, ShowsTheTimeInJapan) {
    engine::Time::fix(C::DateString2UnixTime("2018/12/31 23:30"));
    EXPECT_EQ(C::UnixTime(), 1546266600000);
    EXPECT_EQ(formatDate(C::Now(), "yyyy/MM/dd HH:mm:ss"), "2018/12/31 23:30:00");
    EXPECT_EQ(C::Today(), std::chrono::Monday);
    // The clock is shared, so it is released for the tests that follow.
    engine::Time::release();
    EXPECT_EQ(C::DateFormat(0, "yy年M月d日HH:mmまで"), "70年1月1日09:00まで");
}

TEST(Clock, ReadsDates) {
    const auto noon = parseDate("2018/09/28 12:00:00");
    ASSERT_TRUE(noon);
    EXPECT_EQ(C::Date2UnixTime(*noon), 1538103600000);
    for (const char* text : {"2018-9-28 12:00", " 2018/09/28T12:00:00.0 "})
        EXPECT_EQ(parseDate(text), noon) << text;
    // A date alone means midnight, twelve hours before noon.
    EXPECT_EQ(parseDate("2018/09/28"), *noon - std::chrono::hours(12));
    EXPECT_EQ(parseDate("2018/09/28 12:00:00.25"), *noon + std::chrono::milliseconds(250));
    // Days that do not exist, mixed separators, an hour without minutes and trailing text are all
    // refused rather than adjusted.
    for (const char* text : {"", "0", "2018/02/30", "2018/13/01", "2018/09-28", "2018/09/28 24:00",
             "2018/09/28 12", "2018/09/28 12:00 x", "28/09/2018", "0000-00-00 00:00:00"})
        EXPECT_FALSE(parseDate(text)) << text;
    EXPECT_ANY_THROW(C::DateString2UnixTime("soon"));
}

TEST(Clock, ComparesWholeSeconds) {
    // 1999 ms count as one whole second, in both directions.
    EXPECT_EQ(C::CompareSecondUnix(1999, 0), 1);
    EXPECT_EQ(C::CompareSecondUnix(0, 1999), -1);
    EXPECT_EQ(C::CompareMilliSecondUnix(1999, 0), 1.0f);
    const std::int64_t now = C::DateString2UnixTime("2018/01/01"),
                       never = C::DateString2UnixTime("2099/12/31");
    // The gap is about 2.59 billion seconds, more than an int holds, so it is clamped.
    EXPECT_EQ(C::CompareSecondUnix(never, now), INT_MAX);
    EXPECT_EQ(C::CompareSecondUnix(now, never), INT_MIN);
}

TEST(Clock, WritesSpans) {
    EXPECT_EQ(C::TimeFormat("hh:mm:ss", 3725.9f), "01:02:05");
    // Hours do not wrap at 24: 360000 / 3600 is 100.
    EXPECT_EQ(C::TimeFormat("hh", 360000), "100");
}
