/*
 * Opens enciphered requests and seals replies. Each message has two parts: a small one under a
 * fixed key, holding an identity and a cue, and the payload under a key that requestKey() derives
 * from those two. open() must therefore decipher the small part first. seal() draws a new cue for
 * each reply and, unlike what open() expects of requests, compresses the payload. Enciphered parts
 * travel as Base64.
 */
#include "Envelope.h"
#include "Secret.h"
#include <mcrypt.h>
#include <openssl/evp.h>
#include <stdexcept>
#include <zlib.h>

static std::string toBase64(const std::string& bytes) {
    // One byte more than the text, for the zero that EVP_EncodeBlock() writes at its end: 32 bytes
    // take 44 letters and 45 bytes of room. The resize drops it again.
    std::string text((bytes.size() + 2) / 3 * 4 + 1, 0);
    text.resize(EVP_EncodeBlock(reinterpret_cast<uint8_t*>(text.data()),
        reinterpret_cast<const uint8_t*>(bytes.data()), int(bytes.size())));
    return text;
}

static std::string fromBase64(const std::string& text) {
    std::string bytes(text.size(), 0);
    int size = EVP_DecodeBlock(reinterpret_cast<uint8_t*>(bytes.data()),
        reinterpret_cast<const uint8_t*>(text.data()), int(text.size()));
    if (size < 0 || text.size() % 4) throw std::runtime_error("not Base64");
    // EVP_DecodeBlock() counts padding as bytes: "QQ==" yields 3, of which only 1 is real.
    if (text.ends_with("=="))
        size -= 2;
    else if (text.ends_with("="))
        size -= 1;
    bytes.resize(size);
    return bytes;
}

static std::string gzip(const std::string& text) {
    z_stream stream{};
    // The added 16 asks for a gzip header instead of zlib's. deflateBound() leaves enough room for
    // a single deflate() call to finish.
    deflateInit2(&stream, Z_BEST_SPEED, Z_DEFLATED, 15 + 16, 8, Z_DEFAULT_STRATEGY);
    std::string packed(deflateBound(&stream, text.size()), 0);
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
static void cipher(const std::string& key, std::string iv, std::string& blocks, bool encipher) {
    if (key.size() != 32 || iv.size() != 32 || blocks.size() % 32) throw std::runtime_error("cipher sizes");
    if (blocks.empty()) return;
    MCRYPT module =
        mcrypt_module_open(const_cast<char*>("rijndael-256"), nullptr, const_cast<char*>("cbc"), nullptr);
    if (module == MCRYPT_FAILED) throw std::runtime_error("no rijndael-256");
    mcrypt_generic_init(module, const_cast<char*>(key.data()), int(key.size()), iv.data());
    (encipher ? mcrypt_generic : mdecrypt_generic)(module, blocks.data(), int(blocks.size()));
    mcrypt_generic_deinit(module);
    mcrypt_module_close(module);
}

std::string Envelope::encipher(const std::string& key, std::string text) const {
    // Fills up with zeros to whole blocks: 33 bytes become 64, while 32 stay 32.
    text.resize((text.size() + 31) / 32 * 32);
    cipher(key, settings_.iv, text, true);
    return toBase64(text);
}

std::string Envelope::decipher(const std::string& key, const std::string& base64) const {
    std::string text = fromBase64(base64);
    cipher(key, settings_.iv, text, false);
    // Takes the filling off again, so a text must not end in zero bytes of its own. If nothing but
    // zeros is left, npos + 1 is 0 and the text becomes empty.
    text.resize(text.find_last_not_of('\0') + 1);
    return text;
}

static size_t digit(char c) {
    if (c >= '0' && c <= '9') return c - '0';
    if (c >= 'a' && c <= 'v') return c - 'a' + 10;
    throw std::runtime_error("cue");
}

std::string Envelope::requestKey(const std::string& identity, const std::string& cue) const {
    if (identity.empty()) throw std::runtime_error("no identity");
    std::string key = settings_.keyTemplate;
    // Each pair of cue letters names a place in the key and a letter of the identity, wrapped to
    // its length. With "a3" and an identity of two letters, key[10] becomes identity[3 % 2], the
    // second letter. Digits reach 31, so the template must have 32 bytes; a later pair overwrites
    // an earlier one at the same place.
    for (size_t i = 0; i + 1 < cue.size(); i += 2)
        key[digit(cue[i])] = identity[digit(cue[i + 1]) % identity.size()];
    return key;
}

Envelope::Request Envelope::open(const std::string& body, const std::string& key) const {
    Json ingredients = Json::parse(decipher(settings_.envelopeKey, key));
    std::string identity = ingredients["k"].text();
    return {identity, Json::parse(decipher(requestKey(identity, ingredients["c"].text()), body))};
}

std::string Envelope::seal(const std::string& identity, const std::string& payload) const {
    const std::string cue = randomText("0123456789abcdefghijklmnopqrstuv", 32);
    Json ingredients, reply;
    ingredients["k"] = identity;
    ingredients["c"] = cue;
    reply["c"] = encipher(settings_.envelopeKey, ingredients.write());
    // Gzip data can end in zero bytes, which would be lost with the filling; Base64 around it
    // preserves them.
    reply["g"] = encipher(requestKey(identity, cue), toBase64(gzip(payload)));
    return reply.write();
}
