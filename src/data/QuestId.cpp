/*
 * Converts between lists of numbers and the underscore-joined ids of the quest world.
 */
#include "data/QuestId.h"

#include "engine/Numbers.h"

std::string questWorldId(std::initializer_list<int> numbers) {
    std::string id;
    for (const int number : numbers) {
        const std::string digits = std::to_string(number);
        if (!id.empty()) id += '_';
        // Shorter numbers are padded and longer ones kept whole: 50 gives 050, 1234 stays 1234.
        if (digits.size() < 3) id.append(3 - digits.size(), '0');
        id += digits;
    }
    return id;
}

std::vector<int> splitQuestWorldId(std::string_view id) {
    std::vector<int> numbers;
    for (bool more = true; more;) {
        const std::size_t end = id.find('_');
        // The last part is taken too, so an empty id still yields one number.
        numbers.push_back(engine::parseNumber<int>(id.substr(0, end)).value_or(0));
        more = end != id.npos;
        if (more) id.remove_prefix(end + 1);
    }
    return numbers;
}
