/*
 * Writes numbers by patterns and fills them into texts. format cuts a text at its braces and hands
 * each placeholder to fill, which picks the argument and, if a pattern follows, calls
 * formatNumber. There the value becomes a Decimal and the pattern, once spelledOut has expanded
 * short forms, a Pattern; write then walks the pattern's signs and fetches the digit for each
 * place. Rounding works on decimal digits, so it has to come after the shift for percents and
 * before writing.
 */
#include "toolkit/Format.h"

#include "engine/Numbers.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <stdexcept>

namespace Vel {

namespace {

// A number as its decimal digits: 0.digits times ten to the power of `point`.
struct Decimal {
    bool negative = false;
    std::string digits;
    int point = 0;

    // Keeps so many digits behind the point, and no zeros in front.
    void round(int decimals) {
        // How many of the digits survive. Below 0 the number is under a tenth of the last place
        // and cannot round up; at exactly 0 it still can: 0.5 without decimals has digits "5" and
        // point 0, and becomes "1" with point 1.
        const int kept = point + decimals;
        if (kept < 0) {
            digits.clear();
        } else if (kept < static_cast<int>(digits.size())) {
            const bool up = digits[kept] >= '5';
            digits.resize(kept);
            if (up) increase();
        }
        // Leading zeros go together with the point, so that point tells write where the highest
        // digit stands.
        const std::size_t zeros = std::min(digits.find_first_not_of('0'), digits.size());
        digits.erase(0, zeros);
        point -= static_cast<int>(zeros);
        // A number rounded to nothing loses its sign: -0.4 by "0" is "0", not "-0".
        if (digits.empty()) point = 0, negative = false;
    }

    // The digit at a place: 0 is the one before the point, -1 the first behind it.
    char at(int place) const {
        const int index = point - 1 - place;
        return index >= 0 && index < static_cast<int>(digits.size()) ? digits[index] : '0';
    }

private:
    // Adds one to the last kept digit. Nines turn to zeros and carry on; if all were nines, a new
    // 1 goes in front and the point moves: 99.6 goes from "99" to "100", point 3.
    void increase() {
        std::size_t i = digits.size();
        while (i > 0 && digits[i - 1] == '9') digits[--i] = '0';
        if (i > 0) {
            ++digits[i - 1];
        } else {
            digits.insert(0, "1");
            ++point;
        }
    }
};

// The number's sign is kept apart, and precision counts all digits, not only those behind the
// point. The exponent grows by one because Decimal puts the point before the first digit: 1234 is
// 1.234e+03, so point is 4.
template <class Float>
Decimal toDecimal(Float number, int precision) {
    char buffer[64]; // d.ddde+xx
    const auto end = std::to_chars(
        buffer, buffer + sizeof buffer, std::abs(number), std::chars_format::scientific, precision - 1);
    const std::string_view text(buffer, end.ptr - buffer);
    const std::size_t exponent = text.find('e');
    Decimal decimal{number < 0, std::string(text.substr(0, exponent)), 0};
    std::erase(decimal.digits, '.');
    decimal.point = *engine::parseNumber<int>(text.substr(exponent + 1)) + 1;
    return decimal;
}

std::optional<Decimal> toDecimal(const Value& value) {
    if (const auto* whole = value.as<std::int64_t>()) {
        std::string digits = std::to_string(*whole);
        // The sign is cut from the text instead of negating the number, since the smallest 64-bit
        // integer has no positive counterpart.
        if (*whole < 0) digits.erase(0, 1);
        const int point = static_cast<int>(digits.size());
        return Decimal{*whole < 0, std::move(digits), point};
    }
    // Fifteen digits drop the noise of binary fractions: 0.1 + 0.2 comes out as 0.3. Infinities
    // and NaN yield no Decimal, so formatNumber returns their plain text.
    if (const auto* number = value.as<double>(); number && std::isfinite(*number))
        return toDecimal(*number, 15);
    if (const auto* number = value.as<float>(); number && std::isfinite(*number))
        return toDecimal(*number, *number == std::trunc(*number) ? 9 : 7); // whole ones keep every digit
    return {};
}

// A pattern, cut into its characters; places of digits are marked so that escaped ones are not taken for
// them.
struct Pattern {
    struct Sign {
        char letter;
        bool literal;
    };
    std::vector<Sign> signs;
    int whole = 0, decimals = 0; // places before and behind the point
    int firstZero = 0;           // the highest place that is always written, plus one
    int lastZero = 0;            // so many places behind the point are always written
    int percents = 0;
    bool grouped = false;

    explicit Pattern(std::string_view text) {
        bool behind = false;
        char quote = 0;
        for (std::size_t i = 0; i < text.size(); ++i) {
            const char letter = text[i];
            // Within quotes only the same quote ends the stretch, so the other kind, a backslash
            // or a digit sign is taken as it is.
            if (quote || letter == '"' || letter == '\'') {
                if (!quote) {
                    quote = letter;
                } else if (letter == quote) {
                    quote = 0;
                } else {
                    signs.push_back({letter, true});
                }
            } else if (letter == '\\' && i + 1 < text.size()) {
                signs.push_back({text[++i], true});
            } else if (letter == '0' || letter == '#') {
                addPlace(letter, behind);
            } else if (letter == ',') {
                // A comma is a switch and is not itself written; it counts only after a digit
                // place and before the point.
                grouped = grouped || (whole > 0 && !behind);
            } else if (letter == '.' && !behind) {
                behind = true;
                signs.push_back({letter, false});
            } else {
                // Both counted and written; an escaped or quoted percent sign is only written and
                // leaves the number unscaled.
                percents += letter == '%';
                signs.push_back({letter, true});
            }
        }
    }

private:
    void addPlace(char letter, bool behind) {
        signs.push_back({letter, false});
        if (behind) {
            ++decimals;
            if (letter == '0') lastZero = decimals;
        } else {
            ++whole;
            // Once a 0 has been seen, each later place counts too, even a #: "0##" gives 3, "##0"
            // gives 1.
            if (letter == '0' || firstZero > 0) ++firstZero;
        }
    }
};

// "N2" and its like, as the pattern that they are short for.
std::string spelledOut(std::string_view pattern) {
    // Only a letter alone or followed by a number is a short form; otherwise the text is a pattern
    // already. Without a number, D has one digit and N and F have two decimals. "N0" becomes
    // "#,0.", whose point write leaves out.
    if (pattern.empty() || std::string_view("DNF").find(pattern[0]) == std::string_view::npos)
        return std::string(pattern);
    const std::optional<int> digits = engine::parseNumber<int>(pattern.substr(1));
    if (pattern.size() > 1 && !digits) return std::string(pattern);
    if (pattern[0] == 'D') return std::string(std::clamp(digits.value_or(1), 1, 99), '0');
    const std::string whole = pattern[0] == 'N' ? "#,0" : "0";
    return whole + "." + std::string(std::clamp(digits.value_or(2), 0, 99), '0');
}

std::string write(const Decimal& number, const Pattern& pattern) {
    std::string text = number.negative ? "-" : "";
    const auto put = [&](int place) {
        text += number.at(place);
        if (pattern.grouped && place > 0 && place % 3 == 0) text += ',';
    };

    int decimals = pattern.decimals; // without the zeros at the end that need not be written
    while (decimals > pattern.lastZero && number.at(-decimals) == '0') --decimals;
    // Places at or above this are skipped, so 7 by "##0" is "7", while "000" raises it to 3 and
    // gives "007".
    const int highest = std::max(number.point, pattern.firstZero);
    int place = pattern.whole;
    bool first = true, behind = false;
    for (const auto& [letter, literal] : pattern.signs) {
        if (literal) {
            text += letter;
        } else if (letter == '.') {
            behind = true;
            place = 0;
            if (decimals > 0) text += '.';
        } else if (behind) {
            if (-(--place) <= decimals) text += number.at(place);
        } else {
            --place;
            // A number may have more digits than the pattern has places. For 1234 by "#,0",
            // highest is 4 and the first sign is place 1, so places 3 and 2 are written here as
            // "1,2", then "3" and "4" by their own signs.
            if (first) // the first place also takes all digits above it
                for (int above = highest - 1; above > place; --above) put(above);
            first = false;
            if (place < highest) put(place);
        }
    }
    return text;
}

// The argument that a placeholder such as "0:#,0" asks for.
std::string fill(std::string_view placeholder, std::span<const Value> args) {
    // Only the first colon divides, so a pattern may contain more of them.
    const std::size_t colon = placeholder.find(':');
    const std::optional<std::size_t> index = engine::parseNumber<std::size_t>(placeholder.substr(0, colon));
    if (!index || *index >= args.size()) {
        throw std::invalid_argument("there is no argument for {" + std::string(placeholder) + "}");
    }
    if (colon == std::string_view::npos) return args[*index].text();
    return formatNumber(args[*index], placeholder.substr(colon + 1));
}

} // namespace

std::string formatNumber(const Value& number, std::string_view text) {
    std::optional<Decimal> decimal = toDecimal(number);
    if (!decimal || text.empty()) return number.text();
    const Pattern pattern(spelledOut(text));
    // Moving the point two places multiplies by a hundred without any arithmetic: 0.07 has point
    // -1, which becomes 1, and "0%" gives "7%".
    decimal->point += 2 * pattern.percents;
    decimal->round(pattern.decimals);
    return write(*decimal, pattern);
}

std::string format(std::string_view text, std::span<const Value> args) {
    std::string result;
    while (!text.empty()) {
        const std::size_t plain = std::min(text.find_first_of("{}"), text.size());
        result += text.substr(0, plain);
        text.remove_prefix(plain);
        if (text.empty()) break;
        // Doubled braces must be tested before placeholders: "{{0}}" comes out as "{0}".
        if (text.size() > 1 && text[1] == text[0]) {
            result += text[0];
            text.remove_prefix(2);
            continue;
        }
        const std::size_t end = text.find('}');
        if (end == 0 || end == std::string_view::npos) throw std::invalid_argument("a brace has no partner");
        // The filled-in text goes straight to the result and is not searched again, so braces in
        // an argument stay as they are.
        result += fill(text.substr(1, end - 1), args);
        text.remove_prefix(end + 1);
    }
    return result;
}

} // namespace Vel
