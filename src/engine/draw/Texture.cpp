/*
 * Keeps a picture's pixels in a Picture that can decode them again, in pixels_ or on the card
 * alone, and brings them to the card when drawing asks. write() and replace() mark rows as old;
 * uploadWritten() or the next onCard() sends them through upload(), for which needCopy() finds a
 * texture of its own or a place in the atlas. Stored rows count from the top, while read() and
 * write() take y from the bottom and convert. pixels_ holds straight colour, which is multiplied
 * by alpha on its way to the card and divided again in readCard().
 */
#include "engine/draw/Texture.h"

#include "engine/Log.h"
#include "engine/draw/Atlas.h"
#include "engine/draw/Card.h"
#include "engine/draw/CardCopy.h"
#include "engine/draw/CardRoom.h"
#include "engine/draw/Picture.h"
#include "engine/draw/Stage.h"

#include <SDL_image.h>
#include <SDL_opengl.h>

#include <algorithm>
#include <stdexcept>

namespace engine {
namespace {

// Rounds to the nearest: 64 at alpha 128 gives (64 * 255 + 64) / 128 = 128. Alpha 0 returns as it
// is, which avoids dividing by zero.
Pixel divided(Pixel p) {
    const auto part = [&](int value) { return uint8_t(std::min(255, (value * 255 + p.a / 2) / p.a)); };
    return p.a == 255 || p.a == 0 ? p : Pixel{part(p.r), part(p.g), part(p.b), p.a};
}

// Leaves a single pixel of a texture that is about to be destroyed. SDL keeps a framebuffer for each size of targets,
// which would hold the last one's pixels for good.
void giveUpPixels(SDL_Texture* texture) {
    if (SDL_GL_BindTexture(texture, nullptr, nullptr) != 0) return; // the card isn't reached by OpenGL
    const auto setImage = reinterpret_cast<decltype(&glTexImage2D)>(SDL_GL_GetProcAddress("glTexImage2D"));
    if (setImage) setImage(GL_TEXTURE_2D, 0, GL_RGBA, 1, 1, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
    SDL_GL_UnbindTexture(texture);
}

} // namespace

struct Texture::Copy {
    SDL_Texture* own = nullptr;
    Atlas::Place place; // or a part of the atlas
    int width, height;  // its pixels, which may be finer than the texture's
    // When Card::age has moved on, own belongs to a card state that is gone: isThere() denies it
    // and the destructor leaves it alone.
    const uint32_t age = Card::age;
    CardRoom::Guest guest;

    // Four bytes a pixel: 256 x 256 registers 262144. leave is empty for pixels that could not be
    // decoded again.
    Copy(int width, int height, std::function<void()> leave)
        : width(width), height(height), guest(size_t(width) * height * 4, std::move(leave)) {}
    Copy(const Copy&) = delete;
    ~Copy() {
        Atlas::giveBack(place);
        if (!own || age != Card::age || !Card::renderer) return;
        const Card::Work work;
        giveUpPixels(own);
        SDL_DestroyTexture(own);
    }
    bool isThere() const { return own ? age == Card::age : Atlas::has(place); }
};

namespace {

// Those that were written to after the card had got them. The dead take themselves out.
std::vector<Texture*> written;

// Some at a time: to copy all of them would take fresh memory, which costs more than the copying.
void writeRows(SDL_Texture* texture, std::span<const Pixel> pixels, int width, int from, int to) {
    // Rows 0 to 40 go in strips of 16, 16 and 8. Multiplying happens in the strip, so the source
    // keeps its straight colour.
    constexpr int most = 16;
    std::vector<Pixel> some;
    for (; from < to; from += most) {
        const SDL_Rect area{0, from, width, std::min(most, to - from)};
        const auto rows = pixels.subspan(size_t(from) * width, size_t(area.h) * width);
        some.assign(rows.begin(), rows.end());
        Picture::multiply(some);
        const Card::Work work;
        SDL_UpdateTexture(texture, &area, some.data(), width * 4);
    }
}

// The same for a place in the atlas, with a rim that repeats the pixels at the edges, for drawing between
// pixels.
void writeWithRim(const Atlas::Place& place, std::span<const Pixel> pixels, int width, int height) {
    constexpr int most = 64;
    std::vector<Pixel> some(size_t(place.width) * std::min(most, place.height));
    for (int from = 0; from < place.height; from += most) {
        const int rows = std::min(most, place.height - from);
        for (int row = 0; row < rows; ++row) {
            // The clamp makes the rim: 4 rows fill a place of 6 as 0, 0, 1, 2, 3, 3.
            const auto source = pixels.begin() + size_t(std::clamp(from + row - 1, 0, height - 1)) * width;
            const auto to = some.begin() + size_t(row) * place.width;
            *to = *source;
            std::copy_n(source, width, to + 1);
            *(to + width + 1) = *(source + width - 1);
        }
        Atlas::fill({place.page, place.x, place.y + from, place.width, rows, place.age}, some);
    }
}

void clearOnCard(SDL_Texture* target) {
    const Card::Work work;
    const Card::Into drawing(target);
    SDL_SetRenderDrawColor(Card::renderer, 0, 0, 0, 0);
    SDL_RenderClear(Card::renderer);
}

} // namespace

// The rows count as old from the start, so markWritten() merely widens the range and the first
// onCard() uploads the whole.
Texture::Texture(int width, int height) : width_(width), height_(height), oldFrom_(0), oldTo_(height) {
    if (width <= 0 || height <= 0 || width > Picture::largest || height > Picture::largest)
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

TexturePtr Texture::create(int width, int height, std::vector<Pixel> pixels) {
    TexturePtr texture(new Texture(width, height));
    texture->replace(std::move(pixels));
    return texture;
}

TexturePtr Texture::createTarget(int width, int height) {
    TexturePtr texture(new Texture(width, height));
    // pixels_ stays empty, which has upload() clear the card's texture and needPixels() read from
    // it.
    texture->target_ = true;
    return texture;
}

Texture::Texture(std::shared_ptr<Picture> picture) : Texture(picture->width(), picture->height()) {
    picture_ = std::move(picture);
}

TexturePtr Texture::fromMemory(Bytes bytes, std::string_view name) {
    return Picture::isWhole(bytes, name) ? fromFile(std::string(name), std::move(bytes)) : nullptr;
}

TexturePtr Texture::fromFile(const std::string& path, std::optional<Bytes> content) {
    TexturePtr texture;
    guarded("picture " + path,
        [&] { texture.reset(new Texture(std::make_shared<Picture>(path, std::move(content)))); });
    return texture;
}

TexturePtr Texture::composed(int width, int height, const std::vector<Piece>& pieces) {
    std::vector<Picture::Piece> pictures;
    for (const auto& [texture, x, y, part] : pieces) {
        if (!texture) continue;
        if (!texture->picture_) throw std::invalid_argument("a texture that was written to is no picture");
        const Rect area = part.w > 0 ? part : Rect{0, 0, float(texture->width_), float(texture->height_)};
        // Turns lower left into upper left: in a texture 100 high, a part at y 10 with height 30
        // starts at row 60. In a whole 200 high, y 5 then puts it at row 165.
        const SDL_Rect fromTop{
            int(area.x), texture->height_ - int(area.y + area.h), int(area.w), int(area.h)};
        pictures.push_back({texture->picture_, fromTop, x, height - y - fromTop.h});
    }
    return TexturePtr(new Texture(std::make_shared<Picture>(width, height, std::move(pictures))));
}

// Fills pixels_ for read(), write() and savePng(). Empty means that the pixels are in picture_ or,
// without one, on the card.
void Texture::needPixels() {
    if (!pixels_.empty()) return;
    if (picture_) {
        const Surface surface = picture_->pixels();
        pixels_.assign(Picture::pixelsOf(surface).begin(), Picture::pixelsOf(surface).end());
    } else {
        pixels_ = readCard();
    }
}

std::vector<Pixel> Texture::readCard() const {
    std::vector<Pixel> pixels(size_t(width_) * height_);
    // Only targets get here, and upload() keeps them out of the atlas, so own is set. A copy that
    // is missing or lost reads as transparent.
    if (!copy_ || !copy_->isThere()) return pixels;
    {
        const Card::Work work;
        const Card::Into reading(copy_->own);
        SDL_RenderReadPixels(Card::renderer, nullptr, SDL_PIXELFORMAT_RGBA32, pixels.data(), width_ * 4);
    }
    std::ranges::transform(pixels, pixels.begin(), divided);
    return pixels;
}

std::vector<Pixel> Texture::read(int x, int y, int width, int height) {
    needPixels();
    std::vector<Pixel> block(size_t(std::max(width, 0)) * std::max(height, 0));
    // With x -2 and width 5 in a wider texture, columns 0 to 2 are read and land in the block from
    // its column 2 on; the rest stays transparent.
    const int left = std::max(x, 0), right = std::min(x + width, width_);
    for (int row = std::max(y, 0); row < std::min(y + height, height_) && left < right; ++row)
        std::copy_n(pixels_.begin() + size_t(height_ - 1 - row) * width_ + left, right - left,
            block.begin() + size_t(row - y) * width + (left - x));
    // Pixels that can be had again need not be kept.
    if ((target_ && isUpToDate()) || picture_) pixels_ = {};
    return block;
}

void Texture::write(int x, int y, int width, int height, std::span<const Pixel> pixels) {
    if (pixels.size() < size_t(std::max(width, 0)) * std::max(height, 0))
        throw std::invalid_argument("fewer pixels than the block has");
    // Has to come before picture_ is let go: the pixels around the block are decoded from it.
    needPixels();
    isAwaited_ = false;
    if (picture_) markWritten(0, height_); // a finer drawing on the card makes room for the pixels
    picture_ = nullptr;
    const int left = std::max(x, 0), right = std::min(x + width, width_);
    const int low = std::max(y, 0), high = std::min(y + height, height_);
    if (left >= right || low >= high) return;
    for (int row = low; row < high; ++row)
        std::copy_n(pixels.begin() + size_t(row - y) * width + (left - x), right - left,
            pixels_.begin() + size_t(height_ - 1 - row) * width_ + left);
    // Counted from the top, the end exclusive: rows 2 to 5 of a texture 10 high become 5 to 8.
    markWritten(height_ - high, height_ - low);
}

void Texture::replace(std::vector<Pixel> pixels) {
    if (pixels.size() != size_t(width_) * height_) throw std::invalid_argument("not as many pixels");
    pixels_ = std::move(pixels);
    picture_ = nullptr;
    isAwaited_ = false;
    markWritten(0, height_);
}

void Texture::write(int x, int y, Texture& other) {
    if (!target_ || !Card::renderer) return write(x, y, other.width_, other.height_, other.readAll());
    isAwaited_ = false;
    CardCopy::write(other, *this, {x, height_ - y - other.height_, other.width_, other.height_});
}

// A texture enters written when it turns from up to date to old; further writes then widen its one
// range: rows 5 to 8 and 20 to 22 become 5 to 22.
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
    return isAwaited_ || (picture_ && picture_->isDecoding());
}

void Texture::uploadWritten() {
    takenIn_ = 0;
    for (Texture* texture : std::exchange(written, {})) texture->onCard();
}

void Texture::fill(Pixel pixel) {
    replace(std::vector<Pixel>(size_t(width_) * height_, pixel));
}

bool Texture::savePng(const std::string& path) {
    needPixels();
    // The surface borrows pixels_ without copying them, so they must stay as they are until it is
    // gone.
    const Surface surface(SDL_CreateRGBSurfaceWithFormatFrom(
        pixels_.data(), width_, height_, 32, width_ * 4, SDL_PIXELFORMAT_RGBA32));
    if (surface && IMG_SavePNG(surface.get(), path.c_str()) == 0) return true;
    logError("picture " + path + ": " + SDL_GetError());
    return false;
}

bool Texture::comesLater() const {
    constexpr int64_t mostInAFrame = 1 << 20;
    if (completeDrawings_ > 0) return false;
    if (isAwaited_) return true;
    // Pixels in memory need no decoding, and a picture that has a copy_ isn't put off again, which
    // would make it vanish for some frames.
    if (!picture_ || copy_) return false;
    // The sum is tested before a picture is added: with 1000000 pixels taken, one of 512 x 512
    // still comes and makes 1262144; the next waits.
    return !picture_->isReadyForCard() || takenIn_ >= mostInAFrame;
}

Texture::OnCard Texture::onCard() {
    if (!Card::renderer || isBroken_ || comesLater()) return {};
    const bool isThere = copy_ && copy_->isThere();
    if (!isThere || !isUpToDate()) {
        // A lost copy needs every row again, not just those written last.
        if (!isThere) oldFrom_ = 0, oldTo_ = height_;
        isBroken_ = !guarded("picture " + (picture_ ? picture_->name : "made here"), [&] { upload(); });
        oldFrom_ = oldTo_ = 0;
    }
    if (!copy_) return {};
    copy_->guest.show();
    if (copy_->own) return {copy_->own};
    return Atlas::onCard(copy_->place, 1);
}

void Texture::upload() {
    const Surface surface = picture_ ? picture_->forCard() : nullptr;
    const int width = surface ? surface->w : width_, height = surface ? surface->h : height_;
    // Targets stay out of the atlas: the card draws into a texture of their own.
    const bool isSmall = !target_ && Atlas::suits(width, height);
    if (surface) takenIn_ += int64_t(width) * height;
    if (surface || isSmall) oldFrom_ = 0, oldTo_ = height;
    needCopy(width, height, isSmall);

    if (target_ && pixels_.empty()) return clearOnCard(copy_->own);
    if (isSmall) {
        std::vector<Pixel> written;
        // multiply() changes what it is given, so it gets a copy here. This written hides the list
        // of the same name.
        if (!surface) Picture::multiply(written = pixels_);
        writeWithRim(copy_->place, surface ? Picture::pixelsOf(surface) : written, width, height);
    } else if (surface) {
        const Card::Work work;
        SDL_UpdateTexture(copy_->own, nullptr, surface->pixels, width * 4);
    } else {
        writeRows(copy_->own, pixels_, width, oldFrom_, oldTo_);
    }
    // Drawing into the target would leave these behind; from now on the card holds the only pixels
    // and readCard() fetches them.
    if (target_) pixels_ = {};
}

void Texture::needCopy(int width, int height, bool isSmall) {
    if (copy_ && copy_->isThere()) {
        if (copy_->width == width) return;
        Stage::repaint(); // who painted with the old copy must see the new one
    }
    // Lets the old copy go before the new one is made, so its room is free again; if making it
    // throws, copy_ stays empty and onCard() has nothing to draw.
    copy_ = nullptr;
    std::function<void()> leave;
    if (picture_) leave = [this] { copy_ = nullptr; }; // it can be decoded again
    auto copy = std::make_unique<Copy>(width, height, std::move(leave));
    if (isSmall) {
        // Two more each way for the rim of writeWithRim(): 30 x 20 takes 32 x 22.
        copy->place = Atlas::take(width + 2, height + 2);
    } else {
        const Card::Work work;
        copy->own = SDL_CreateTexture(Card::renderer, SDL_PIXELFORMAT_RGBA32,
            target_ ? SDL_TEXTUREACCESS_TARGET : SDL_TEXTUREACCESS_STATIC, width, height);
        if (!copy->own) throw std::runtime_error(std::string("no room on the card: ") + SDL_GetError());
        SDL_SetTextureBlendMode(copy->own, Card::blending());
        SDL_SetTextureScaleMode(copy->own, SDL_ScaleModeLinear);
    }
    copy_ = std::move(copy);
}

} // namespace engine
