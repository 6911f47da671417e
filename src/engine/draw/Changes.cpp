#include "engine/draw/Changes.h"

#include <algorithm>
#include <cstdint>
#include <utility>

namespace engine {
namespace {

int64_t size(const SDL_Rect& area) {
    return int64_t(area.w) * area.h;
}

// The library's own would be a call for each thing that moves.
SDL_Rect both(const SDL_Rect& a, const SDL_Rect& b) {
    if (SDL_RectEmpty(&a)) return b;
    const int left = std::min(a.x, b.x), right = std::max(a.x + a.w, b.x + b.w);
    const int top = std::min(a.y, b.y), bottom = std::max(a.y + a.h, b.y + b.h);
    return {left, top, right - left, bottom - top};
}

// Puts an area among a few others, as one with those that lie near.
void put(SDL_Rect area, std::vector<SDL_Rect>& parts) {
    constexpr size_t most = 32;
    constexpr int64_t worthAPart = 32 * 32; // so many pixels are drawn as quickly as another part is begun
    while (!parts.empty()) {
        const auto needless = [&](const SDL_Rect& part) {
            return size(both(part, area)) - size(part) - size(area);
        };
        const auto nearest = std::ranges::min_element(parts, {}, needless);
        if (needless(*nearest) > worthAPart && parts.size() < most) break;
        area = both(*nearest, area);
        parts.erase(nearest);
    }
    parts.push_back(area);
}

} // namespace

void Changes::add(const SDL_Rect& area) {
    if (SDL_RectEmpty(&area)) return;
    const auto cellAt = [](int pixel) { return std::clamp(pixel / cellSize, 0, cellsAcross - 1); };
    SDL_Rect& cell = cells_[cellAt(area.y) * cellsAcross + cellAt(area.x)];
    cell = both(cell, area);
    areThere_ = true;
}

std::span<const SDL_Rect> Changes::take(int width, int height) {
    const SDL_Rect screen{0, 0, width, height};
    taken_.clear();
    for (SDL_Rect& cell : cells_)
        if (SDL_Rect area = std::exchange(cell, {}); SDL_IntersectRect(&area, &screen, &area))
            put(area, taken_);
    areThere_ = false;
    return taken_;
}

} // namespace engine
