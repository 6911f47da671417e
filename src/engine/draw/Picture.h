// What a texture is made of: a picture as it came, or several put together. It is decoded beside the main
// thread, and again when somebody needs its pixels later.
#pragma once

#include "engine/draw/Decoding.h"
#include "engine/draw/Texture.h"

#include <optional>
#include <string>
#include <vector>

namespace engine {

class Picture {
public:
    // From memory or, without bytes, from the file of that name. Throws when it cannot be read.
    Picture(std::string name, std::optional<Bytes> bytes);

    // Each piece with its upper left corner at a place, in the order in which they are drawn. A piece
    // replaces what lies below it, also where it is clear; what reaches beyond the picture is cut off.
    struct Piece {
        std::shared_ptr<Picture> picture;
        SDL_Rect part;
        int x, y;
    };
    Picture(int width, int height, std::vector<Piece> pieces);

    static constexpr int largest = 16384; // pixels along a side

    // For pictures from outside, before anything is made of them: whether it is a PNG or JPEG with a sound head and
    // a way through its parts. A drawing (SVG) is never taken: a few words in one can end the program or hang it.
    // Nothing is decoded; what is wrong gives one log line with the name.
    static bool isWhole(std::string_view bytes, std::string_view name);

    const std::string name;
    int width() const { return width_; }
    int height() const { return height_; }

    // In its own size. This and forCard() wait until it is decoded, and throw when it is broken.
    Surface pixels();
    // With colours that are multiplied by their alpha. Small drawings have more pixels here, so that they are
    // sharp on every screen.
    Surface forCard();

    // From the first question on it is made ready beside the main thread, and then forCard() is quick.
    bool isReadyForCard();
    bool isDecoding() const {
        return decoding_->isUnderWay() || (multiplying_ && multiplying_->isUnderWay());
    }

    // A surface of pictures has no room between its rows.
    static std::span<Pixel> pixelsOf(const Surface& surface);
    static void multiply(std::span<Pixel> pixels);

private:
    struct Close {
        void operator()(SDL_RWops* file) const { SDL_RWclose(file); }
    };
    using File = std::unique_ptr<SDL_RWops, Close>;
    File open() const;
    Surface make(int times) const;
    Surface decode(int times) const;
    Surface join() const;
    void begin();
    Surface decoded();
    Surface multipliedOnes();

    const std::optional<Bytes> bytes_;
    const std::optional<std::vector<Piece>> pieces_; // none: it came as one
    int width_ = 0, height_ = 0;
    bool isDrawing_ = false; // lines (SVG), to be had in any size
    int fineness_ = 1;
    std::unique_ptr<Decoding> decoding_, multiplying_; // the second one takes what the first has made
};

} // namespace engine
