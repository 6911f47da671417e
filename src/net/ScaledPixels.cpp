#include "net/ScaledPixels.h"

#include <algorithm>

using engine::Pixel;

namespace {

struct Block {
    int width, height;
    std::vector<Pixel> pixels;
};

// What lies so far on the way from one pixel to the other. Each colour counts as much as it is seen.
Pixel between(Pixel a, Pixel b, float way) {
    const float ofA = float(a.a) * (1 - way), ofB = float(b.a) * way, alpha = ofA + ofB;
    if (alpha <= 0) return {};
    const auto mix = [&](int x, int y) { return uint8_t((float(x) * ofA + float(y) * ofB) / alpha + 0.5f); };
    return {mix(a.r, b.r), mix(a.g, b.g), mix(a.b, b.b), uint8_t(alpha + 0.5f)};
}

// The two pixels that a place lies between, in a row of so many.
struct Neighbours {
    int first, second;
    float way; // from the first to the second
    Neighbours(int place, int places, int pixels) {
        const float at = std::max((float(place) + 0.5f) * float(pixels) / float(places) - 0.5f, 0.f);
        first = std::min(int(at), pixels - 1);
        second = std::min(first + 1, pixels - 1);
        way = at - float(first);
    }
};

Block scaled(const Block& from, int width, int height) {
    Block to{width, height, {}};
    to.pixels.reserve(size_t(width) * size_t(height));
    for (int y = 0; y < height; ++y) {
        const Neighbours rows(y, height, from.height);
        const Pixel* const low = &from.pixels[size_t(rows.first) * size_t(from.width)];
        const Pixel* const high = &from.pixels[size_t(rows.second) * size_t(from.width)];
        for (int x = 0; x < width; ++x) {
            const auto [left, right, way] = Neighbours(x, width, from.width);
            to.pixels.push_back(between(
                between(low[left], low[right], way), between(high[left], high[right], way), rows.way));
        }
    }
    return to;
}

std::vector<Pixel> fitted(Block block, int width, int height) {
    // Each step asks for the four nearest pixels, so it may not go further than to the half.
    while (block.width > 2 * width && block.height > 2 * height)
        block = scaled(block, block.width / 2, block.height / 2);
    if (block.width != width || block.height != height) block = scaled(block, width, height);
    return std::move(block.pixels);
}

Block blockOf(engine::Texture& texture) {
    return {texture.width(), texture.height(), texture.readAll()};
}

} // namespace

std::vector<Pixel> scaledPixels(engine::Texture& texture, int width, int height) {
    return fitted(blockOf(texture), width, height);
}
