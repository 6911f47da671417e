#pragma once
#include <cstdint>
#include <string>

// Japan time, in seconds since 1970 as if its clock were UTC's.
int64_t now();
// Stops the clock at a moment, in UTC. A road that plays faster or slower than the machine's clock sets it.
void stopClock(int64_t seconds);
std::string dateText(int64_t seconds); // 2026/12/25 09:00:00
std::string today();                   // 2026/12/25
int64_t readDate(const std::string& text);
int weekday(); // 0 on Sundays

constexpr int64_t dayLong = 86400, weekLong = 7 * dayLong;
// When the period of a moment began. The first one of each length began on a Monday.
int64_t periodStart(int64_t moment, int64_t length);
inline int64_t mondayOf(int64_t moment) {
    return periodStart(moment, weekLong);
}
