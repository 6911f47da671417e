// Texts are UTF-8. Where their characters are counted, cut or looked at one by one, it is done with these.
#pragma once

#include <string>
#include <string_view>

namespace engine {

// Takes the first character off a text that is not empty. What is no whole character counts as U+FFFD.
char32_t takeCharacter(std::string_view& text);

void appendCharacter(std::string& text, char32_t character);

// Whether there is nothing to see in it: it is empty, or all blanks, narrow or wide.
bool isBlank(std::string_view text);

std::size_t countCharacters(std::string_view text);

// The first `count` characters; the whole text when it has fewer.
std::string_view firstCharacters(std::string_view text, std::size_t count);

} // namespace engine
