#pragma once

#include <chrono>
#include <optional>
#include <string>
#include <string_view>

namespace Vel {

// A date with its time of day, as a clock on a wall in Japan shows it.
using DateTime = std::chrono::local_time<std::chrono::milliseconds>;

// Reads "2018/09/28", "2018-9-28 12:00" or "2018/09/28T12:00:00.5"; none for anything else.
std::optional<DateTime> parseDate(std::string_view text);

// Writes a date by a pattern such as "yyyy/MM/dd HH:mm" or "yyyy年M月d日": y year, M month, d day, H hour (h
// of twelve), m minute, s second, with at least as many digits as letters. All other characters stay.
std::string formatDate(DateTime date, std::string_view pattern);

} // namespace Vel
