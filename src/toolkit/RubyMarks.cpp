#include "toolkit/RubyMarks.h"

#include "engine/text/Characters.h"

#include <optional>

namespace {

struct Mark {
    std::string_view base, ruby;
    std::size_t length;
};

// The mark that a text begins with. There are no brackets inside of one.
std::optional<Mark> markAt(std::string_view text) {
    const std::size_t colon = text.find_first_of("[]:", 1);
    if (colon == std::string_view::npos || colon == 1 || text[colon] != ':') return {};
    const std::size_t end = text.find_first_of("[]", colon);
    if (end == std::string_view::npos || text[end] != ']') return {};
    return Mark{text.substr(1, colon - 1), text.substr(colon + 1, end - colon - 1), end + 1};
}

} // namespace

RubyMarks cut_ruby(std::string_view text) {
    RubyMarks result;
    while (!text.empty()) {
        const std::size_t plain = std::min(text.find('[', 1), text.size());
        const std::optional<Mark> mark = text[0] == '[' ? markAt(text) : std::nullopt;
        if (!mark) {
            result.text += text.substr(0, plain);
            text.remove_prefix(plain);
            continue;
        }
        if (result.rubies.size() < RUBY_NUM) {
            const int first = static_cast<int>(engine::countCharacters(result.text));
            const int last = first + static_cast<int>(engine::countCharacters(mark->base)) - 1;
            result.rubies.push_back({first, last, std::string(mark->ruby)});
        }
        result.text += mark->base;
        text.remove_prefix(mark->length);
    }
    return result;
}
