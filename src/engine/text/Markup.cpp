/*
 * Takes a text apart into one entry for each code point and gives each the style of the tags open
 * around it. charactersOf() keeps a Style while it reads: a tag that is obeyed changes it and
 * leaves entries that show nothing, so indices still match the text as it stands. Whatever is not
 * obeyed is read as ordinary characters.
 */
#include "engine/text/Markup.h"

#include "engine/FieldReader.h"
#include "engine/Numbers.h"
#include "engine/text/Characters.h"

namespace engine {
namespace {

// What the open tags say, innermost last.
struct Style {
    // Each kind has its own stack or count, so tags of different kinds need not be nested in
    // order.
    std::vector<std::optional<Color>> colors;
    std::vector<float> sizes;
    int bold = 0;

    // False when it is no tag of ours and shall be shown.
    bool obey(std::string_view tag) {
        // An end tag without its beginning is refused, and so it is shown.
        const auto pop = [](auto& stack) {
            if (stack.empty()) return false;
            stack.pop_back();
            return true;
        };
        if (tag == "b") return ++bold;
        if (tag == "/b") return bold > 0 && (--bold, true);
        if (tag == "/color") return pop(colors);
        if (tag == "/size") return pop(sizes);
        if (tag.starts_with("color=")) {
            const auto color = parseColor(tag.substr(6));
            if (color) colors.push_back(color);
            return color.has_value();
        }
        if (tag.starts_with("size=")) {
            // What cannot be read as a number counts as 0, which is refused as a size.
            const int size = parseNumber<int>(tag.substr(5)).value_or(0);
            if (size > 0) sizes.push_back(float(size));
            return size > 0;
        }
        return false;
    }
};

} // namespace

std::vector<Character> charactersOf(std::string_view text, bool obeysTags, bool bold) {
    std::vector<Character> characters;
    characters.reserve(text.size());
    Style style;
    while (!text.empty()) {
        if (obeysTags && text[0] == '<') {
            const size_t end = text.find('>');
            if (end != text.npos && style.obey(text.substr(1, end - 1))) {
                // A tag of three bytes has its end at 2 and gets three entries.
                characters.insert(
                    characters.end(), end + 1, {U' ', Character::Kind::Tag, false, {}, {}}); // all ASCII
                text.remove_prefix(end + 1);
                continue;
            }
        }
        // Of a refused tag only the "<" is taken here; a tag may still begin behind it.
        const char32_t character = takeCharacter(text);
        // CR LF is one break: its CR shows nothing.
        const auto kind = character == '\n' ? Character::Kind::Break
                          : character == '\r'
                              ? text.starts_with('\n') ? Character::Kind::Tag : Character::Kind::Break
                          : character == ' ' || character == U'\u3000' ? Character::Kind::Blank
                                                                       : Character::Kind::Shown;
        characters.push_back({character, kind, bold || style.bold > 0,
            style.colors.empty() ? std::nullopt : style.colors.back(),
            style.sizes.empty() ? std::nullopt : std::optional(style.sizes.back())});
    }
    return characters;
}

// An empty pair of tags behind each "<" keeps it from beginning any.
std::string asTyped(std::string_view words) {
    std::string shown;
    // The search from a typed "<" ends at the first ">" of the added pair. What lies between is no
    // known tag, so the "<" is shown and the pair behind it is obeyed without effect.
    for (const char character : words) shown.append(1, character).append(character == '<' ? "<b></b>" : "");
    return shown;
}

} // namespace engine
