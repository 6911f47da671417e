#include "Envelope.h"
#include <mcrypt.h>
#include <openssl/evp.h>
#include <random>
#include <stdexcept>
#include <zlib.h>

using namespace std;

static string toBase64(const string& bytes) {
    string text((bytes.size() + 2) / 3 * 4 + 1, 0);
    text.resize(EVP_EncodeBlock(reinterpret_cast<uint8_t*>(text.data()),
        reinterpret_cast<const uint8_t*>(bytes.data()), int(bytes.size())));
    return text;
}

static string fromBase64(const string& text) {
    string bytes(text.size(), 0);
    int size = EVP_DecodeBlock(reinterpret_cast<uint8_t*>(bytes.data()),
        reinterpret_cast<const uint8_t*>(text.data()), int(text.size()));
    if (size < 0 || text.size() % 4) throw runtime_error("not Base64");
    if (text.ends_with("=="))
        size -= 2;
    else if (text.ends_with("="))
        size -= 1;
    bytes.resize(size);
    return bytes;
}

static string gzip(const string& text) {
    z_stream stream{};
    deflateInit2(&stream, Z_BEST_SPEED, Z_DEFLATED, 15 + 16, 8, Z_DEFAULT_STRATEGY);
    string packed(deflateBound(&stream, text.size()), 0);
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(text.data()));
    stream.avail_in = uInt(text.size());
    stream.next_out = reinterpret_cast<Bytef*>(packed.data());
    stream.avail_out = uInt(packed.size());
    deflate(&stream, Z_FINISH);
    packed.resize(stream.total_out);
    deflateEnd(&stream);
    return packed;
}

// Rijndael with blocks and keys of 256 bits, in CBC mode.
static void cipher(const string& key, string iv, string& blocks, bool encipher) {
    if (key.size() != 32 || iv.size() != 32 || blocks.size() % 32) throw runtime_error("cipher sizes");
    if (blocks.empty()) return;
    MCRYPT module =
        mcrypt_module_open(const_cast<char*>("rijndael-256"), nullptr, const_cast<char*>("cbc"), nullptr);
    if (module == MCRYPT_FAILED) throw runtime_error("no rijndael-256");
    mcrypt_generic_init(module, const_cast<char*>(key.data()), int(key.size()), iv.data());
    (encipher ? mcrypt_generic : mdecrypt_generic)(module, blocks.data(), int(blocks.size()));
    mcrypt_generic_deinit(module);
    mcrypt_module_close(module);
}

string Envelope::encipher(const string& key, string text) const {
    text.resize((text.size() + 31) / 32 * 32);
    cipher(key, settings_.iv, text, true);
    return toBase64(text);
}

string Envelope::decipher(const string& key, const string& base64) const {
    string text = fromBase64(base64);
    cipher(key, settings_.iv, text, false);
    text.resize(text.find_last_not_of('\0') + 1);
    return text;
}

static size_t digit(char c) {
    if (c >= '0' && c <= '9') return c - '0';
    if (c >= 'a' && c <= 'v') return c - 'a' + 10;
    throw runtime_error("cue");
}

string Envelope::requestKey(const string& identity, const string& cue) const {
    if (identity.empty()) throw runtime_error("no identity");
    string key = settings_.keyTemplate;
    for (size_t i = 0; i + 1 < cue.size(); i += 2)
        key[digit(cue[i])] = identity[digit(cue[i + 1]) % identity.size()];
    return key;
}

Envelope::Request Envelope::open(const string& body, const string& key) const {
    Json ingredients = Json::parse(decipher(settings_.envelopeKey, key));
    string identity = ingredients["k"].text();
    return {identity, Json::parse(decipher(requestKey(identity, ingredients["c"].text()), body))};
}

string Envelope::seal(const string& identity, const string& payload) const {
    static random_device chance;
    string cue(32, 0);
    for (char& c : cue) c = "0123456789abcdefghijklmnopqrstuv"[chance() % 32];
    Json ingredients, reply;
    ingredients["k"] = identity;
    ingredients["c"] = cue;
    reply["c"] = encipher(settings_.envelopeKey, ingredients.write());
    reply["g"] = encipher(requestKey(identity, cue), toBase64(gzip(payload)));
    return reply.write();
}
