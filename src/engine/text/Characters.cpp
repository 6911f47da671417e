#include "engine/text/Characters.h"

namespace engine {

char32_t takeCharacter(std::string_view& text) {
    const unsigned char lead = static_cast<unsigned char>(text.front());
    const std::size_t length = lead < 0x80       ? 1
                               : lead >> 5 == 6  ? 2
                               : lead >> 4 == 14 ? 3
                               : lead >> 3 == 30 ? 4
                                                 : 0;
    if (length == 1) {
        text.remove_prefix(1);
        return lead;
    }

    char32_t character = length ? lead & (0x7F >> length) : 0;
    std::size_t taken = 1;
    while (taken < length && taken < text.size() && (text[taken] & 0xC0) == 0x80) {
        character = character << 6 | (text[taken++] & 0x3F);
    }
    text.remove_prefix(taken);

    static constexpr char32_t SMALLEST[] = {0, 0, 0x80, 0x800, 0x10000};
    const bool surrogate = character >= 0xD800 && character < 0xE000;
    const bool whole = length && taken == length && character >= SMALLEST[length] && character <= 0x10FFFF;
    return whole && !surrogate ? character : 0xFFFD;
}

void appendCharacter(std::string& text, char32_t character) {
    const auto tail = [&](int shift) { text += static_cast<char>(0x80 | ((character >> shift) & 0x3F)); };
    if (character < 0x80) {
        text += static_cast<char>(character);
    } else if (character < 0x800) {
        text += static_cast<char>(0xC0 | (character >> 6));
        tail(0);
    } else if (character < 0x10000) {
        text += static_cast<char>(0xE0 | (character >> 12));
        tail(6), tail(0);
    } else {
        text += static_cast<char>(0xF0 | (character >> 18));
        tail(12), tail(6), tail(0);
    }
}

bool isBlank(std::string_view text) {
    while (!text.empty())
        if (const char32_t character = takeCharacter(text); character > U' ' && character != U'\u3000')
            return false;
    return true;
}

std::size_t countCharacters(std::string_view text) {
    std::size_t count = 0;
    for (; !text.empty(); ++count) takeCharacter(text);
    return count;
}

std::string_view firstCharacters(std::string_view text, std::size_t count) {
    std::string_view rest = text;
    while (count-- > 0 && !rest.empty()) takeCharacter(rest);
    return text.substr(0, text.size() - rest.size());
}

} // namespace engine
