#pragma once

#include "toolkit/DateTime.h"

#include <cstdint>
#include <string>
#include <string_view>

// The game's clock. A moment is a count of milliseconds since 1970 (UTC); a date is what the wall clock in
// Japan shows then, wherever the device is.
namespace Vel::C {

std::int64_t UnixTime();
DateTime Now();
std::chrono::weekday Today();

std::int64_t Date2UnixTime(DateTime date);
std::int64_t DateString2UnixTime(std::string_view text); // throws when the text is no date
std::string DateFormat(std::int64_t time, std::string_view format);

// Replaces "hh", "mm" and "ss"; hours go on beyond 24.
std::string TimeFormat(std::string format, float second);

// Whole seconds from the old moment to the new one, at most what an int holds. Beyond 194 days they are
// rounded as a float is.
int CompareSecondUnix(std::int64_t _new, std::int64_t _old);
std::chrono::seconds CompareSecondUnixToTimeSpan(std::int64_t _new, std::int64_t _old);
float CompareMilliSecondUnix(std::int64_t _new, std::int64_t _old); // whole seconds as well

} // namespace Vel::C
