#include "toolkit/Gzip.h"

#include <algorithm>
#include <memory>

#include <zlib.h>

namespace Vel {

namespace {

constexpr std::size_t MOST_PACKED = 1032; // no stream unpacks to more than so many times its length
constexpr std::size_t MOST = 64 << 20;    // many times the fullest reply; a small stream may hold gigabytes
constexpr std::size_t SPARE = 64; // room behind the content, which a JSON reader wants and need not make anew

// A stream ends with the length of its content. It may lie, so it only sets how much room to begin with.
std::size_t statedLength(std::string_view stream) {
    std::size_t length = 0;
    for (const char byte : stream.substr(stream.size() - 4))
        length = length >> 8 | std::size_t(byte & 0xFF) << 24;
    return std::min(length, stream.size() * MOST_PACKED);
}

} // namespace

std::optional<std::string> gunzip(std::string_view stream) {
    constexpr int GZIP_ONLY = 16;
    if (stream.size() < 18) return {}; // header and trailer alone take as much
    z_stream zip{};
    if (inflateInit2(&zip, GZIP_ONLY + MAX_WBITS) != Z_OK) return {};
    const std::unique_ptr<z_stream, decltype(&inflateEnd)> closing(&zip, inflateEnd);
    zip.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(stream.data()));
    zip.avail_in = static_cast<uInt>(stream.size());

    std::string content(std::min(statedLength(stream), MOST) + SPARE, '\0');
    for (;;) {
        zip.next_out = reinterpret_cast<Bytef*>(content.data() + zip.total_out);
        zip.avail_out = static_cast<uInt>(content.size() - zip.total_out);
        const int state = inflate(&zip, Z_NO_FLUSH);
        if (state == Z_STREAM_END) break;
        if (state != Z_OK || zip.avail_out != 0 || content.size() > MOST) return {};
        content.resize(std::min(content.size() * 2, MOST + SPARE));
    }
    content.resize(zip.total_out);
    return content;
}

} // namespace Vel
