// Where the next picture differs from the one on show. Areas are in pixels of the screen, from its upper left.
#pragma once

#include <SDL_rect.h>

#include <array>
#include <span>
#include <vector>

namespace engine {

class Changes {
public:
    static void add(const SDL_Rect& area);
    static void addAll() { add({0, 0, 1 << 15, 1 << 15}); }
    static bool areThere() { return areThere_; }

    // A few areas that hold them all, in a screen of that size; there are none from now on.
    static std::span<const SDL_Rect> take(int width, int height);

private:
    // For each cell of the screen, one area around all that begin there. The last row and column also take
    // all that lies beyond them.
    static constexpr int cellSize = 128, cellsAcross = 32;
    static inline std::array<SDL_Rect, cellsAcross * cellsAcross> cells_{};
    static inline bool areThere_ = false;
    static inline std::vector<SDL_Rect> taken_;
};

} // namespace engine
