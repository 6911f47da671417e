#pragma once

#include <charconv>
#include <cmath>
#include <concepts>
#include <optional>
#include <string_view>

namespace engine {

template <class T>
concept Integer = std::integral<T> && !std::same_as<T, bool>;

// The text without the blanks around it.
inline std::string_view trim(std::string_view text) {
    constexpr std::string_view blanks = " \t\n\r\f\v";
    const std::size_t first = text.find_first_not_of(blanks);
    if (first == std::string_view::npos) return {};
    return text.substr(first, text.find_last_not_of(blanks) - first + 1);
}

// The whole text as a number: blanks around it, a sign, digits; for floats also a point and an exponent. None
// for anything else and for what the type cannot hold.
template <class Number>
std::optional<Number> parseNumber(std::string_view text) {
    text = trim(text);
    const std::size_t digits = text.starts_with('+') || text.starts_with('-') ? 1 : 0;
    if (digits == text.size() || (text[digits] != '.' && (text[digits] < '0' || text[digits] > '9')))
        return {};

    if (text.starts_with('+')) text.remove_prefix(1);

    Number number{};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (end != text.data() + text.size()) return {};
    if (error == std::errc()) return number;
    if constexpr (std::same_as<Number, float>) { // too small for a float is 0, too large is none
        const std::optional<double> wide = parseNumber<double>(text);
        if (wide && std::abs(*wide) < 1) return 0.0f;
    }
    return {};
}

} // namespace engine
