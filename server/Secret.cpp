#include "Secret.h"
#include <openssl/evp.h>
#include <random>

using namespace std;

string randomText(string_view letters, int count) {
    static random_device chance;
    string text;
    while (count--) text += letters[chance() % letters.size()];
    return text;
}

string upperHex(const unsigned char* bytes, int count) {
    string text;
    for (int i = 0; i < count; i++) {
        text += "0123456789ABCDEF"[bytes[i] / 16];
        text += "0123456789ABCDEF"[bytes[i] % 16];
    }
    return text;
}

string secretDigest(const string& password, const string& salt) {
    unsigned char digest[32];
    PKCS5_PBKDF2_HMAC(password.data(), int(password.size()),
        reinterpret_cast<const unsigned char*>(salt.data()), int(salt.size()), 100000, EVP_sha256(),
        sizeof digest, digest);
    return upperHex(digest, sizeof digest);
}
