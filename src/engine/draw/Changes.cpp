#include "engine/draw/Changes.h"

#include <algorithm>
#include <cstdint>
#include <utility>

namespace engine {
namespace {

int64_t size(const SDL_Rect& area) {
    return int64_t(area.w) * area.h;
}

SDL_Rect both(const SDL_Rect& a, const SDL_Rect& b) {
    SDL_Rect all;
    SDL_UnionRect(&a, &b, &all);
    return all;
}

} // namespace

void Changes::add(SDL_Rect area) {
    constexpr size_t most = 32;
    constexpr int64_t worthAPart = 32 * 32; // so many pixels are drawn as quickly as another part is begun
    if (SDL_RectEmpty(&area)) return;
    while (!parts_.empty()) {
        const auto needless = [&](const SDL_Rect& part) {
            return size(both(part, area)) - size(part) - size(area);
        };
        const auto nearest = std::ranges::min_element(parts_, {}, needless);
        if (needless(*nearest) > worthAPart && parts_.size() < most) break;
        area = both(*nearest, area);
        parts_.erase(nearest);
    }
    parts_.push_back(area);
}

std::span<const SDL_Rect> Changes::take(int width, int height) {
    const SDL_Rect screen{0, 0, width, height};
    std::swap(parts_, taken_);
    parts_.clear();
    std::erase_if(taken_, [&](SDL_Rect& part) { return !SDL_IntersectRect(&part, &screen, &part); });
    return taken_;
}

} // namespace engine
