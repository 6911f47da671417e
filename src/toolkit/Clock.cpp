/*
 * Converts between moments in milliseconds and Japanese dates, formats both, and measures the time
 * between two moments. Both directions use one fixed offset: dateOf adds it and Date2UnixTime
 * takes it off. The comparisons all rest on CompareMilliSecondUnix.
 */
#include "toolkit/Clock.h"

#include "engine/Time.h"
#include "toolkit/Format.h"
#include "toolkit/Maths.h"

#include <stdexcept>

namespace Vel {

namespace {

// 1970 began in UTC when clocks in Japan showed nine o'clock. Japan has no summer time, so one
// offset does.
constexpr DateTime EPOCH_IN_JAPAN{std::chrono::hours(9)};

DateTime dateOf(std::int64_t time) {
    return EPOCH_IN_JAPAN + std::chrono::milliseconds(time);
}

void replaceAll(std::string& text, std::string_view part, const std::string& by) {
    // Going on behind the inserted text keeps it from being searched again.
    for (std::size_t at = 0; (at = text.find(part, at)) != std::string::npos; at += by.size())
        text.replace(at, part.size(), by);
}

} // namespace

std::int64_t C::UnixTime() {
    return engine::Time::now();
}
DateTime C::Now() {
    return dateOf(UnixTime());
}
std::chrono::weekday C::Today() {
    // Rounding down the Japanese date, not the UTC one, changes the weekday at midnight in Japan.
    return std::chrono::weekday(std::chrono::floor<std::chrono::days>(Now()));
}

std::int64_t C::Date2UnixTime(DateTime date) {
    return (date - EPOCH_IN_JAPAN).count();
}

std::int64_t C::DateString2UnixTime(std::string_view text) {
    if (const std::optional<DateTime> date = parseDate(text)) return Date2UnixTime(*date);
    throw std::invalid_argument("\"" + std::string(text) + "\" is no date");
}

std::string C::DateFormat(std::int64_t time, std::string_view format) {
    return formatDate(dateOf(time), format);
}

std::string C::TimeFormat(std::string format, float second) {
    // 3725.9 becomes 3725, which gives 1 hour, 2 minutes and 5 seconds.
    const int whole = floor(second);
    replaceAll(format, "hh", formatNumber(whole / 3600, "00"));
    replaceAll(format, "mm", formatNumber(whole / 60 % 60, "00"));
    replaceAll(format, "ss", formatNumber(whole % 60, "00"));
    return format;
}

int C::CompareSecondUnix(std::int64_t _new, std::int64_t _old) {
    return floor(CompareMilliSecondUnix(_new, _old));
}

std::chrono::seconds C::CompareSecondUnixToTimeSpan(std::int64_t _new, std::int64_t _old) {
    return std::chrono::seconds(CompareSecondUnix(_new, _old));
}

float C::CompareMilliSecondUnix(std::int64_t _new, std::int64_t _old) {
    // The division is done in integers and cuts toward zero: 1999 gives 1 and -1999 gives -1.
    return static_cast<float>((_new - _old) / 1000);
}

} // namespace Vel
