#include "engine/draw/Atlas.h"

#include "engine/draw/Card.h"
#include "engine/draw/Stage.h"

#include <algorithm>
#include <map>

namespace engine {
namespace {

struct State {
    SDL_Texture* texture = nullptr;
    int side = 0, largest = 512;
    uint32_t age = 0, edition = 0;
    int x = 0, y = 0, rowHeight = 0; // places are taken in rows
    std::map<std::pair<int, int>, std::vector<Atlas::Place>> free;
};
State state;

void begin() {
    if (state.age != Card::age) {
        SDL_RendererInfo info;
        SDL_GetRendererInfo(Card::renderer, &info);
        state.side = std::min({4096, info.max_texture_width, info.max_texture_height});
        state.texture = SDL_CreateTexture(
            Card::renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, state.side, state.side);
        SDL_SetTextureBlendMode(state.texture, Card::blending());
        SDL_SetTextureScaleMode(state.texture, SDL_ScaleModeLinear);
        state.age = Card::age;
    } else {
        state.largest = std::max(state.largest / 2, 128);
    }
    ++state.edition;
    state.free.clear();
    state.x = state.y = state.rowHeight = 0;
    Atlas::fill(Atlas::take(3, 3), std::vector<Pixel>(9, {255, 255, 255, 255}));
    Stage::repaint();
}

void need() {
    if (state.age != Card::age) begin();
}

} // namespace

Atlas::Place Atlas::take(int width, int height) {
    need();
    auto& left = state.free[{width, height}];
    if (!left.empty()) {
        const Place place = left.back();
        left.pop_back();
        return place;
    }
    if (state.x + width > state.side) state.x = 0, state.y += state.rowHeight, state.rowHeight = 0;
    if (state.y + height > state.side) {
        begin();
        return take(width, height);
    }
    const Place place{state.x, state.y, width, height, state.edition};
    state.x += width;
    state.rowHeight = std::max(state.rowHeight, height);
    return place;
}

bool Atlas::suits(int width, int height) {
    return std::max(width, height) <= state.largest;
}

void Atlas::giveBack(const Place& place) {
    if (has(place)) state.free[{place.width, place.height}].push_back(place);
}

void Atlas::fill(const Place& place, std::span<const Pixel> pixels) {
    const SDL_Rect area{place.x, place.y, place.width, place.height};
    SDL_UpdateTexture(state.texture, &area, pixels.data(), place.width * 4);
}

SDL_Texture* Atlas::texture() {
    if (!Card::renderer) return nullptr;
    need();
    return state.texture;
}

int Atlas::side() {
    return state.side;
}

uint32_t Atlas::edition() {
    return state.edition;
}

} // namespace engine
