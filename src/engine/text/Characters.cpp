/*
 * Reads and writes UTF-8 one character at a time through fontconfig. The functions for whole texts
 * are built on takeCharacter(), which moves its view on by at least a byte, so their loops end on
 * damaged text too.
 */
#include "engine/text/Characters.h"

#include <algorithm>
#include <fontconfig/fontconfig.h>

namespace engine {

char32_t takeCharacter(std::string_view& text) {
    const auto* const bytes = reinterpret_cast<const FcChar8*>(text.data());
    FcChar32 character = 0;
    // The text must not be empty. At most 4 bytes are offered, so a length found here fits the
    // table below.
    const int length = FcUtf8ToUcs4(bytes, &character, int(std::min<std::size_t>(text.size(), 4)));
    text.remove_prefix(std::size_t(std::max(length, 1)));

    // It lets pass what is written longer than it need be, halves of pairs, and what lies beyond the last one.
    constexpr FcChar32 smallest[] = {0, 0x80, 0x800, 0x10000};
    // The bytes C0 80 give 0 with a length of 2, which is below 0x80, so they become the
    // replacement character.
    const bool isWhole = length > 0 && character >= smallest[length - 1] && character <= 0x10FFFF &&
                         (character < 0xD800 || character > 0xDFFF);
    return isWhole ? character : 0xFFFD;
}

void appendCharacter(std::string& text, char32_t character) {
    FcChar8 bytes[FC_UTF8_MAX_LEN];
    text.append(reinterpret_cast<const char*>(bytes), std::size_t(FcUcs4ToUtf8(character, bytes)));
}

bool isBlank(std::string_view text) {
    // Control characters and the wide blank U+3000 count as blank, and so does an empty text.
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
    // The result points into the given text and ends between two characters; a shorter text comes
    // back whole.
    return text.substr(0, text.size() - rest.size());
}

} // namespace engine
