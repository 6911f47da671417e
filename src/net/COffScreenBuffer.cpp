/*
 * Jobs wait in a queue and are composed strictly in order: frame() holds the front one until the
 * textures of its sprites are decoded, then a camera renders them into a target shared by all jobs
 * of that size. The result is copied into the job's own texture, which frees the target for the
 * next one.
 */
#include "net/COffScreenBuffer.h"

#include "data/CData.h"
#include "engine/draw/Texture.h"

#include <algorithm>

using engine::SpritePtr;
using engine::Vec2;

namespace {

Vec2 sizeOf(COffScreenBuffer::OFFSCREEN screen) {
    switch (screen) {
    case COffScreenBuffer::SIZE1024x1024: return {1024, 1024};
    case COffScreenBuffer::SIZE1024x2048: return {1024, 2048};
    default: return {};
    }
}

} // namespace

void COffScreenBuffer::addOffsetCroutine(OffScreenCroutine job) {
    job.texture->awaitWriting();
    m_OffsetCroutine.push_back(std::move(job));
}

void COffScreenBuffer::frame() {
    if (m_OffsetCroutine.empty()) return;
    bool isDecoding = false;
    // The loop does not stop at the first texture still decoding, so that the others are asked for
    // in the same frame and not one after another.
    for (const OffScreenSprite& each : m_OffsetCroutine.front().sprites) {
        if (!each.sprite || !each.sprite->texture) continue;
        each.sprite->texture->onCard(); // asks for it, if it has left the card
        isDecoding |= each.sprite->texture->isDecoding();
    }
    if (isDecoding) return;
    const OffScreenCroutine job = std::move(m_OffsetCroutine.front());
    m_OffsetCroutine.pop_front();
    compose(job);
}

void COffScreenBuffer::compose(const OffScreenCroutine& job) {
    SetOffscreenSize(job.offscreen);
    if (!OffScreenCamera->target) return job.texture->fill({}); // nobody waits for ever
    for (int i = 0; i < int(job.sprites.size()); ++i)
        SpriteToOffScreen(
            i, job.sprites[size_t(i)].sprite, job.sprites[size_t(i)].left, job.sprites[size_t(i)].top);
    OffScreenCamera->object().setActive(true);
    OffScreenCamera->render();
    OffScreenCamera->object().setActive(false);
    // Otherwise a following job with fewer sprites would show these again.
    for (const auto& renderer : OffScreenSprites) renderer->sprite = nullptr;
    job.texture->write(0, 0, *OffScreenCamera->target);
}

void COffScreenBuffer::SetOffscreenSize(OFFSCREEN screen) {
    const Vec2 size = sizeOf(screen);
    if (screen != nowScreenTexture) {
        nowScreenTexture = screen;
        engine::TexturePtr& target = offScreenTexture[screen];
        if (!target && size.x > 0) target = engine::Texture::createTarget(int(size.x), int(size.y));
        OffScreenCamera->target = target;
    }
    // Half the longer side: 512 pixels for the square, 1024 for 1024x2048, turned into world
    // units.
    OffScreenCamera->size = std::max(size.x, size.y) * 0.5f / CData::PIXEL_PER_UNIT;
}

void COffScreenBuffer::SpriteToOffScreen(int index, const SpritePtr& sprite, int left, int top) {
    if (!sprite || index < 0 || index >= int(OffScreenSprites.size())) return;
    engine::SpriteRenderer& renderer = *OffScreenSprites[size_t(index)];
    renderer.sprite = sprite;
    // From a corner with y downwards to the middle with y upwards: a 200x100 sprite at 0, 0 of the
    // square lies at -412, 462 pixels. The renderer's own z stays, as it decides what covers what.
    const Vec2 middle = sizeOf(nowScreenTexture) * 0.5f, half = sprite->pixels() * 0.5f;
    const Vec2 place =
        Vec2{float(left) - middle.x + half.x, middle.y - float(top) - half.y} * (1 / CData::PIXEL_PER_UNIT);
    renderer.object().setPosition({place.x, place.y, renderer.object().position().z});
}

void COffScreenBuffer::TextureToOffScreen(int index, engine::TexturePtr texture, int left, int top) {
    if (texture) SpriteToOffScreen(index, engine::Sprite::create(std::move(texture)), left, top);
}
