// Where things are. The screen is the design of 750 × 1334 pixels; the map is in units of 100 pixels, from
// the lower left corner of tile (0, 0). Both have y upwards. `scroll` is the place of the map's layer, as
// CBattleMapMoving::getPosition() returns it. Wide screens show more than the design on both sides.
#pragma once

#include "battle/rules/TilePos.h"
#include "engine/Math.h"

inline constexpr int DEFAULT_TILE_SIZE = 125;                 // pixels
inline constexpr int DEFAULT_TILE_W = 6, DEFAULT_TILE_H = 8;  // tiles in the window
inline constexpr float TILE = DEFAULT_TILE_SIZE / 100.0f;     // units
inline constexpr float WINDOW_BOTTOM = 1.44f;                 // the window's lower edge, in units
inline constexpr engine::Vec3 SCREEN_MIDDLE{3.75f, 6.67f, 0}; // where banners play

constexpr engine::Vec2 getTileSize() {
    return {TILE, TILE};
}
// The tile's middle on the map.
constexpr engine::Vec3 getTilePos(TilePos tile) {
    return {(float(tile.x) + 0.5f) * TILE, (float(tile.y) + 0.5f) * TILE, 0};
}

// The tile at a place of the map, on it or not.
TilePos tileUnder(engine::Vec2 map);
// The same, or the nearest one that a map of that size has.
TilePos getMapPos2TilePos(engine::Vec2 map, int w, int h);

// From a touch to the map, and from the map to the screen in units.
constexpr engine::Vec2 screen2MapPos(engine::Vec2 pixels, engine::Vec2 scroll) {
    return engine::Vec2{pixels.x / 100, pixels.y / 100 - WINDOW_BOTTOM} - scroll;
}
constexpr engine::Vec2 getMapTilePos2ScreenPos(engine::Vec2 map, engine::Vec2 scroll) {
    return map + scroll + engine::Vec2{0, WINDOW_BOTTOM};
}

// Where the map's layer lies when the tile is in the middle of the window.
constexpr engine::Vec2 scrollToCenter(TilePos tile) {
    return engine::Vec2{DEFAULT_TILE_W * TILE / 2, DEFAULT_TILE_H * TILE / 2} - getTilePos(tile).xy();
}

// How much of the field a wide screen shows on each side of the window, in units.
float besideWindow();
// What the screen shows between two heights, in pixels.
engine::Rect acrossScreen(float bottom, float height);

// 1: the tile is inside of the window, or shown beside it; -1: in the ring around it; 0: further away.
int visibility(TilePos tile, engine::Vec2 scroll);
