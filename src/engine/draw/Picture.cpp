#include "engine/draw/Picture.h"

#include "engine/Log.h"

#include <SDL_image.h>

#include <algorithm>
#include <charconv>
#include <stdexcept>
#include <utility>

namespace engine {
namespace {

// Two channels at a time, rounded to the nearest.
Pixel multiplied(Pixel p) {
    if (p.a == 255) return p;
    const auto both = [&](uint32_t low, uint32_t high) {
        const uint32_t product = (low | high << 16) * p.a + 0x00800080;
        return (product + (product >> 8 & 0x00ff00ff)) >> 8;
    };
    const uint32_t redBlue = both(p.r, p.b), green = both(p.g, 0);
    return {uint8_t(redBlue), uint8_t(green), uint8_t(redBlue >> 16), p.a};
}

std::runtime_error pictureError(const char* what) {
    return std::runtime_error(std::string(what) + ": " + SDL_GetError());
}

constexpr std::string_view pngMark = "\x89PNG\r\n\x1a\n";

// Where a damaged length leads out of the file, the library would read on for ever.
bool isWholePng(SDL_RWops* file) {
    constexpr Uint32 lastPart = 0x49454e44; // "IEND"
    const Sint64 size = SDL_RWsize(file);
    for (Sint64 at = Sint64(pngMark.size()); at + 12 <= size;) {
        SDL_RWseek(file, at, RW_SEEK_SET);
        const Uint32 length = SDL_ReadBE32(file);
        at += 12 + Sint64(length);
        if (SDL_ReadBE32(file) == lastPart) return at <= size;
    }
    return false;
}

bool isDamaged(SDL_RWops* file) {
    char start[8] = "";
    SDL_RWread(file, start, 1, sizeof start);
    const bool isPng = std::string_view(start, sizeof start) == pngMark;
    const bool isBroken = isPng && !isWholePng(file);
    SDL_RWseek(file, 0, RW_SEEK_SET);
    return isBroken;
}

// What the tag says in pixels; 0 when it says nothing, or in another measure.
int attribute(std::string_view tag, std::string_view name) {
    const size_t at = tag.find(name);
    if (at == tag.npos) return 0;
    const char* const end = tag.data() + tag.size();
    int value = 0;
    const char* const rest = std::from_chars(tag.data() + at + name.size(), end, value).ptr;
    return rest != end && *rest == '"' ? value : 0;
}

// A surface of just that size: the library rounds as it likes.
Surface fitted(Surface surface, int width, int height) {
    if (surface->w == width && surface->h == height) return surface;
    Surface exact(SDL_CreateRGBSurfaceWithFormat(0, width, height, 32, SDL_PIXELFORMAT_RGBA32));
    if (!exact) throw pictureError("no room");
    SDL_SetSurfaceBlendMode(surface.get(), SDL_BLENDMODE_NONE);
    SDL_BlitSurface(surface.get(), nullptr, exact.get(), nullptr);
    return exact;
}

} // namespace

Picture::Picture(std::string name, std::optional<Bytes> bytes)
    : name(std::move(name)), bytes_(std::move(bytes)) {
    readHead();
    if (width_ <= 0 || height_ <= 0) {
        const Surface surface = decode(1);
        width_ = surface->w;
        height_ = surface->h;
    }
    if (std::max(width_, height_) > largest) throw std::runtime_error("it is too large");
    begin();
}

Picture::Picture(int width, int height, std::vector<Piece> pieces)
    : name("put together"), pieces_(std::move(pieces)), width_(width), height_(height) {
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

    if (start.size() >= 24 && start.starts_with(pngMark)) {
        const auto number = [&](size_t at) {
            return int(SDL_SwapBE32(*reinterpret_cast<const Uint32*>(start.data() + at)));
        };
        width_ = number(16);
        height_ = number(20);
    } else if (const size_t tag = start.find("<svg"); tag != start.npos) {
        const std::string_view own = start.substr(tag, start.find('>', tag) - tag);
        width_ = attribute(own, " width=\"");
        height_ = attribute(own, " height=\"");
        isDrawing_ = width_ > 0 && height_ > 0;
        // Whole backgrounds would take long, and have little to sharpen.
        if (isDrawing_ && int64_t(width_) * height_ <= 300'000) fineness_ = 2;
    }
}

Surface Picture::make(int times) const {
    return pieces_ ? join() : decode(times);
}

Surface Picture::decode(int times) const {
    SDL_RWops* file = open();
    if (!file) throw pictureError("cannot be read");
    Surface surface;
    if (isDamaged(file))
        SDL_SetError("its parts lead out of it");
    else if (isDrawing_)
        surface.reset(IMG_LoadSizedSVG_RW(file, width_ * times, height_ * times));
    else
        surface.reset(IMG_Load_RW(file, 0));
    SDL_RWclose(file);
    if (surface && surface->format->format != SDL_PIXELFORMAT_RGBA32)
        surface.reset(SDL_ConvertSurfaceFormat(surface.get(), SDL_PIXELFORMAT_RGBA32, 0));
    if (!surface) throw pictureError("no picture");
    return width_ > 0 ? fitted(std::move(surface), width_ * times, height_ * times) : std::move(surface);
}

// A broken piece is left out.
Surface Picture::join() const {
    Surface whole(SDL_CreateRGBSurfaceWithFormat(0, width_, height_, 32, SDL_PIXELFORMAT_RGBA32));
    if (!whole) throw pictureError("no room");
    for (const Piece& piece : *pieces_)
        guarded("picture " + piece.picture->name, [&] {
            const Surface pixels = piece.picture->pixels();
            SDL_SetSurfaceBlendMode(pixels.get(), SDL_BLENDMODE_NONE);
            SDL_Rect place{piece.x, piece.y, 0, 0};
            SDL_BlitSurface(pixels.get(), &piece.part, whole.get(), &place);
        });
    return whole;
}

void Picture::begin() {
    const size_t bytes = size_t(width_) * size_t(height_) * size_t(fineness_ * fineness_) * 4;
    decoding_ = std::make_unique<Decoding>([this] { return make(fineness_); }, bytes);
}

std::span<Pixel> Picture::pixelsOf(const Surface& surface) {
    return {static_cast<Pixel*>(surface->pixels), size_t(surface->w) * size_t(surface->h)};
}

void Picture::multiply(std::span<Pixel> pixels) {
    std::ranges::transform(pixels, pixels.begin(), multiplied);
}

Surface Picture::decoded() {
    Surface ready = decoding_->take();
    return ready ? std::move(ready) : make(fineness_);
}

Surface Picture::pixels() {
    return fineness_ > 1 ? make(1) : decoded();
}

Surface Picture::multipliedOnes() {
    Surface surface = decoded();
    multiply(pixelsOf(surface));
    return surface;
}

bool Picture::isReadyForCard() {
    if (decoding_->isUnderWay()) return false;
    if (!multiplying_) multiplying_ = std::make_unique<Decoding>([this] { return multipliedOnes(); }, 0);
    return !multiplying_->isUnderWay();
}

Surface Picture::forCard() {
    // It serves once: later the card may need the picture anew.
    const auto multiplying = std::exchange(multiplying_, nullptr);
    return multiplying ? multiplying->take() : multipliedOnes();
}

} // namespace engine
