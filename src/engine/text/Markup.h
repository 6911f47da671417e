// A text taken apart into its characters, with what its tags say of each.
#pragma once

#include "engine/Math.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

struct Character {
    enum class Kind : uint8_t { Shown, Blank, Break, Tag };

    char32_t code;
    Kind kind;
    bool bold;
    std::optional<Color> color;
    std::optional<float> size;
};

// One for each code point. Without tags to obey, they count as text.
std::vector<Character> charactersOf(std::string_view text, bool obeysTags, bool bold);

// Words that somebody typed, such as a name, to stand in a text that obeys tags: what looks like one is
// shown.
std::string asTyped(std::string_view words);

} // namespace engine
