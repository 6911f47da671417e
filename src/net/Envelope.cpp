/*
 * Seals requests and opens replies in two layers. The body is ciphered under a key that EK()
 * derives from an identity and a cue, and these two travel in an envelope under a shared key.
 * Opening goes the other way: the envelope yields the ingredients, they yield the key, and the key
 * yields the compressed payload. Failures on the way in all end as undecodable(), while seal()
 * throws when no key can be made.
 */
#include "net/Envelope.h"

#include "engine/JsonWriter.h"
#include "engine/file/Settings.h"
#include "net/NetResult.h"
#include "toolkit/Cipher.h"
#include "toolkit/DataStore.h"
#include "toolkit/Random.h"

#include <exception>

namespace Envelope {
namespace {

Vel::Seal sealUnder(std::string key) {
    return {std::move(key), engine::Settings::text("iv")};
}
Vel::Seal envelopeSeal() {
    return sealUnder(engine::Settings::text("envelopeKey"));
}

// None when any layer is broken.
Vel::DataRef tryOpen(const std::string& text) {
    const Vel::DataRef reply = Vel::DataStore::fromJson(text);
    if (!reply) return nullptr;
    const Vel::DataRef envelope = Vel::DataStore::fromJson(envelopeSeal().open(reply->String("c")));
    if (!envelope) return nullptr;
    const auto key = EK(envelope->String("k"), envelope->String("c"));
    if (!key) return nullptr;
    std::string payload = CMSG::StringGZipDecompress(sealUnder(*key).open(reply->String("g")));
    const Vel::DataRef decoded = Vel::DataStore::fromJson(std::move(payload)); // megabytes
    // A reply without a result is as useless to the callers as a broken one.
    if (!decoded || !decoded->contains("success")) return nullptr;
    decoded->Int("success"); // throws unless it is a number
    return decoded;
}

} // namespace

std::string C_() {
    std::string cue;
    // The factor stays below 32, so a chance value of 1 would still give 31, the character v.
    for (int i = 0; i < 32; ++i) cue += GetNumberFromDigit(int(Vel::C::rand() * 31.9f));
    return cue;
}

char GetNumberFromDigit(int digit) {
    return char(digit < 10 ? '0' + digit : 'a' + digit - 10);
}

int GetDigitFromNumber(char num) {
    // Capital letters count like small ones: V and v are both 31.
    if (num >= '0' && num <= '9') return num - '0';
    if (num >= 'a' && num <= 'z') return num - 'a' + 10;
    if (num >= 'A' && num <= 'Z') return num - 'A' + 10;
    return -1;
}

std::optional<std::string> EK(std::string_view uuid, std::string_view cue) {
    std::string key = engine::Settings::text("keyTemplate");
    // The cue is read in pairs, and an empty identity would mean a division by zero below. An
    // empty cue leaves the template as it is.
    if (cue.size() % 2 != 0 || (uuid.empty() && !cue.empty())) return std::nullopt;
    for (size_t i = 0; i < cue.size(); i += 2) {
        // The pair 0a puts character 10 of the identity at place 0; a shorter identity is counted
        // round again. Cues from C_() name places up to 31, so the template needs at least 32
        // characters.
        const int place = GetDigitFromNumber(cue[i]), source = GetDigitFromNumber(cue[i + 1]);
        if (place < 0 || place >= int(key.size()) || source < 0) return std::nullopt;
        key[place] = uuid[source % uuid.size()];
    }
    return key;
}

Sealed seal(std::string_view body, std::string_view identity, std::string_view cue) {
    const auto key = EK(identity, cue);
    if (!key) throw std::invalid_argument("a request needs an identity and a whole cue");
    engine::JsonWriter k, c;
    k.value(identity);
    c.value(cue);
    // The server knows this text by its one blank.
    const std::string ingredients = "{\"k\":" + k.text() + ", \"c\":" + c.text() + "}";
    return {sealUnder(*key).close(body), envelopeSeal().close(ingredients)};
}

Vel::DataRef open(const std::string& text) {
    try {
        if (Vel::DataRef reply = tryOpen(text)) return reply;
    } catch (const std::exception&) {
        // Whatever a broken reply does to the readers, it is the same failure.
    }
    return undecodable();
}

Vel::DataRef undecodable() {
    return Vel::C::makeDict("success", int(NET_UNDECIPHERABLE));
}

} // namespace Envelope
