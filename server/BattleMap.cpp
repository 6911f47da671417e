/*
 * Turns a map of letters into two Json trees, one by whole tiles for the rules and one by quarter
 * tiles for the picture. Both read the letters through a Grid, whose y counts upwards from the
 * bottom row. activeMap() translates letters into terrain numbers and copies the starting places.
 * chipLayers() asks chip() for the ground and the standing things and edgeChip() for the layer
 * between them, then turns chip numbers into places on the chip sheet.
 */
#include "BattleMap.h"

namespace {

struct Grid {
    explicit Grid(const Json& map) {
        for (auto& row : map["tiles"].items()) rows.insert(rows.begin(), row.text());
    }
    std::vector<std::string> rows; // the bottom row first

    // All rows must be as long as the bottom one, since at() checks x against this width only.
    int width() const { return int(rows[0].size()); }
    int height() const { return int(rows.size()); }
    // Beyond its edge there is only ground, so that lakes and roads end there with a shore.
    char at(int x, int y) const {
        const bool isInside = x >= 0 && x < width() && y >= 0 && y < height();
        return isInside ? rows[y][x] : '.';
    }
};

int terrain(char tile) {
    switch (tile) {
    case '#': return 2;
    case 'T': return 3;
    case '~': return 4;
    case '^': return 5;
    case '%': return 7;
    case '*': return 8;
    default: return 1;
    }
}

// The chip of a tile on the ground layer or on the layer of things that stand; -1 for none.
int chip(int layer, char tile, int x, int y) {
    // A spread from 0 to 10 that hangs on the place alone, so the four quarters of a tile agree on
    // one chip. At (2, 1) it is (14 + 13 + 10) % 11 = 4, which gives ground chip 2.
    int chance = (x * 7 + y * 13 + x * y * 5) % 11;
    if (layer == 0) return chance < 3 ? 1 : chance < 5 ? 2 : 0;
    switch (tile) {
    case 'T': return 16 + chance % 2;
    case '#': return 19 + chance % 2;
    case ',': return 24 + (chance > 6);
    case '%': return 26;
    case '*': return 27;
    default: return -1;
    }
}

// Picks the chip whose quarter continues the neighbours: inside, island, column, row or inner corner.
int edgeChip(const Grid& grid, int x, int y, int right, int up) {
    char tile = grid.at(x, y);
    int first = tile == '~' ? 4 : tile == '^' ? 9 : tile == '=' ? 32 : -1;
    if (first < 0) return -1;
    auto same = [&](int dx, int dy) { return grid.at(x + dx, y + dy) == tile; };
    int sideways = right ? 1 : -1, upwards = up ? 1 : -1;
    bool besides = same(sideways, 0), above = same(0, upwards);
    // The diagonal neighbour matters only when both others match. Water beside and above but not
    // across the corner has shape 4, so chip 4 + 4 = 8.
    int shape = besides && above ? (same(sideways, upwards) ? 0 : 4) : besides ? 3 : above ? 2 : 1;
    return first + shape;
}

Json position(const Json& place) {
    Json point;
    point["x"] = place.items().at(0);
    point["y"] = place.items().at(1);
    return point;
}

} // namespace

Json activeMap(const std::string& battleId, const Json& map) {
    Grid grid(map);
    Json stage;
    stage["index"] = 0;
    stage["anchor_x"] = map["view"].items().at(0);
    stage["anchor_y"] = map["view"].items().at(1);
    for (int x = 0; x < grid.width(); x++) {
        Json column;
        for (int y = 0; y < grid.height(); y++) {
            Json tile;
            tile["x"] = x;
            tile["y"] = y;
            tile["type"] = terrain(grid.at(x, y));
            column["T"].add(tile);
        }
        stage["tiles"].add(column);
    }
    for (auto& difficulty : map["difficulty"].items()) {
        Json entry;
        for (auto& place : map["players"].items()) entry["userFirstPos"].add(position(place));
        auto place = [&](const char* from, const char* ids, const char* positions) {
            // Both lists exist even when nothing is placed. The same index in both belongs to the
            // same thing.
            for (auto list : {ids, positions}) entry[list] = Json::array();
            for (auto& [id, where] : difficulty[from].members()) {
                entry[ids].add(id);
                entry[positions].add(position(where));
            }
        };
        place("enemies", "enemys", "enemyFirstPos");
        place("objects", "map_objects", "objectsFirstPos");
        stage["difficulty"].add(entry);
    }
    Json active;
    active["id"] = battleId;
    active["w"] = grid.width();
    active["h"] = grid.height();
    active["maps"].add(stage);
    return active;
}

Json chipLayers(const Json& map) {
    Grid grid(map);
    Json layers;
    for (int layer = 0; layer < 3; layer++) {
        Json rows;
        for (int j = 0; j < grid.height() * 2; j++) {
            Json row;
            row["yID"] = j;
            for (int i = 0; i < grid.width() * 2; i++) {
                int x = i / 2, y = j / 2, right = i % 2, up = j % 2;
                int number = layer == 1 ? edgeChip(grid, x, y, right, up) : chip(layer, grid.at(x, y), x, y);
                Json quarter;
                quarter["xID"] = i;
                // The sheet has 16 chips in a row, each two quarters wide and high, and its y
                // counts downwards, hence 1 - up. The upper right quarter of chip 19 lies at x = 3
                // * 2 + 1 = 7, y = 1 * 2 + 0 = 2.
                quarter["x"] = number < 0 ? -1 : number % 16 * 2 + right;
                quarter["y"] = number < 0 ? -1 : number / 16 * 2 + 1 - up;
                row["grid"].add(quarter);
            }
            rows["layer"].add(row);
        }
        layers["display"].add(rows);
    }
    return layers;
}
