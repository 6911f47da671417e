#include "toolkit/Base64.h"

#include <openssl/evp.h>

namespace Vel {

namespace {

unsigned char* raw(std::string& text) {
    return reinterpret_cast<unsigned char*>(text.data());
}
const unsigned char* raw(std::string_view text) {
    return reinterpret_cast<const unsigned char*>(text.data());
}

// Text without blanks. OpenSSL would take padding anywhere, as zeros, and leaves out hyphens at the end.
std::optional<std::string> decodeWhole(std::string_view text) {
    const std::size_t padding = text.ends_with("==") ? 2 : text.ends_with("=") ? 1 : 0;
    if (text.size() % 4 != 0 || text.find('=') < text.size() - padding) return {};
    std::string bytes(text.size() / 4 * 3, '\0');
    if (EVP_DecodeBlock(raw(bytes), raw(text), int(text.size())) != int(bytes.size())) return {};
    bytes.resize(bytes.size() - padding);
    return bytes;
}

} // namespace

std::string encodeBase64(std::string_view bytes) {
    std::string text((bytes.size() + 2) / 3 * 4, '\0');
    EVP_EncodeBlock(raw(text), raw(bytes), int(bytes.size()));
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
