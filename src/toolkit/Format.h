#pragma once

#include "toolkit/DataStore.h"

#include <initializer_list>
#include <span>
#include <string>
#include <string_view>

namespace Vel {

// Writes a number by a pattern: "0" is a digit, "#" a digit unless it is a zero in front or at the end, "."
// the point, "," between digits groups thousands, "%" counts in hundredths, and after "\" or in quotes a
// character stands for itself. So 1234 is "1,234" by "#,0", 7 is "007" by "000" and "7%" by "##0\%". Halves
// are rounded away from zero. "D3", "N0" and "F2" are short for "000", "#,0" and "0.00". Text that is no
// number comes back unchanged.
std::string formatNumber(const Value& number, std::string_view pattern);

// As the player reads all larger numbers: "1,234".
inline std::string grouped(int number) {
    return formatNumber(number, "#,0");
}

// Puts the arguments into a text: {0} as it is, {0:#,0} by a pattern; {{ and }} are braces. Throws when an
// argument is missing or a brace has no partner.
std::string format(std::string_view text, std::span<const Value> args);
inline std::string format(std::string_view text, std::initializer_list<Value> args) {
    return format(text, std::span(args.begin(), args.size()));
}

} // namespace Vel
