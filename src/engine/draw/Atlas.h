// Large textures on the card, where small pictures and the characters of texts lie side by side: so a whole
// screen of them is drawn in a few calls. When one page is full, another follows.
#pragma once

#include "engine/draw/Texture.h"

namespace engine {

class Atlas {
public:
    // Seen from the upper left of its page, in pixels.
    struct Place {
        int page = 0, x = 0, y = 0, width = 0, height = 0;
        uint32_t age = 0; // of the screen that it belongs to; none: 0
    };

    // Room of a size. It stays until it is given back, or until its screen is closed.
    static Place take(int width, int height);
    static void giveBack(const Place& place);
    static bool has(const Place& place);
    // Whether a picture of this size belongs here.
    static bool suits(int width, int height) { return width <= 512 && height <= 512; }

    // The upper row first, colours multiplied by alpha.
    static void fill(const Place& place, std::span<const Pixel> pixels);

    // To draw from it, without a rim of so many pixels.
    static Texture::OnCard onCard(const Place& place, int rim = 0);
    // A white point, for plain colours.
    static Texture::OnCard white();
};

} // namespace engine
