#include "engine/draw/Picture.h"

#include "engine/Log.h"
#include "engine/Numbers.h"

#include <SDL_image.h>
#include <zlib.h>

#include <algorithm>
#include <cmath>
#include <sstream>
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

// The first part names the size, and ends with a sum of itself. Where a damaged length leads out of the file, the
// library would read on for ever.
bool isWholePng(SDL_RWops* file) {
    Bytef head[17] = "";
    SDL_RWseek(file, Sint64(pngMark.size()) + 4, RW_SEEK_SET);
    SDL_RWread(file, head, 1, sizeof head);
    if (SDL_ReadBE32(file) != crc32(0, head, sizeof head)) return false;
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

struct Head {
    int64_t width = 0, height = 0;
    bool isDrawing = false;
};

// The attribute's text, between quotes of either kind; empty when the tag has none.
std::string_view attribute(std::string_view tag, std::string_view name) {
    const size_t at = tag.find(name);
    if (at == tag.npos || at + name.size() >= tag.size()) return {};
    const char quote = tag[at + name.size()];
    tag.remove_prefix(at + name.size() + 1);
    return quote == '"' || quote == '\'' ? tag.substr(0, tag.find(quote)) : "";
}

// 0 when it is given in another measure.
int pixels(std::string_view text) {
    return parseNumber<int>(text).value_or(0);
}

// A drawing that says no size is as large as what it shows: viewBox="left top width height".
Head drawingHead(std::string_view tag) {
    Head head{pixels(attribute(tag, " width=")), pixels(attribute(tag, " height=")), true};
    const std::string_view box = attribute(tag, " viewBox=");
    if ((head.width > 0 && head.height > 0) || box.empty()) return head;
    std::istringstream numbers{std::string(box)};
    double left = 0, top = 0, width = 0, height = 0;
    numbers >> left >> top >> width >> height;
    if (width <= Picture::largest && height <= Picture::largest)
        head = {int64_t(std::ceil(width)), int64_t(std::ceil(height)), true};
    return head;
}

// The parts of a JPEG before its picture each say how long they are; one of them tells the size.
Head jpegHead(SDL_RWops* file) {
    for (Sint64 at = 2; SDL_RWseek(file, at, RW_SEEK_SET) == at;) {
        const Uint16 mark = SDL_ReadBE16(file), length = SDL_ReadBE16(file);
        if (mark < 0xff01 || length < 2) break;
        const bool isSize =
            mark >= 0xffc0 && mark <= 0xffcf && mark != 0xffc4 && mark != 0xffc8 && mark != 0xffcc;
        if (isSize) {
            SDL_ReadU8(file); // bits of a colour
            const Uint16 height = SDL_ReadBE16(file);
            return {SDL_ReadBE16(file), height};
        }
        at += 2 + length;
    }
    return {};
}

// Pictures say their size here, so that nobody waits for them to be decoded, and that none is begun that would
// fill the memory. Throws when it isn't one that can be had.
Head readHead(SDL_RWops* file) {
    char bytes[1024];
    const std::string_view start(bytes, SDL_RWread(file, bytes, 1, sizeof bytes));
    Head head;
    if (start.size() >= 24 && start.starts_with(pngMark)) {
        SDL_RWseek(file, 16, RW_SEEK_SET);
        head.width = SDL_ReadBE32(file);
        head.height = SDL_ReadBE32(file);
    } else if (start.starts_with("\xff\xd8")) {
        head = jpegHead(file);
    } else if (const size_t tag = start.find("<svg"); tag != start.npos) {
        head = drawingHead(start.substr(tag, start.find('>', tag) - tag));
    }
    SDL_RWseek(file, 0, RW_SEEK_SET);
    constexpr int64_t mostPixels = 4096 * 4096;
    if (head.width <= 0 || head.height <= 0) throw std::runtime_error("it is no picture, or says no size");
    if (std::max(head.width, head.height) > Picture::largest || head.width * head.height > mostPixels)
        throw std::runtime_error("it is too large");
    return head;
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
    const File file = open();
    const Head head = readHead(file.get());
    width_ = int(head.width);
    height_ = int(head.height);
    isDrawing_ = head.isDrawing;
    // Whole backgrounds would take long, and have little to sharpen.
    if (isDrawing_ && width_ * height_ <= 300'000) fineness_ = 2;
    begin();
}

Picture::Picture(int width, int height, std::vector<Piece> pieces)
    : name("put together"), pieces_(std::move(pieces)), width_(width), height_(height) {
    begin();
}

bool Picture::isWhole(std::string_view bytes, std::string_view name) {
    return guarded("picture " + std::string(name), [&] {
        const File file(SDL_RWFromConstMem(bytes.data(), int(bytes.size())));
        if (!file) throw pictureError("cannot be read");
        if (readHead(file.get()).isDrawing) throw std::runtime_error("it is a drawing");
        // The library goes by more than the first bytes, and could still find a drawing behind those of a JPEG.
        if (IMG_isPNG(file.get()) ? !isWholePng(file.get()) : !IMG_isJPG(file.get()))
            throw std::runtime_error("it is damaged");
    });
}

Picture::File Picture::open() const {
    File file(bytes_ ? SDL_RWFromConstMem(bytes_->data(), int(bytes_->size()))
                     : SDL_RWFromFile(name.c_str(), "rb"));
    if (!file) throw pictureError("cannot be read");
    return file;
}

Surface Picture::make(int times) const {
    return pieces_ ? join() : decode(times);
}

Surface Picture::decode(int times) const {
    const File file = open();
    Surface surface;
    if (isDrawing_)
        surface.reset(IMG_LoadSizedSVG_RW(file.get(), width_ * times, height_ * times));
    else
        surface.reset(IMG_Load_RW(file.get(), 0));
    if (surface && surface->format->format != SDL_PIXELFORMAT_RGBA32)
        surface.reset(SDL_ConvertSurfaceFormat(surface.get(), SDL_PIXELFORMAT_RGBA32, 0));
    if (!surface) throw pictureError("no picture");
    return fitted(std::move(surface), width_ * times, height_ * times);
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
