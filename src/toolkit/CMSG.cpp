/*
 * Keeps the table of texts by key, and measures, types out, cuts and checks texts. LoadMessageCsv
 * fills the table from which text reads. getStringByLength sets the text-end flag, getTextEndIcon
 * can override it, and changeTextEnd compares it with what it saw before. The flag is shared by
 * the whole program, so it tells about the text that was asked for last.
 */
#include "toolkit/CMSG.h"

#include "engine/text/Characters.h"
#include "toolkit/Maths.h"
#include "toolkit/OrderedMap.h"

#include <algorithm>
#include <stdexcept>

#include <iconv.h>

namespace {

Vel::OrderedMap<std::string, std::string> messages;

// The end of the text that is being typed out, and its state when changeTextEnd last asked.
bool textEnd = false;
bool seenTextEnd = false;

// Tells which characters an encoding has.
class Encoding {
public:
    explicit Encoding(const std::string& name) : converter_(iconv_open(name.c_str(), "UTF-8")) {
        // iconv_open reports failure as -1, not null. Throwing here means the destructor never
        // runs on that value.
        if (converter_ == reinterpret_cast<iconv_t>(-1))
            throw std::invalid_argument("no encoding \"" + name + "\"");
    }
    ~Encoding() { iconv_close(converter_); }
    Encoding(const Encoding&) = delete;
    Encoding& operator=(const Encoding&) = delete;

    // The character is a copy because iconv wants a pointer to text that is not const.
    bool has(std::string character) {
        char buffer[16];
        char *in = character.data(), *out = buffer;
        std::size_t left = character.size(), room = sizeof buffer;
        // Zero means an exact conversion. Failure gives -1, and a positive result counts
        // characters replaced by similar ones, which is taken as lacking too.
        return iconv(converter_, &in, &left, &out, &room) == 0;
    }

private:
    iconv_t converter_;
};

} // namespace

void CMSG::LoadMessageCsv(std::string_view data) {
    messages.clear();
    while (!data.empty()) {
        const std::string_view line = data.substr(0, data.find('\n'));
        // The last line may have no line break to skip, hence the limit.
        data.remove_prefix(std::min(line.size() + 1, data.size()));
        const std::size_t comma = line.find(',');
        if (line.starts_with('#') || comma == std::string_view::npos || line.rfind(',') != comma) continue;
        std::string text(line.substr(comma + 1));
        std::replace(text.begin(), text.end(), '$', '\n');
        messages.add(std::string(line.substr(0, comma)), std::move(text));
    }
}

std::string CMSG::text(std::string_view label, std::initializer_list<Vel::Value> args) {
    const std::string* text = messages.find(label);
    if (!text) return {};
    // Without arguments the text skips the formatter and comes back just as it was loaded.
    return args.size() == 0 ? *text : Vel::format(*text, args);
}

int CMSG::getLineCount(std::string_view text, int width) {
    int lines = 1;
    float used = 0;
    while (!text.empty()) {
        const char32_t character = engine::takeCharacter(text);
        if (character != '\n') used += IsChar1Byte(character) ? 0.5f : 1;
        if (character == '\n' || used >= static_cast<float>(width)) {
            ++lines;
            used = 0;
        }
    }
    return lines;
}

bool CMSG::IsChar1Byte(char32_t c) {
    return c <= 0x80 || (c >= 0xF8F0 && c <= 0xF8F3) || (c >= 0xFF61 && c <= 0xFF9F);
}

std::string CMSG::getStringByLength(std::string_view text, float nowTime, float oneCharTime) {
    // At 0.1 a character, a time of 0.25 gives 2.5, rounded up to 3 characters. A negative time
    // shows none.
    const int count = std::max(Vel::C::ceil(nowTime / oneCharTime), 0);
    textEnd = static_cast<std::size_t>(count) > engine::countCharacters(text);
    return std::string(engine::firstCharacters(text, count));
}

void CMSG::getTextEndIcon(bool flg) {
    textEnd = flg;
}
bool CMSG::nowTextEnd() {
    return textEnd;
}

bool CMSG::changeTextEnd() {
    if (seenTextEnd && textEnd) return false;
    // Storing an off flag as well is what lets the next text report its end again.
    return seenTextEnd = textEnd;
}

std::string CMSG::PinchedText(std::string_view text, char32_t delim1, char32_t delim2) {
    std::string first, second;
    engine::appendCharacter(first, delim1);
    engine::appendCharacter(second, delim2);
    const std::size_t start = text.find(first);
    if (start == std::string_view::npos) return {};
    text.remove_prefix(start + first.size());
    // Cutting at the next delim1 makes "[a[b]" empty, while "a[b]c" gives "b". Two equal
    // delimiters give nothing for the same reason.
    text = text.substr(0, text.find(first));
    const std::size_t end = text.find(second);
    return std::string(end == std::string_view::npos ? "" : text.substr(0, end));
}

bool CMSG::checkControllCharacter(std::string_view text) {
    return text.find_first_of("\"'`\t,;:[]{}") != std::string_view::npos;
}

std::string CMSG::getEncode(std::string_view text, const std::string& from, const std::string& to) {
    Encoding first(from), second(to);
    std::string result;
    while (!text.empty()) {
        std::string character;
        engine::appendCharacter(character, engine::takeCharacter(text));
        // The encodings serve only as a test; the result stays UTF-8.
        result += first.has(character) && second.has(character) ? character : "?";
    }
    return result;
}
