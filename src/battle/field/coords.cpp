#include "battle/field/coords.h"

#include "toolkit/Maths.h"

#include <algorithm>

using namespace Vel::C;

TilePos tileUnder(engine::Vec2 map) {
    return {floor(map.x / TILE), floor(map.y / TILE)};
}

TilePos getMapPos2TilePos(engine::Vec2 map, int w, int h) {
    const TilePos tile = tileUnder(map);
    return {std::clamp(tile.x, 0, std::max(w - 1, 0)), std::clamp(tile.y, 0, std::max(h - 1, 0))};
}

int visibility(TilePos tile, engine::Vec2 scroll) {
    const float fx = abs(scroll.x / TILE), fy = abs(scroll.y / TILE);
    const auto isIn = [&](int ring) {
        return tile.x >= ceil(fx) - ring && tile.x <= floor(fx) + DEFAULT_TILE_W - 1 + ring &&
               tile.y >= ceil(fy) - ring && tile.y <= floor(fy) + DEFAULT_TILE_H - 1 + ring;
    };
    return isIn(0) ? 1 : isIn(1) ? -1 : 0;
}
