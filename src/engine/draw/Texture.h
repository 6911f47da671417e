// A picture that can be drawn. Its pixels count from the lower left.
//
// The pixels live on the graphics card. A texture from a file or from memory decodes them again when somebody
// asks for them; one that was written to keeps them.
#pragma once

#include "engine/Math.h"
#include "engine/file/Bytes.h"

#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

struct SDL_Texture;

namespace engine {

class Picture;
class Texture;
using TexturePtr = std::shared_ptr<Texture>;

// Straight (not premultiplied) colour.
struct Pixel {
    uint8_t r = 0, g = 0, b = 0, a = 0;
    bool operator==(const Pixel&) const = default;
};

class Texture {
public:
    // All transparent, to be written.
    static TexturePtr create(int width, int height);
    // Of these pixels, the top row first. They aren't copied, here and in replace.
    static TexturePtr create(int width, int height, std::vector<Pixel> pixels);
    // For cameras to draw into.
    static TexturePtr createTarget(int width, int height);
    // PNG or JPEG, as pictures come from outside. What cannot be read gives one log line with the name, and no
    // texture.
    static TexturePtr fromMemory(Bytes bytes, std::string_view name);
    // One of the game's own, SVG too, with its content where that was read already. Never for bytes from outside:
    // nothing checks them here.
    static TexturePtr fromFile(const std::string& path, std::optional<Bytes> content = std::nullopt);

    // Several pictures in one, from the lowest on. Each replaces the pixels below it, also where it is clear;
    // what reaches beyond the whole is cut off. They are put together beside the main thread. Only pictures
    // from files and from memory can be used, or what was composed of them.
    struct Piece {
        TexturePtr picture; // a missing one is left out
        int x = 0, y = 0;   // where its lower left corner comes to lie
        Rect part = {};     // none: the whole picture
    };
    static TexturePtr composed(int width, int height, const std::vector<Piece>& pieces);

    ~Texture();
    Texture(const Texture&) = delete;
    Texture& operator=(const Texture&) = delete;

    int width() const { return width_; }
    int height() const { return height_; }
    Vec2 size() const { return {float(width_), float(height_)}; }

    // A block of pixels, the lower row first. Parts outside of the texture read as transparent.
    std::vector<Pixel> read(int x, int y, int width, int height);
    std::vector<Pixel> readAll() { return read(0, 0, width_, height_); }
    // Parts outside are left out. It shows from the next drawing on.
    void write(int x, int y, int width, int height, std::span<const Pixel> pixels);
    // All of another one, its lower left corner there.
    void write(int x, int y, Texture& other);
    // All of them at once, the top row first.
    void replace(std::vector<Pixel> pixels);
    void fill(Pixel pixel);

    bool savePng(const std::string& path);

    // For the renderer: the card's copy, made or brought up to date now. Small pictures are parts of a larger
    // one.
    //
    // A picture that is still being decoded has none yet, nor has one that comes to the card in a frame with
    // many others: it is drawn some frames later, and nothing that moves has to wait for it.
    struct OnCard {
        SDL_Texture* texture = nullptr; // none: not yet, or there is no screen, or no room
        Vec2 corner, size{1, 1};        // its upper left and its extent there, in shares
    };
    OnCard onCard();
    // Whether onCard() has found that it cannot be drawn.
    bool isBroken() const { return isBroken_; }

    // Brings to the card what was written since the last frame.
    static void uploadWritten();

    // While one of these lives, drawing waits until all pictures are there: for screenshots and copies, which
    // have no next frame.
    class Complete {
    public:
        Complete() { ++completeDrawings_; }
        ~Complete() { --completeDrawings_; }
        Complete(const Complete&) = delete;
        static bool isAsked() { return completeDrawings_ > 0; }
    };

    // Whether it is still being decoded beside the main thread.
    bool isDecoding() const;
    // For one whose pixels are written some frames later: until then it counts as being decoded.
    void awaitWriting() { isAwaited_ = true; }

private:
    struct Copy; // the card's copy

    Texture(int width, int height);
    explicit Texture(std::shared_ptr<Picture> picture);
    void needPixels();
    void markWritten(int fromRow, int toRow);
    bool isUpToDate() const { return oldTo_ <= oldFrom_; }
    void upload();
    void needCopy(int width, int height, bool isSmall);
    std::vector<Pixel> readCard() const;
    bool comesLater() const;

    static inline int completeDrawings_ = 0;
    static inline int64_t takenIn_ = 0; // pixels of pictures that came to the card in this frame

    int width_, height_;
    bool target_ = false;
    bool isBroken_ = false;            // logged once; it draws nothing
    bool isAwaited_ = false;           // its pixels come later
    std::shared_ptr<Picture> picture_; // none once it was written to
    std::vector<Pixel> pixels_;        // the top row first; empty while they can be decoded again
    std::unique_ptr<Copy> copy_;
    int oldFrom_, oldTo_; // the rows that the card has not got yet, from the top
};

} // namespace engine
