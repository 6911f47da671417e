#include "toolkit/TimeAgo.h"

#include "toolkit/Clock.h"

#include <algorithm>

std::string Vel::timeAgo(DateTime date) {
    using namespace std::chrono;
    const seconds passed = std::max(seconds(0), floor<seconds>(C::Now() - date)); // the device may be late
    if (passed >= days(7)) return "1週間以上前";
    if (passed >= days(1)) return std::to_string(passed / days(1)) + "日前";
    if (passed >= hours(1)) return std::to_string(passed / hours(1)) + "時間前";
    return std::to_string(passed % hours(1) / minutes(1)) + "分前";
}
