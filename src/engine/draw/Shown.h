// What a drawable shows of its sprite: the one before, until the picture of a new one has reached the card.
#pragma once

#include "engine/draw/Brush.h"

namespace engine {

class Shown {
public:
    // None when there is nothing to show yet.
    const Sprite* of(const SpritePtr& wanted, Brush& brush) {
        const auto has = [&](const TexturePtr& texture) { return !texture || brush.has(*texture); };
        if (!wanted || (has(wanted->texture) && has(wanted->with))) sprite_ = wanted;
        return sprite_.get();
    }

private:
    SpritePtr sprite_;
};

} // namespace engine
