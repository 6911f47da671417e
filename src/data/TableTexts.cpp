/*
 * Works out raised reward counts and prepares table texts for display, with colour tags, real line
 * breaks and condition names.
 */
#include "data/TableTexts.h"

#include "data/Battle.h"
#include "data/CData.h"

#include <algorithm>
#include <cmath>

std::int64_t raisedCount(int count, int percent) {
    if (percent <= 100) return count;
    // Multiplied in 64 bits so that a large count does not overflow, then rounded down: 15 at 150
    // percent gives 22.5, so 22.
    return std::int64_t(std::floor(float(std::int64_t(count) * percent) / 100.0f));
}

std::string campaigned(const std::string& text) {
    return "<color=#F7D358>" + text + "</color>";
}

std::string withLineBreaks(const std::string& description) {
    std::string text = description;
    std::ranges::replace(text, '$', '\n');
    return text;
}

std::string nameOfCondition(std::string_view id, const std::string& missing) {
    const CTWinloseCondition* const condition = CData::I()->getWinloseCondition(id);
    return condition ? condition->name : missing;
}
