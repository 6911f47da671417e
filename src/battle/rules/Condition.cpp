/*
 * Evaluates parsed condition lists and the comparison texts that terms may contain. holds walks a
 * list and its nested groups and leaves the meaning of each term to the caller's function. cut
 * strips words from a term, and checkRemString uses it to peel off sign and percent until only the
 * number is left.
 */
#include "battle/rules/Condition.h"

#include "engine/Numbers.h"
#include "toolkit/Maths.h"

bool holds(const ConditionList& condition, const std::function<bool(const std::string& term)>& asks) {
    // Operands and joints alternate, so a sound list has an odd length. This also turns away an
    // empty list before condition[0] is read.
    if (condition.size() % 2 == 0) return false;
    const auto operand = [&](const ConditionItem& item) {
        return item.group() ? holds(*item.group(), asks) : asks(*item.text());
    };
    bool result = operand(condition[0]);
    for (size_t i = 1; i < condition.size(); i += 2) {
        const std::string* const joint = condition[i].text();
        if (!joint || (*joint != "&&" && *joint != "||")) return false;
        // Worked out before the joint is applied, since && and || would skip it once the result is
        // settled.
        const bool next = operand(condition[i + 1]);
        result = *joint == "&&" ? result && next : result || next;
    }
    return result;
}

bool cut(std::string& term, std::string_view word) {
    const size_t length = term.size();
    // Each search starts from the front, so a word that forms when its surroundings close up goes
    // too. The word must not be empty, or the loop would not end.
    for (size_t at; (at = term.find(word)) != std::string::npos;) term.erase(at, word.size());
    return term.size() != length;
}

namespace {

struct Comparison {
    std::initializer_list<std::string_view> signs;
    bool (*compare)(int value, int number);
};

// In the order in which they are tried: "<=" is never read as "<".
const Comparison COMPARISONS[] = {
    {{"=="}, [](int value, int number) { return value == number; }},
    {{"<=", "=<"}, [](int value, int number) { return value <= number; }},
    {{">=", "=>"}, [](int value, int number) { return value >= number; }},
    {{"<"}, [](int value, int number) { return value < number; }},
    {{">"}, [](int value, int number) { return value > number; }},
};

} // namespace

bool checkRemString(std::string text, int value, int whole) {
    const auto* found = std::begin(COMPARISONS);
    bool isBefore = false, isAfter = false;
    for (; found != std::end(COMPARISONS); ++found) {
        for (const auto sign : found->signs) isBefore |= text.starts_with(sign);
        for (const auto sign : found->signs) isAfter |= text.ends_with(sign);
        if (isBefore || isAfter) break;
    }
    if (found == std::end(COMPARISONS)) return false;

    for (const auto sign : found->signs) cut(text, sign);
    if (cut(text, "%")) {
        if (whole == 0) return false;
        // With a value of 30 and a whole of 120 this gives 25, so "<=25%" holds and "<25%" does
        // not.
        value = Vel::C::round(float(value) * 100 / float(whole));
    }
    const auto number = engine::parseNumber<int>(text);
    if (!number) return false;
    // "<=3" asks whether the value is at most 3; "3>" asks whether 3 is greater than the value.
    return isBefore ? found->compare(value, *number) : found->compare(*number, value);
}
