#include "engine/draw/Texture.h"

#include "engine/Log.h"
#include "engine/draw/Atlas.h"
#include "engine/draw/Card.h"
#include "engine/draw/Stage.h"
#include "engine/thread/Background.h"

#include <SDL_image.h>

#include <algorithm>
#include <atomic>
#include <charconv>
#include <future>
#include <optional>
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

struct FreeSurface {
    void operator()(SDL_Surface* surface) const { SDL_FreeSurface(surface); }
};
using Surface = std::unique_ptr<SDL_Surface, FreeSurface>;

std::runtime_error sdlError(const char* what) {
    return std::runtime_error(std::string(what) + ": " + SDL_GetError());
}

std::vector<Pixel> pixelsOf(const SDL_Surface& surface) {
    std::vector<Pixel> pixels;
    pixels.reserve(size_t(surface.w) * surface.h);
    for (int row = 0; row < surface.h; ++row) {
        const auto* start =
            reinterpret_cast<const Pixel*>(static_cast<const char*>(surface.pixels) + row * surface.pitch);
        pixels.insert(pixels.end(), start, start + surface.w);
    }
    return pixels;
}

Pixel multiplied(Pixel p) {
    const auto part = [&](int value) { return uint8_t((value * p.a + 127) / 255); };
    return p.a == 255 ? p : Pixel{part(p.r), part(p.g), part(p.b), p.a};
}

Pixel divided(Pixel p) {
    const auto part = [&](int value) { return uint8_t(std::min(255, (value * 255 + p.a / 2) / p.a)); };
    return p.a == 255 || p.a == 0 ? p : Pixel{part(p.r), part(p.g), part(p.b), p.a};
}

} // namespace

struct Texture::Source {
    std::string name;
    std::string bytes; // from memory
    std::string path;  // or where they are

    SDL_RWops* open() const {
        return path.empty() ? SDL_RWFromConstMem(bytes.data(), int(bytes.size()))
                            : SDL_RWFromFile(path.c_str(), "rb");
    }
    Surface decode(int width = 0, int height = 0) const {
        SDL_RWops* file = open();
        if (!file) throw sdlError("cannot be read");
        Surface surface(width ? IMG_LoadSizedSVG_RW(file, width, height) : IMG_Load_RW(file, 0));
        SDL_RWclose(file);
        if (!surface) throw sdlError("no picture");
        if (surface->format->format != SDL_PIXELFORMAT_RGBA32)
            surface.reset(SDL_ConvertSurfaceFormat(surface.get(), SDL_PIXELFORMAT_RGBA32, 0));
        if (!surface) throw sdlError("no picture");
        return surface;
    }

    // --- pictures that say their size, so that nobody waits until they are decoded ---

    struct Head {
        SDL_Point size;
        bool isDrawing; // lines (SVG), to be had in any size
    };
    std::optional<Head> head() const {
        char bytes[1024];
        SDL_RWops* file = open();
        if (!file) return std::nullopt;
        const std::string_view start(bytes, SDL_RWread(file, bytes, 1, sizeof bytes));
        SDL_RWclose(file);
        const bool isPng = start.size() >= 24 && start.starts_with("\x89PNG\r\n\x1a\n");
        const Head head{isPng ? pngSize(start) : drawingSize(start), !isPng};
        return head.size.x > 0 && head.size.y > 0 ? std::optional(head) : std::nullopt;
    }
    static SDL_Point pngSize(std::string_view start) {
        const auto number = [&](size_t at) {
            return int(SDL_SwapBE32(*reinterpret_cast<const Uint32*>(start.data() + at)));
        };
        return {number(16), number(20)};
    }
    static SDL_Point drawingSize(std::string_view start) {
        const size_t tag = start.find("<svg");
        if (tag == start.npos) return {};
        const auto attribute = [&](std::string_view name) {
            const size_t at = start.find(name, tag);
            int value = 0;
            if (at != start.npos) std::from_chars(start.data() + at + name.size(), start.end(), value);
            return value;
        };
        return {attribute(" width=\""), attribute(" height=\"")};
    }

    // Drawings go to the card with more pixels than they count, so that they are sharp on every screen. Whole
    // backgrounds do not: they would take long, and have little to sharpen.
    void beginDecoding(const Head& head) {
        const auto [width, height] = head.size;
        isFiner = head.isDrawing && width * height <= 300'000;
        const int times = !head.isDrawing ? 0 : isFiner ? 2 : 1;
        decoding = std::async(
            std::launch::async, [this, width, height, times, count = std::make_unique<Decoding>()]() mutable {
                const auto untilHere = std::move(count);
                return decode(width * times, height * times);
            });
    }
    // Its own pixels, as many as it counts.
    Surface pixels() { return decoding.valid() && !isFiner ? decoding.get() : decode(); }

    bool isFiner = false;
    // Decoded on a thread of its own, since it takes long; none once the pixels were taken.
    std::future<Surface> decoding;
};

struct Texture::Copy {
    SDL_Texture* own = nullptr;
    Atlas::Place place; // or a part of the atlas
    int width, height;  // its pixels, which may be finer than the texture's
    const uint32_t age = Card::age;

    Copy(int width, int height) : width(width), height(height) {}
    Copy(const Copy&) = delete;
    ~Copy() {
        Atlas::giveBack(place);
        if (own && age == Card::age && Card::renderer) SDL_DestroyTexture(own);
    }
    bool isThere() const { return own ? age == Card::age : Atlas::has(place); }
};

namespace {

// Those that were written to after the card had got them. The dead take themselves out.
std::vector<Texture*> written;

// With a rim that repeats the pixels at the edges, for drawing between pixels.
std::vector<Pixel> withRim(const std::vector<Pixel>& pixels, int width, int height) {
    std::vector<Pixel> rimmed(size_t(width + 2) * (height + 2));
    for (int row = 0; row < height + 2; ++row) {
        const auto from = pixels.begin() + size_t(std::clamp(row - 1, 0, height - 1)) * width;
        const auto to = rimmed.begin() + size_t(row) * (width + 2);
        *to = *from;
        std::copy_n(from, width, to + 1);
        *(to + width + 1) = *(from + width - 1);
    }
    return rimmed;
}

} // namespace

Texture::Texture(int width, int height) : width_(width), height_(height), oldFrom_(0), oldTo_(height) {
    if (width <= 0 || height <= 0 || width > 16384 || height > 16384)
        throw std::invalid_argument(
            "a texture cannot measure " + std::to_string(width) + " x " + std::to_string(height));
}

Texture::~Texture() {
    std::erase(written, this);
}

TexturePtr Texture::create(int width, int height) {
    TexturePtr texture(new Texture(width, height));
    texture->pixels_.resize(size_t(width) * height);
    return texture;
}

TexturePtr Texture::copyOf(Texture& other) {
    TexturePtr texture(new Texture(other.width_, other.height_));
    other.needPixels();
    // Pixels that can be decoded again need not be kept.
    texture->pixels_ = other.source_ || other.target_ ? std::exchange(other.pixels_, {}) : other.pixels_;
    return texture;
}

TexturePtr Texture::createTarget(int width, int height) {
    TexturePtr texture(new Texture(width, height));
    texture->target_ = true;
    return texture;
}

TexturePtr Texture::fromMemory(std::string bytes, std::string_view name) {
    return fromSource(std::make_unique<Source>(std::string(name), std::move(bytes), std::string()));
}

TexturePtr Texture::fromFile(const std::string& path) {
    return fromSource(std::make_unique<Source>(path, std::string(), path));
}

TexturePtr Texture::fromSource(std::unique_ptr<Source> source) {
    TexturePtr texture;
    guarded("picture " + source->name, [&] {
        if (const auto head = source->head()) {
            texture.reset(new Texture(head->size.x, head->size.y));
            source->beginDecoding(*head);
        } else {
            const Surface surface = source->decode();
            texture.reset(new Texture(surface->w, surface->h));
            texture->pixels_ = pixelsOf(*surface);
        }
        texture->source_ = std::move(source);
    });
    return texture;
}

void Texture::needPixels() {
    if (!pixels_.empty()) return;
    if (source_)
        pixels_ = pixelsOf(*source_->pixels());
    else
        pixels_ = readCard();
}

std::vector<Pixel> Texture::readCard() const {
    std::vector<Pixel> pixels(size_t(width_) * height_);
    if (!copy_ || !copy_->isThere()) return pixels;
    SDL_Texture* before = SDL_GetRenderTarget(Card::renderer);
    SDL_SetRenderTarget(Card::renderer, copy_->own);
    SDL_RenderReadPixels(Card::renderer, nullptr, SDL_PIXELFORMAT_RGBA32, pixels.data(), width_ * 4);
    SDL_SetRenderTarget(Card::renderer, before);
    std::ranges::transform(pixels, pixels.begin(), divided);
    return pixels;
}

std::vector<Pixel> Texture::read(int x, int y, int width, int height) {
    needPixels();
    std::vector<Pixel> block(size_t(std::max(width, 0)) * std::max(height, 0));
    const int left = std::max(x, 0), right = std::min(x + width, width_);
    for (int row = std::max(y, 0); row < std::min(y + height, height_) && left < right; ++row)
        std::copy_n(pixels_.begin() + size_t(height_ - 1 - row) * width_ + left, right - left,
            block.begin() + size_t(row - y) * width + (left - x));
    // Pixels that can be decoded again need not be kept.
    if (target_ || (source_ && isUpToDate())) pixels_ = {};
    return block;
}

void Texture::write(int x, int y, int width, int height, std::span<const Pixel> pixels) {
    if (pixels.size() < size_t(std::max(width, 0)) * std::max(height, 0))
        throw std::invalid_argument("fewer pixels than the block has");
    needPixels();
    if (source_) markWritten(0, height_); // a finer drawing on the card makes room for the pixels
    source_ = nullptr;
    const int left = std::max(x, 0), right = std::min(x + width, width_);
    const int low = std::max(y, 0), high = std::min(y + height, height_);
    if (left >= right || low >= high) return;
    for (int row = low; row < high; ++row)
        std::copy_n(pixels.begin() + size_t(row - y) * width + (left - x), right - left,
            pixels_.begin() + size_t(height_ - 1 - row) * width_ + left);
    markWritten(height_ - high, height_ - low);
}

void Texture::write(int x, int y, Texture& other) {
    write(x, y, other.width_, other.height_, other.readAll());
}

void Texture::markWritten(int fromRow, int toRow) {
    if (isUpToDate()) {
        written.push_back(this);
        oldFrom_ = fromRow;
        oldTo_ = toRow;
    } else {
        oldFrom_ = std::min(oldFrom_, fromRow);
        oldTo_ = std::max(oldTo_, toRow);
    }
}

bool Texture::isDecoding() const {
    return source_ && source_->decoding.valid() &&
           source_->decoding.wait_for(std::chrono::seconds(0)) != std::future_status::ready;
}

bool Texture::areDecoding() {
    return decodingNow > 0;
}

void Texture::uploadWritten() {
    for (Texture* texture : std::exchange(written, {})) texture->onCard();
}

void Texture::fill(Pixel pixel) {
    write(0, 0, width_, height_, std::vector<Pixel>(size_t(width_) * height_, pixel));
}

bool Texture::savePng(const std::string& path) {
    needPixels();
    const Surface surface(SDL_CreateRGBSurfaceWithFormatFrom(
        pixels_.data(), width_, height_, 32, width_ * 4, SDL_PIXELFORMAT_RGBA32));
    if (surface && IMG_SavePNG(surface.get(), path.c_str()) == 0) return true;
    logError("picture " + path + ": " + SDL_GetError());
    return false;
}

Texture::OnCard Texture::onCard() {
    if (!Card::renderer || isBroken_) return {};
    const bool isThere = copy_ && copy_->isThere();
    if (!isThere || !isUpToDate()) {
        if (!isThere) oldFrom_ = 0, oldTo_ = height_;
        isBroken_ = !guarded("picture " + (source_ ? source_->name : "made here"), [&] { upload(); });
        oldFrom_ = oldTo_ = 0;
    }
    if (!copy_) return {};
    if (copy_->own) return {copy_->own};
    return Atlas::onCard(copy_->place, 1);
}

void Texture::upload() {
    Surface fine;
    if (source_ && pixels_.empty()) {
        if (const auto head = source_->head(); head && !source_->decoding.valid())
            source_->beginDecoding(*head);
        if (source_->decoding.valid()) fine = source_->decoding.get();
    }
    const int width = fine ? fine->w : width_, height = fine ? fine->h : height_;
    const bool isSmall = !target_ && Atlas::suits(width, height);

    if (!copy_ || !copy_->isThere() || copy_->width != width) {
        if (copy_ && copy_->isThere()) Stage::repaint(); // who painted with the old copy must see the new one
        copy_ = nullptr;
        auto copy = std::make_unique<Copy>(width, height);
        if (isSmall) {
            copy->place = Atlas::take(width + 2, height + 2);
        } else {
            copy->own = SDL_CreateTexture(Card::renderer, SDL_PIXELFORMAT_RGBA32,
                target_ ? SDL_TEXTUREACCESS_TARGET : SDL_TEXTUREACCESS_STATIC, width, height);
            if (!copy->own) throw sdlError("no room on the card");
            SDL_SetTextureBlendMode(copy->own, Card::blending());
            SDL_SetTextureScaleMode(copy->own, SDL_ScaleModeLinear);
        }
        copy_ = std::move(copy);
    }

    std::vector<Pixel> rows;
    if (fine) {
        rows = pixelsOf(*fine);
    } else if (target_ && pixels_.empty()) {
        rows.resize(size_t(width_) * height_);
    } else {
        needPixels();
        if (isSmall) oldFrom_ = 0, oldTo_ = height_;
        rows.assign(pixels_.begin() + size_t(oldFrom_) * width_, pixels_.begin() + size_t(oldTo_) * width_);
    }
    std::ranges::transform(rows, rows.begin(), multiplied);
    if (isSmall) {
        Atlas::fill(copy_->place, withRim(rows, width, height));
    } else {
        const SDL_Rect area{0, fine ? 0 : oldFrom_, width, fine ? height : oldTo_ - oldFrom_};
        SDL_UpdateTexture(copy_->own, &area, rows.data(), width * 4);
    }
    if (source_ || target_) pixels_ = {};
}

} // namespace engine
