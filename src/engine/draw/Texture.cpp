#include "engine/draw/Texture.h"

#include "engine/Log.h"
#include "engine/draw/Card.h"

#include <SDL_image.h>

#include <algorithm>
#include <stdexcept>

namespace engine {
namespace {

struct FreeSurface {
    void operator()(SDL_Surface* surface) const { SDL_FreeSurface(surface); }
};
using Surface = std::unique_ptr<SDL_Surface, FreeSurface>;

std::runtime_error sdlError(const char* what) {
    return std::runtime_error(std::string(what) + ": " + SDL_GetError());
}

std::vector<Pixel> pixelsOf(const SDL_Surface& surface) {
    std::vector<Pixel> pixels(size_t(surface.w) * surface.h);
    for (int row = 0; row < surface.h; ++row)
        std::copy_n(
            reinterpret_cast<const Pixel*>(static_cast<const char*>(surface.pixels) + row * surface.pitch),
            surface.w, pixels.begin() + size_t(row) * surface.w);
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
    std::string bytes; // from memory
    std::string path;  // or where they are
    bool isDrawing = false;

    // Line drawings go to the card with more pixels than they count, so that they are sharp on every screen.
    static constexpr int finer = 2;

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
};

Texture::Texture(int width, int height) : width_(width), height_(height), oldFrom_(0), oldTo_(height) {
    if (width <= 0 || height <= 0 || width > 16384 || height > 16384)
        throw std::invalid_argument("a texture cannot measure " + std::to_string(width) + " x " +
                                    std::to_string(height));
}

Texture::~Texture() {
    if (card_ && cardAge_ == Card::age && Card::renderer) SDL_DestroyTexture(card_);
}

TexturePtr Texture::create(int width, int height) {
    TexturePtr texture(new Texture(width, height));
    texture->pixels_.resize(size_t(width) * height);
    return texture;
}

TexturePtr Texture::createTarget(int width, int height) {
    TexturePtr texture(new Texture(width, height));
    texture->target_ = true;
    return texture;
}

TexturePtr Texture::fromMemory(std::string bytes, std::string_view name) {
    auto source = std::make_unique<Source>();
    source->bytes = std::move(bytes);
    return fromSource(std::move(source), name);
}

TexturePtr Texture::fromFile(const std::string& path) {
    auto source = std::make_unique<Source>();
    source->path = path;
    return fromSource(std::move(source), path);
}

TexturePtr Texture::fromSource(std::unique_ptr<Source> source, std::string_view name) {
    TexturePtr texture;
    guarded("picture " + std::string(name), [&] {
        const Surface surface = source->decode();
        if (SDL_RWops* file = source->open()) {
            source->isDrawing = IMG_isSVG(file);
            SDL_RWclose(file);
        }
        TexturePtr made(new Texture(surface->w, surface->h));
        if (!source->isDrawing) made->pixels_ = pixelsOf(*surface);
        made->source_ = std::move(source);
        texture = std::move(made);
    });
    return texture;
}

void Texture::needPixels() {
    if (!pixels_.empty()) return;
    if (source_)
        pixels_ = pixelsOf(*source_->decode());
    else
        pixels_ = readCard();
}

std::vector<Pixel> Texture::readCard() const {
    std::vector<Pixel> pixels(size_t(width_) * height_);
    if (!card_ || cardAge_ != Card::age) return pixels;
    SDL_Texture* before = SDL_GetRenderTarget(Card::renderer);
    SDL_SetRenderTarget(Card::renderer, card_);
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
    // What can be had again need not stay.
    if (target_ || (source_ && oldTo_ <= oldFrom_)) pixels_ = {};
    return block;
}

void Texture::write(int x, int y, int width, int height, std::span<const Pixel> pixels) {
    if (pixels.size() < size_t(std::max(width, 0)) * std::max(height, 0))
        throw std::invalid_argument("fewer pixels than the block has");
    needPixels();
    if (source_) oldFrom_ = 0, oldTo_ = height_; // a finer drawing on the card makes room for the pixels
    source_ = nullptr;
    const int left = std::max(x, 0), right = std::min(x + width, width_);
    const int low = std::max(y, 0), high = std::min(y + height, height_);
    if (left >= right || low >= high) return;
    for (int row = low; row < high; ++row)
        std::copy_n(pixels.begin() + size_t(row - y) * width + (left - x), right - left,
                    pixels_.begin() + size_t(height_ - 1 - row) * width_ + left);
    const bool upToDate = oldTo_ <= oldFrom_;
    oldFrom_ = upToDate ? height_ - high : std::min(oldFrom_, height_ - high);
    oldTo_ = upToDate ? height_ - low : std::max(oldTo_, height_ - low);
}

void Texture::fill(Pixel pixel) {
    write(0, 0, width_, height_, std::vector<Pixel>(size_t(width_) * height_, pixel));
}

bool Texture::savePng(const std::string& path) {
    needPixels();
    const Surface surface(SDL_CreateRGBSurfaceWithFormatFrom(pixels_.data(), width_, height_, 32, width_ * 4,
                                                             SDL_PIXELFORMAT_RGBA32));
    if (surface && IMG_SavePNG(surface.get(), path.c_str()) == 0) return true;
    logError("picture " + path + ": " + SDL_GetError());
    return false;
}

SDL_Texture* Texture::onCard() {
    if (!Card::renderer) return nullptr;
    const bool lost = cardAge_ != Card::age;
    if (lost) {
        card_ = nullptr;
        cardAge_ = Card::age;
        oldFrom_ = 0;
        oldTo_ = height_;
    }
    if (oldFrom_ < oldTo_) {
        guarded("texture", [&] { upload(); });
        oldFrom_ = oldTo_ = 0;
    }
    return card_;
}

void Texture::upload() {
    Surface fine;
    if (source_ && source_->isDrawing)
        fine = source_->decode(width_ * Source::finer, height_ * Source::finer);
    const int width = fine ? fine->w : width_, height = fine ? fine->h : height_;

    int had = 0;
    if (card_) SDL_QueryTexture(card_, nullptr, nullptr, &had, nullptr);
    if (!card_ || had != width) {
        if (card_) SDL_DestroyTexture(card_);
        card_ =
            SDL_CreateTexture(Card::renderer, SDL_PIXELFORMAT_RGBA32,
                              target_ ? SDL_TEXTUREACCESS_TARGET : SDL_TEXTUREACCESS_STATIC, width, height);
        if (!card_) throw sdlError("no room on the card");
        SDL_SetTextureBlendMode(card_, Card::blending());
        SDL_SetTextureScaleMode(card_, SDL_ScaleModeLinear);
        if (target_ && pixels_.empty()) {
            SDL_Texture* before = SDL_GetRenderTarget(Card::renderer);
            SDL_SetRenderTarget(Card::renderer, card_);
            SDL_SetRenderDrawColor(Card::renderer, 0, 0, 0, 0);
            SDL_RenderClear(Card::renderer);
            SDL_SetRenderTarget(Card::renderer, before);
            return;
        }
    }
    std::vector<Pixel> rows;
    SDL_Rect area{0, 0, width, height};
    if (fine) {
        rows = pixelsOf(*fine);
    } else {
        needPixels();
        area = {0, oldFrom_, width_, oldTo_ - oldFrom_};
        rows.assign(pixels_.begin() + size_t(oldFrom_) * width_, pixels_.begin() + size_t(oldTo_) * width_);
    }
    std::ranges::transform(rows, rows.begin(), multiplied);
    SDL_UpdateTexture(card_, &area, rows.data(), width * 4);
    if (source_ || target_) pixels_ = {};
}

} // namespace engine
