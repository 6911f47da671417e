/*
 * Splits a line of a script at '$' into speaker, name and text, and fills in the player's name and
 * the line breaks.
 */
#include "story/ScenarioLine.h"

#include "data/CData.h"
#include "engine/text/Markup.h"
#include "state/CSave.h"

#include <initializer_list>
#include <utility>

namespace {

// In one pass, so that marks in the player's own name stay what they are.
std::string fill(std::string_view text, std::string_view lineBreak) {
    const std::string name = engine::asTyped(CSave::I()->getName());
    const std::initializer_list<std::pair<std::string_view, std::string_view>> marks = {
        {"<br>", lineBreak}, {CData::USER_FIRST_NAME, name}, {CData::USER_LAST_NAME, name}};
    std::string filled;
    while (!text.empty()) {
        // Without a matching mark a single byte is copied unchanged, so longer characters pass
        // through whole, byte by byte.
        std::string_view mark = text.substr(0, 1), words = mark;
        for (const auto& [each, by] : marks)
            if (text.starts_with(each)) std::tie(mark, words) = std::pair(each, by);
        filled += words;
        text.remove_prefix(mark.size());
    }
    return filled;
}

std::string_view takeField(std::string_view& value) {
    const std::string_view field = value.substr(0, value.find('$'));
    // Skips the '$' too, but never beyond the end: a missing field comes out empty.
    value.remove_prefix(std::min(field.size() + 1, value.size()));
    return field;
}

} // namespace

ScenarioLine readScenarioLine(std::string_view value, std::string_view lineBreak) {
    // The order matters, as each call cuts its field off value: "1$Ann$Hi" gives "1", "Ann", "Hi".
    const std::string_view speaker = takeField(value), name = takeField(value), text = takeField(value);
    return {std::string(speaker), fill(name, "<br>"), fill(text, lineBreak)};
}
