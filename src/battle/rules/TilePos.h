// A tile of the battle map: the column from the left, the row from the bottom. What comes from a touch or a
// place in the world is cut to whole numbers once, here and in field/coords.h.
#pragma once

#include <compare>
#include <cstdlib>

struct TilePos {
    int x = 0, y = 0;

    auto operator<=>(const TilePos&) const = default;
    constexpr TilePos operator+(TilePos o) const { return {x + o.x, y + o.y}; }
    constexpr TilePos operator-(TilePos o) const { return {x - o.x, y - o.y}; }
    constexpr TilePos operator*(int steps) const { return {x * steps, y * steps}; }
};

constexpr TilePos NO_TILE{-1, -1};   // none is chosen
constexpr TilePos OFF_MAP{100, 100}; // where the dead are kept

// Steps from one tile to the other, not in a straight line. A skill reaches the tiles at exactly its range.
inline int distance(TilePos a, TilePos b) {
    return std::abs(a.x - b.x) + std::abs(a.y - b.y);
}

// Of any record with a column x and a row y.
template <class Point>
constexpr TilePos tilePos(const Point& point) {
    return {int(point.x), int(point.y)};
}
