/*
 * Makes random text, writes bytes as hex digits and turns a password with its salt into a digest.
 * The same password and salt give the same digest, which allows comparison without keeping the
 * password.
 */
#include "Secret.h"
#include <openssl/evp.h>
#include <random>

std::string randomText(std::string_view letters, int count) {
    static std::random_device chance;
    std::string text;
    while (count--) text += letters[chance() % letters.size()];
    return text;
}

std::string upperHex(const unsigned char* bytes, int count) {
    std::string text;
    for (int i = 0; i < count; i++) {
        // The high half comes first: a byte of 175 is 10 * 16 + 15 and becomes "AF".
        text += "0123456789ABCDEF"[bytes[i] / 16];
        text += "0123456789ABCDEF"[bytes[i] % 16];
    }
    return text;
}

std::string secretDigest(const std::string& password, const std::string& salt) {
    // These 32 bytes come back as 64 hex digits.
    unsigned char digest[32];
    PKCS5_PBKDF2_HMAC(password.data(), int(password.size()),
        reinterpret_cast<const unsigned char*>(salt.data()), int(salt.size()), 100000, EVP_sha256(),
        sizeof digest, digest);
    return upperHex(digest, sizeof digest);
}
