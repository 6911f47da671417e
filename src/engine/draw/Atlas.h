// One large texture on the card, where small pictures and the characters of texts lie side by side: so a
// whole screen of them is drawn in one call.
#pragma once

#include "engine/draw/Texture.h"

namespace engine {

class Atlas {
public:
    // Seen from the upper left, in pixels.
    struct Place {
        int x = 0, y = 0, width = 0, height = 0;
        uint32_t edition = 0; // none: 0
    };

    // Room of a size. When there is none left, the atlas begins a new edition without all it had, and has the
    // stage painted anew.
    static Place take(int width, int height);
    // Whether a picture of this size belongs here. Each time the room ends, the limit sinks, so that many
    // middling pictures cannot crowd it for long.
    static bool suits(int width, int height);
    // For the next one of the same size.
    static void giveBack(const Place& place);
    static bool has(const Place& place) { return place.edition == edition() && place.edition != 0; }

    // The upper row first, colours multiplied by alpha.
    static void fill(const Place& place, std::span<const Pixel> pixels);

    // None while no screen is open.
    static SDL_Texture* texture();
    static int side();

    // Grows with each new edition.
    static uint32_t edition();

    // A point of it that is white.
    static Vec2 white() { return {1.5f / float(side()), 1.5f / float(side())}; }
};

} // namespace engine
