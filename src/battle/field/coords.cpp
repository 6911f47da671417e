/*
 * Converts places on the map into tiles, measures the spare width beside the design's on wide
 * screens, and tells which tiles the window shows.
 */
#include "battle/field/coords.h"

#include "engine/draw/Canvas.h"
#include "toolkit/Maths.h"

#include <algorithm>

TilePos tileUnder(engine::Vec2 map) {
    return {Vel::C::floor(map.x / TILE), Vel::C::floor(map.y / TILE)};
}

TilePos getMapPos2TilePos(engine::Vec2 map, int w, int h) {
    const TilePos tile = tileUnder(map);
    // The inner max keeps the range valid for an empty map, where the upper bound would be -1.
    return {std::clamp(tile.x, 0, std::max(w - 1, 0)), std::clamp(tile.y, 0, std::max(h - 1, 0))};
}

float besideWindow() {
    return std::max(engine::Canvas::spare().x, 0.f) / 2 / 100;
}

engine::Rect acrossScreen(float bottom, float height) {
    const float beside = besideWindow() * 100;
    return {-beside, bottom, engine::Canvas::design.x + 2 * beside, height};
}

int visibility(TilePos tile, engine::Vec2 scroll) {
    const float fx = Vel::C::abs(scroll.x / TILE), fy = Vel::C::abs(scroll.y / TILE);
    const float beside = besideWindow() / TILE + 0.001f; // or rounding would hide a column at the edge
    // Ring 0 is what the window shows, ring 1 one tile more around it: unscrolled and without
    // spare width, in a visible row, column 0 gives 1, column -1 gives -1 and column -2 gives 0.
    const auto isIn = [&](int ring) {
        return tile.x >= Vel::C::ceil(fx - beside) - ring &&
               tile.x <= Vel::C::floor(fx + beside) + DEFAULT_TILE_W - 1 + ring &&
               tile.y >= Vel::C::ceil(fy) - ring && tile.y <= Vel::C::floor(fy) + DEFAULT_TILE_H - 1 + ring;
    };
    return isIn(0) ? 1 : isIn(1) ? -1 : 0;
}
