// Where the next picture differs from the one on show. Areas are in pixels of the screen, from its upper left.
#pragma once

#include <SDL_rect.h>

#include <span>
#include <vector>

namespace engine {

class Changes {
public:
    static void add(SDL_Rect area);
    static void addAll() { add({0, 0, 1 << 15, 1 << 15}); }
    static bool areThere() { return !parts_.empty(); }

    // A few areas that hold them all, in a screen of that size; there are none from now on.
    static std::span<const SDL_Rect> take(int width, int height);

private:
    static inline std::vector<SDL_Rect> parts_, taken_;
};

} // namespace engine
