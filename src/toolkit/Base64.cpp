#include "toolkit/Base64.h"

#include <array>
#include <cstdint>

namespace Vel {

namespace {

constexpr std::string_view ALPHABET = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
constexpr std::uint32_t NONE = 1u << 24; // lies outside the three bytes of a group

// What a character adds to its group, for each of the four places.
constexpr auto PARTS = [] {
    std::array<std::array<std::uint32_t, 256>, 4> parts{};
    for (int place = 0; place < 4; ++place) {
        parts[place].fill(NONE);
        for (std::uint32_t i = 0; i < 64; ++i)
            parts[place][static_cast<unsigned char>(ALPHABET[i])] = i << (18 - 6 * place);
    }
    return parts;
}();

std::uint32_t group(const char* text) {
    std::uint32_t bits = 0;
    for (int place = 0; place < 4; ++place) bits |= PARTS[place][static_cast<unsigned char>(text[place])];
    return bits;
}

// Text without blanks.
std::optional<std::string> decodeWhole(std::string_view text) {
    if (text.size() % 4 != 0) return {};
    const std::size_t padding = text.ends_with("==") ? 2 : text.ends_with("=") ? 1 : 0;
    std::string bytes(text.size() / 4 * 3, '\0');
    char* out = bytes.data();
    for (std::size_t at = 0; at < text.size(); at += 4) {
        char last[4];
        const char* four = &text[at];
        if (padding && at + 4 == text.size()) {
            for (std::size_t i = 0; i < 4; ++i) last[i] = i < 4 - padding ? four[i] : 'A';
            four = last;
        }
        const std::uint32_t bits = group(four);
        if (bits & NONE) return {};
        *out++ = static_cast<char>(bits >> 16);
        *out++ = static_cast<char>(bits >> 8);
        *out++ = static_cast<char>(bits);
    }
    bytes.resize(bytes.size() - padding);
    return bytes;
}

} // namespace

std::string encodeBase64(std::string_view bytes) {
    std::string text;
    text.reserve((bytes.size() + 2) / 3 * 4);
    for (std::size_t at = 0; at < bytes.size(); at += 3) {
        const std::string_view three = bytes.substr(at, 3);
        std::uint32_t bits = 0;
        for (std::size_t i = 0; i < three.size(); ++i)
            bits |= static_cast<unsigned char>(three[i]) << (16 - 8 * i);
        for (std::size_t i = 0; i < 4; ++i)
            text += i <= three.size() ? ALPHABET[bits >> (18 - 6 * i) & 63] : '=';
    }
    return text;
}

std::optional<std::string> decodeBase64(std::string_view text) {
    if (auto bytes = decodeWhole(text)) return bytes; // nearly always, and looking for blanks takes long
    constexpr std::string_view BLANKS = " \t\r\n";
    std::string whole;
    for (const char letter : text)
        if (BLANKS.find(letter) == std::string_view::npos) whole += letter;
    return decodeWhole(whole);
}

} // namespace Vel
