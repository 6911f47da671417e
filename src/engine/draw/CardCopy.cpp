/*
 * Copies pictures into other textures by letting the card draw them. untilReady() waits frame by
 * frame until decoding has ended, write() makes one copy, and shrunk() chains such copies to reach
 * a size.
 */
#include "engine/draw/CardCopy.h"

#include "engine/draw/Card.h"

#include <algorithm>
#include <cmath>

namespace engine {

Routine CardCopy::untilReady(TexturePtr picture) {
    const auto isComing = [&] {
        picture->onCard(); // to ask for it makes it ready, beside the main thread
        return picture->isDecoding();
    };
    while (isComing()) co_await nextFrame();
}

void CardCopy::write(Texture& picture, Texture& target, const SDL_Rect& place) {
    const Texture::Complete complete;
    const Texture::OnCard from = picture.onCard(), to = target.onCard();
    if (!from.texture || !to.texture) return;

    const Card::Work work;
    int width = 0, height = 0;
    SDL_QueryTexture(from.texture, nullptr, nullptr, &width, &height);
    const auto pixels = [](float share, int whole) { return int(std::lround(share * float(whole))); };
    // A picture may be just a part of a larger texture, so its shares are turned back into pixels:
    // 0.25 of 2048 is 512. Rounding makes up for small errors of the floats.
    const SDL_Rect part{pixels(from.corner.x, width), pixels(from.corner.y, height),
        pixels(from.size.x, width), pixels(from.size.y, height)};
    const Card::Into drawing(to.texture);
    // Without blending, alpha is copied as it is instead of being mixed with what the target
    // holds. The usual mode is set again below, as others may draw from the same texture.
    SDL_SetTextureBlendMode(from.texture, SDL_BLENDMODE_NONE);
    SDL_RenderCopy(Card::renderer, from.texture, &part, &place);
    SDL_SetTextureBlendMode(from.texture, Card::blending());
}

// The card asks for the four nearest pixels, so no step may go further than to the half.
TexturePtr CardCopy::shrunk(TexturePtr picture, int width, int height) {
    // From 100 to 30 a side goes over 50, as half of that would be below 30. A picture that has
    // the size already is returned itself, not a copy.
    while (picture->width() != width || picture->height() != height) {
        const auto next = [](int now, int wanted) { return std::max((now + 1) / 2, wanted); };
        const TexturePtr smaller =
            Texture::createTarget(next(picture->width(), width), next(picture->height(), height));
        write(*picture, *smaller, {0, 0, smaller->width(), smaller->height()});
        picture = smaller;
    }
    return picture;
}

} // namespace engine
