// A reply's road from ciphered text to dictionary, against the least that it could take.

#include "Compare.h"
#include "engine/JsonWriter.h"
#include "net/Envelope.h"
#include "toolkit/Base64.h"
#include "toolkit/DataStore.h"
#include "toolkit/Rijndael256.h"

#include <mcrypt.h>
#include <simdjson.h>
#include <zlib.h>

#include <random>

namespace {

using Vel::Rijndael256;

// Both are exactly 32 characters long, which is the key length given to mcrypt and the block size
// of this cipher.
const std::string KEY = "0123456789abcdefghijklmnopqrstuv", IV = "ABCDEFGHIJKLMNOPQRSTUVWXYZ012345";

// Copies the whole text without looking at its length, so a caller may pass no more characters
// than a block has bytes.
Rijndael256::Block block(const std::string& text) {
    Rijndael256::Block bytes;
    std::copy(text.begin(), text.end(), bytes.begin());
    return bytes;
}

// At most 1.
void decipher(benchmark::State& state) {
    // 1 << 20 bytes are 32,768 whole blocks of 32, so that nothing needs padding. Both ciphers
    // work on this one buffer, and what it holds makes no difference to the amount of work.
    std::vector<std::uint8_t> text(1 << 20);
    const Rijndael256 cipher(block(KEY));
    MCRYPT reference =
        mcrypt_module_open(const_cast<char*>("rijndael-256"), nullptr, const_cast<char*>("cbc"), nullptr);
    mcrypt_generic_init(reference, const_cast<char*>(KEY.data()), 32, const_cast<char*>(IV.data()));
    bench::compare(
        state, [&] { cipher.decrypt(block(IV), text); },
        [&] { mdecrypt_generic(reference, text.data(), static_cast<int>(text.size())); });
    mcrypt_generic_end(reference);
}
BENCHMARK(decipher)->UseManualTime()->Unit(benchmark::kMillisecond);

// Like a real one: the master tables and the player's records arrive as texts of JSON inside JSON.
std::string makeReply(std::size_t length) {
    // A fixed seed gives the same reply in each run of the program, so that results can be
    // compared.
    std::mt19937 random(1);
    engine::JsonWriter tables, cards;
    tables.openObject().key("unit").openArray();
    cards.openObject().key("list").openArray();
    // For a length of 5,000,000 the tables grow to about 3,000,000 bytes and the cards to about
    // 1,000,000. Each quote in them gains a backslash once they stand as strings in the reply,
    // which makes it longer than the two together.
    for (int id = 1; tables.text().size() < length * 3 / 5; ++id) {
        tables.openObject().key("id").value(id).key("name").value(
            "ユニット" + std::to_string(random() % 1000));
        for (const char* key : {"hp", "attack", "defence", "magic", "speed"})
            tables.key(key).value(random() % 10000);
        tables.closeObject();
    }
    for (int id = 1; cards.text().size() < length / 5; ++id) {
        cards.openObject().key("id").value(std::to_string(id)).key("tid").value(random() % 500);
        for (const char* key : {"level", "exp", "luck", "skill1", "skill2"})
            cards.key(key).value(random() % 100);
        cards.closeObject();
    }
    tables.closeArray().closeObject();
    cards.closeArray().closeObject();
    engine::JsonWriter reply;
    reply.openObject().key("success").value(1).key("Template").openObject().key("unit").value(tables.text());
    reply.closeObject()
        .key("userData")
        .openObject()
        .key("CardList")
        .value(cards.text())
        .closeObject()
        .closeObject();
    return reply.take();
}

std::string gzip(std::string text) {
    // There is only as much room as the text itself takes, and one call has to finish the stream,
    // so this suits only texts that shrink. Adding 16 to the window bits asks zlib for a gzip
    // header instead of its own.
    std::string stream(text.size(), '\0');
    z_stream zip{};
    deflateInit2(&zip, 6, Z_DEFLATED, 16 + MAX_WBITS, 9, Z_DEFAULT_STRATEGY);
    zip.next_in = reinterpret_cast<Bytef*>(text.data()), zip.avail_in = static_cast<uInt>(text.size());
    zip.next_out = reinterpret_cast<Bytef*>(stream.data()), zip.avail_out = static_cast<uInt>(stream.size());
    deflate(&zip, Z_FINISH);
    stream.resize(zip.total_out);
    deflateEnd(&zip);
    return stream;
}

// At most 1.2.
void reply(benchmark::State& state) {
    const std::string text = makeReply(5'000'000), stream = gzip(text);
    // All input is made here, before anything is measured.
    const auto [payload, ingredients] = Envelope::seal(Vel::encodeBase64(stream), KEY, "0123");
    const std::string sent = R"({"c":")" + ingredients + R"(","g":")" + payload + "\"}";
    // The reference starts from the bytes behind the outer Base64, while ours starts from the sent
    // text.
    const std::string bytes = *Vel::decodeBase64(payload);
    const Rijndael256 cipher(block(KEY));

    const auto ours = [&] {
        if (Envelope::open(sent)->Int("success") != 1) state.SkipWithError("the reply was not read");
    };
    // Each step finds its input ready: the deciphered buffer isn't used any further, and inflating
    // reads `stream`. So neither layer of Base64 counts for the reference.
    const auto steps = [&] {
        std::vector<std::uint8_t> buffer(bytes.begin(), bytes.end());
        cipher.decrypt(block(IV), buffer);
        // simdjson reads a little past the end of a text. The spare bytes allow that, and the
        // `false` below tells the parser that they are there, so that it doesn't copy the text
        // first.
        std::string content(text.size() + simdjson::SIMDJSON_PADDING, '\0');
        uLongf length = content.size();
        z_stream zip{};
        inflateInit2(&zip, 16 + MAX_WBITS);
        zip.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(stream.data()));
        zip.avail_in = static_cast<uInt>(stream.size());
        zip.next_out = reinterpret_cast<Bytef*>(content.data()), zip.avail_out = static_cast<uInt>(length);
        inflate(&zip, Z_FINISH);
        inflateEnd(&zip);
        // Made anew each time, so that the memory it asks for is part of the measurement.
        simdjson::dom::parser parser;
        if (parser.parse(content.data(), text.size(), false).error())
            state.SkipWithError("the text is broken");
    };
    bench::compare(state, ours, steps);
    state.counters["MB"] = static_cast<double>(text.size()) / 1e6;
}
BENCHMARK(reply)->UseManualTime()->Unit(benchmark::kMillisecond);

} // namespace
