/*
 * Reads the dates of rows and tests whether a moment lies within a period.
 */
#include "data/Period.h"

#include "data/CData.h"
#include "toolkit/Clock.h"

using namespace Vel::C;

Vel::DateTime dateOrNow(std::string_view text) {
    const auto date = Vel::parseDate(text);
    return date ? *date : Now();
}

bool IsInWindow(Vel::DateTime start, Vel::DateTime end, std::int64_t now) {
    return CompareSecondUnix(now, Date2UnixTime(start)) >= 1 &&
           CompareSecondUnix(now, Date2UnixTime(end)) < 0;
}

bool CData::IsOpen(Vel::DateTime start, Vel::DateTime end) {
    const std::int64_t now = UnixTime();
    // Unlike in IsInWindow, both ends count, and the clock is asked on each call.
    return CompareSecondUnix(Date2UnixTime(start), now) <= 0 &&
           CompareSecondUnix(Date2UnixTime(end), now) >= 0;
}
