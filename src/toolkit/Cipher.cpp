/*
 * Encrypts and decrypts text with 32-byte blocks, carries the result as Base64, and unpacks gzip
 * text. EncryptAES256 and DecryptAES256 build a new cipher at each call, so no state is kept
 * between calls. Seal::open goes through DecryptAES256 and then drops the filling.
 */
#include "toolkit/Cipher.h"

#include "toolkit/Base64.h"
#include "toolkit/Gzip.h"
#include "toolkit/Rijndael256.h"

#include <algorithm>
#include <stdexcept>

namespace {

using Vel::Rijndael256;

Rijndael256::Block block(std::string_view text) {
    Rijndael256::Block bytes;
    if (text.size() != bytes.size())
        throw std::invalid_argument("a cipher key or vector is not 32 characters long");
    std::copy(text.begin(), text.end(), bytes.begin());
    return bytes;
}

std::span<std::uint8_t> bytes(std::string& text) {
    return {reinterpret_cast<std::uint8_t*>(text.data()), text.size()};
}

bool isBase64(char letter) {
    return (letter >= '0' && letter <= '9') || (letter >= 'A' && letter <= 'Z') ||
           (letter >= 'a' && letter <= 'z') || letter == '+' || letter == '/' || letter == '=';
}

} // namespace

std::string CMSG::EncryptAES256(std::string_view key, std::string_view iv, std::string_view text) {
    std::string filled(text);
    // Rounds up to whole blocks: 33 bytes become 64, 32 stay 32, and an empty text stays empty.
    filled.resize((text.size() + 31) / 32 * 32);
    Rijndael256(block(key)).encrypt(block(iv), bytes(filled));
    return Vel::encodeBase64(filled);
}

std::string CMSG::DecryptAES256(std::string_view key, std::string_view iv, std::string_view text) {
    const Rijndael256 cipher(block(key));
    // Key and vector are checked before the text, so a wrong length throws even when the text
    // could not be read anyway.
    const Rijndael256::Block start = block(iv);
    std::optional<std::string> plain = Vel::decodeBase64(text);
    if (!plain || plain->size() % 32 != 0) return "{\"success\":-989 }";
    cipher.decrypt(start, bytes(*plain));
    return *std::move(plain);
}

std::string CMSG::StringGZipDecompress(std::string_view text) {
    std::optional<std::string> stream = Vel::decodeBase64(text);
    if (!stream) {
        std::string packed(text);
        // The second try drops every character outside the Base64 alphabet, not just blanks.
        std::erase_if(packed, [](char letter) { return !isBase64(letter); });
        stream = Vel::decodeBase64(packed);
    }
    std::optional<std::string> content = stream ? Vel::gunzip(*stream) : std::nullopt;
    if (!content) return std::string(text);
    // A UTF-8 byte order mark is not part of the content.
    if (content->starts_with("\xEF\xBB\xBF")) content->erase(0, 3);
    return *std::move(content);
}

std::string Vel::Seal::open(std::string_view sealed) const {
    std::string text = CMSG::DecryptAES256(key, iv, sealed);
    // For text of NUL characters alone the search gives npos, and npos + 1 is 0, so everything
    // goes.
    text.erase(text.find_last_not_of('\0') + 1);
    return text;
}
