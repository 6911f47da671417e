#pragma once

#include <string_view>

// The arithmetic of battle scripts: numbers, + - * /, brackets and blanks.
namespace NumberFomula {

// The value of a formula such as "(640-40)/2". An operand that is missing or cannot be read counts as 0, so
// -3 is 0 - 3, but 2*-3 is 2*0 - 3. A bracket that closes nothing is ignored.
double Eval(std::string_view formula);

} // namespace NumberFomula
