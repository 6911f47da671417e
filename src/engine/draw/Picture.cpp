#include "engine/draw/Picture.h"

#include "engine/Log.h"
#include "engine/thread/Background.h"

#include <SDL_image.h>

#include <atomic>
#include <charconv>
#include <stdexcept>

namespace engine {
namespace {

std::atomic<int> decodingNow = 0;

// Counts as decoding for as long as it lives.
class Decoding {
public:
    Decoding() { ++decodingNow; }
    ~Decoding() { --decodingNow; }
    Decoding(const Decoding&) = delete;
    Decoding& operator=(const Decoding&) = delete;

private:
    Background::Busy busy_;
};

std::runtime_error pictureError(const char* what) {
    return std::runtime_error(std::string(what) + ": " + SDL_GetError());
}

} // namespace

Picture::Picture(std::string name, std::optional<std::string> bytes)
    : name(std::move(name)), bytes_(std::move(bytes)) {
    readHead();
    if (width_ <= 0 || height_ <= 0) {
        const Surface surface = decode(1);
        width_ = surface->w;
        height_ = surface->h;
    }
    begin();
}

Picture::Picture(int width, int height, std::vector<Piece> pieces)
    : name("put together"), pieces_(std::move(pieces)), width_(width), height_(height) {
    for (Piece& piece : pieces_)
        if (piece.picture->fineness_ == 1) piece.begun = std::move(piece.picture->decoding_);
    begin();
}

SDL_RWops* Picture::open() const {
    return bytes_ ? SDL_RWFromConstMem(bytes_->data(), int(bytes_->size()))
                  : SDL_RWFromFile(name.c_str(), "rb");
}

// Most pictures say their size here, so that nobody waits for them to be decoded.
void Picture::readHead() {
    char bytes[1024];
    SDL_RWops* file = open();
    if (!file) throw pictureError("cannot be read");
    const std::string_view start(bytes, SDL_RWread(file, bytes, 1, sizeof bytes));
    SDL_RWclose(file);

    if (start.size() >= 24 && start.starts_with("\x89PNG\r\n\x1a\n")) {
        const auto number = [&](size_t at) {
            return int(SDL_SwapBE32(*reinterpret_cast<const Uint32*>(start.data() + at)));
        };
        width_ = number(16);
        height_ = number(20);
    } else if (const size_t tag = start.find("<svg"); tag != start.npos) {
        const auto attribute = [&](std::string_view name) {
            const size_t at = start.find(name, tag);
            int value = 0;
            if (at != start.npos) std::from_chars(start.data() + at + name.size(), start.end(), value);
            return value;
        };
        width_ = attribute(" width=\"");
        height_ = attribute(" height=\"");
        isDrawing_ = width_ > 0 && height_ > 0;
        // Whole backgrounds would take long, and have little to sharpen.
        if (isDrawing_ && width_ * height_ <= 300'000) fineness_ = 2;
    }
}

Surface Picture::make(int times) {
    return pieces_.empty() ? decode(times) : join();
}

Surface Picture::decode(int times) const {
    SDL_RWops* file = open();
    if (!file) throw pictureError("cannot be read");
    Surface surface(
        isDrawing_ ? IMG_LoadSizedSVG_RW(file, width_ * times, height_ * times) : IMG_Load_RW(file, 0));
    SDL_RWclose(file);
    if (surface && surface->format->format != SDL_PIXELFORMAT_RGBA32)
        surface.reset(SDL_ConvertSurfaceFormat(surface.get(), SDL_PIXELFORMAT_RGBA32, 0));
    if (!surface) throw pictureError("no picture");
    return surface;
}

// A broken piece is left out.
Surface Picture::join() {
    Surface whole(SDL_CreateRGBSurfaceWithFormat(0, width_, height_, 32, SDL_PIXELFORMAT_RGBA32));
    if (!whole) throw pictureError("no room");
    for (Piece& piece : pieces_)
        guarded("picture " + piece.picture->name, [&] {
            const Surface pixels = piece.begun.valid() ? piece.begun.get() : piece.picture->make(1);
            SDL_SetSurfaceBlendMode(pixels.get(), SDL_BLENDMODE_NONE);
            SDL_Rect place{piece.x, piece.y, 0, 0};
            SDL_BlitSurface(pixels.get(), &piece.part, whole.get(), &place);
        });
    return whole;
}

void Picture::begin() {
    decoding_ = std::async(std::launch::async, [this, count = std::make_unique<Decoding>()]() mutable {
        const auto untilHere = std::move(count);
        return make(fineness_);
    });
}

Surface Picture::pixels() {
    return fineness_ > 1 ? make(1) : forCard();
}

Surface Picture::forCard() {
    if (!decoding_.valid()) begin();
    return decoding_.get();
}

bool Picture::isDecoding() const {
    return decoding_.valid() && decoding_.wait_for(std::chrono::seconds(0)) != std::future_status::ready;
}

bool Picture::areDecoding() {
    return decodingNow > 0;
}

} // namespace engine
