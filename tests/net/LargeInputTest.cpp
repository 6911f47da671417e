// Small inputs that would take gigabytes.
#include "engine/Log.h"
#include "engine/draw/Texture.h"
#include "engine/net/Http.h"
#include "engine/thread/Background.h"
#include "support/Host.h"
#include "toolkit/Gzip.h"

#include <gtest/gtest.h>
#include <zlib.h>

using namespace engine;

namespace {

std::string zip(const std::string& content) {
    // Long runs of one byte shrink by about a thousand to one, so a hundredth of the size is ample
    // for 80 MB of spaces. Varied content would not fit: deflate would stop short of Z_STREAM_END
    // and the expectation below would fail.
    std::string packed(content.size() / 100, '\0');
    z_stream stream{};
    // Adding 16 to MAX_WBITS makes zlib write a gzip header and trailer instead of its own.
    deflateInit2(&stream, 1, Z_DEFLATED, 16 + MAX_WBITS, 9, Z_DEFAULT_STRATEGY);
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(content.data()));
    stream.avail_in = uInt(content.size());
    stream.next_out = reinterpret_cast<Bytef*>(packed.data());
    stream.avail_out = uInt(packed.size());
    EXPECT_EQ(deflate(&stream, Z_FINISH), Z_STREAM_END);
    packed.resize(stream.total_out);
    deflateEnd(&stream);
    return packed;
}

// The reply that comes when a server never ends its own.
HttpReply endless() {
    Host server;
    server.set_write_timeout(60); // a busy machine may not read for a while
    server.Get("/", [](const auto&, auto& reply) {
        reply.set_chunked_content_provider("text/plain", [](size_t, httplib::DataSink& sink) {
            // The sink's done() is never called, so chunks keep coming until the client hangs up.
            return sink.write(std::string(1 << 20, ' ').data(), 1 << 20);
        });
    });
    std::optional<HttpReply> answer;
    Http::send({.url = server.open()}, {nobody, [&](const HttpReply& reply) { answer = reply; }});
    while (!answer) Background::deliver();
    return *answer;
}

} // namespace

TEST(LargeInputTest, IsRefused) {
    const LogSink before = setLogSink([](LogLevel, std::string_view) {});
    // The length is given because the header holds zero bytes: 8 of signature, 4 of length, 4 of
    // type, then width and height, each 0x4000 = 16384.
    const std::string wide("\x89PNG\r\n\x1a\n\0\0\0\x0dIHDR\0\0\x40\0\0\0\x40\0", 24);
    const struct {
        const char* name;
        bool isTaken;
    } inputs[] = {{"a picture of 16384 x 16384 pixels", bool(Texture::fromMemory(wide, "wide"))},
        {"a reply of 80 MB, zipped", bool(Vel::gunzip(zip(std::string(80 << 20, ' '))))},
        {"a reply without an end", endless().error != "it is too large"}};
    for (const auto& [name, isTaken] : inputs) EXPECT_FALSE(isTaken) << name;
    setLogSink(before);
}
