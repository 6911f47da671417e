/*
 * Adds the nine hours once, in now(), so that UTC calendar functions and plain divisions by a day
 * fit its result.
 */
#include "Clock.h"
#include <atomic>
#include <ctime>

// Zero lets the machine's clock run, so stopClock(0) starts it again.
static std::atomic<int64_t> stoppedAt;

int64_t now() {
    const int64_t stopped = stoppedAt;
    return (stopped ? stopped : std::time(nullptr)) + 9 * 3600;
}

void stopClock(int64_t seconds) {
    stoppedAt = seconds;
}

std::string dateText(int64_t seconds) {
    time_t time = seconds;
    tm parts;
    char text[32];
    strftime(text, sizeof text, "%Y/%m/%d %H:%M:%S", gmtime_r(&time, &parts));
    return text;
}

std::string today() {
    return dateText(now()).substr(0, 10);
}

int weekday() {
    constexpr int thursday = 4; // 1970/01/01
    return int((now() / dayLong + thursday) % 7);
}

int64_t periodStart(int64_t moment, int64_t length) {
    constexpr int64_t firstMonday = 4 * dayLong; // 1970/01/05
    // Day 9 in weeks: 9 - (9 - 4) % 7 = 4, a Monday.
    return moment - (moment - firstMonday) % length;
}

// Gives 0 for text that doesn't fit the pattern.
int64_t readDate(const std::string& text) {
    tm parts{};
    return strptime(text.c_str(), "%Y/%m/%d %H:%M:%S", &parts) ? timegm(&parts) : 0;
}
