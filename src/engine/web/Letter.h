// What the game and its browser write to each other: the browser is a program of its own, one for each page.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

namespace engine {

struct Letter {
    enum class About : int32_t {
        // from the game
        Load,   // the address in text
        Resize, // to so many pixels of the picture; one pixel of the page takes `value` of them
        Down,   // a finger, in pixels of the picture from its upper left
        Move,
        Up,
        Wheel, // there, turned by `value` notches; upwards is positive
        // from the browser
        Picture, // so large; its pixels in text, the top row first
        Message, // the page's own text
        Link,    // the player has followed one that leads away from the page's server, to the address in text
        Loaded,  // x is how many addresses it has been told so far
        Failed,  // likewise
        Answered // it shows what the finger has led to; x is how many were lifted so far
    };

    About about;
    int32_t x = 0, y = 0;
    float value = 1;
    std::string text;
};

// Whether somebody still reads.
bool send(int socket, const Letter& letter);
// Waits for the next one; none when nobody writes any more.
std::optional<Letter> receive(int socket);

} // namespace engine
