// The graphics card, as the drawing code shares it.
#pragma once

#include "engine/Time.h"
#include "engine/draw/Changes.h"

#include <SDL_render.h>

namespace engine {

struct Card {
    // None when no screen is open.
    static inline SDL_Renderer* renderer = nullptr;
    // Grows when a screen opens: textures of an older one are gone.
    static inline uint32_t age = 0;

    // Covers by alpha, for colours that are multiplied by theirs already.
    static SDL_BlendMode blending() {
        return SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA,
            SDL_BLENDOPERATION_ADD, SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA,
            SDL_BLENDOPERATION_ADD);
    }

    // Lives while the card takes in pixels. A machine without a graphics card does that on this thread:
    // whoever measures the program's own work subtracts these seconds.
    static inline double secondsWorked = 0;
    struct Work {
        const double before = Time::worked();
        ~Work() {
            secondsWorked += Time::worked() - before;
            Changes::addAll();
        }
    };

    // Lives while the card draws into a texture, or reads one.
    struct Into {
        SDL_Texture* const before = SDL_GetRenderTarget(renderer);
        const bool works; // not with every texture
        explicit Into(SDL_Texture* target) : works(SDL_SetRenderTarget(renderer, target) == 0) {}
        ~Into() { SDL_SetRenderTarget(renderer, before); }
    };
};

} // namespace engine
