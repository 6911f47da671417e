/*
 * Appends JSON to one string and keeps no stack of open containers: whether a comma is due is read
 * off the last character written. Keys, values and opening brackets go through separate() first,
 * closing brackets do not. Nesting is not checked, so the caller has to pair the brackets and put
 * a key before each member's value.
 */
#include "engine/JsonWriter.h"

#include "engine/text/Characters.h"

#include <charconv>
#include <cmath>

namespace engine {

namespace {

constexpr std::string_view HEX = "0123456789abcdef";

void escapeUnit(std::string& out, unsigned unit) {
    out += "\\u";
    for (int shift = 12; shift >= 0; shift -= 4) out += HEX[(unit >> shift) & 15];
}

// Characters beyond 16 bits go out as their two surrogate units.
void escape(std::string& out, char32_t character) {
    switch (character) {
    case '"': out += "\\\""; return;
    case '\\': out += "\\\\"; return;
    case '\b': out += "\\b"; return;
    case '\f': out += "\\f"; return;
    case '\n': out += "\\n"; return;
    case '\r': out += "\\r"; return;
    case '\t': out += "\\t"; return;
    }
    if (character < 0x10000) return escapeUnit(out, character);
    escapeUnit(out, 0xD800 + ((character - 0x10000) >> 10));
    escapeUnit(out, 0xDC00 + ((character - 0x10000) & 0x3FF));
}

// Bytes of multi-byte characters fail here whether char is signed or not: they are either negative
// or above '~'.
bool isPlain(char byte) {
    return byte >= ' ' && byte <= '~' && byte != '"' && byte != '\\';
}

template <class Number>
std::string shortest(Number number) {
    if (!std::isfinite(number)) return "null";
    char buffer[32];
    std::string text(buffer, std::to_chars(buffer, buffer + sizeof buffer, number).ptr);
    const std::size_t exponent = text.find('e');
    // Turns 1e+20 into 1.0e+20.
    if (exponent != std::string::npos && text.find('.') == std::string::npos) text.insert(exponent, ".0");
    return text;
}

} // namespace

JsonWriter& JsonWriter::key(std::string_view name) {
    separate();
    quote(name);
    text_ += ':';
    return *this;
}

JsonWriter& JsonWriter::value(std::string_view text) {
    separate();
    quote(text);
    return *this;
}

JsonWriter& JsonWriter::value(double number) {
    return raw(shortest(number));
}
JsonWriter& JsonWriter::value(float number) {
    return raw(shortest(number));
}

JsonWriter& JsonWriter::raw(std::string_view json) {
    separate();
    text_ += json;
    return *this;
}

JsonWriter& JsonWriter::open(char bracket) {
    separate();
    text_ += bracket;
    return *this;
}

JsonWriter& JsonWriter::close(char bracket) {
    text_ += bracket;
    return *this;
}

// A comma is due before everything that does not open its container or follow its key.
void JsonWriter::separate() {
    // After {"id":3 a comma is due, after {"id": none. Brackets and colons inside a text don't
    // matter, since quote() ends with a quotation mark.
    if (text_.empty()) return;
    const char last = text_.back();
    if (last != '{' && last != '[' && last != ':') text_ += ',';
}

void JsonWriter::quote(std::string_view text) {
    text_ += '"';
    while (!text.empty()) {
        std::size_t plain = 0;
        while (plain < text.size() && isPlain(text[plain])) ++plain;
        text_ += text.substr(0, plain);
        text.remove_prefix(plain);
        // takeCharacter() has to remove what it returns from text, or this loop would not end.
        if (!text.empty()) escape(text_, engine::takeCharacter(text));
    }
    text_ += '"';
}

} // namespace engine
