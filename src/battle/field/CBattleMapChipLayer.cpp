/*
 * Builds the map as one mesh of textured squares, four quarters to a tile. init() sets aside four
 * transparent vertices for each quarter of each layer, and show() fills them in from the display
 * data. surround() comes last, as it copies finished squares, and appends them behind the map's
 * own, so that the places found by firstVertex() stay put. changeChip() later goes through the
 * same show() to alter one tile of a layer.
 */
#include "battle/field/CBattleMapChipLayer.h"

#include "battle/field/MapTexture.h"
#include "battle/field/coords.h"

#include <algorithm>
#include <cmath>

using engine::MeshRenderer;
using Vel::Value;

namespace {

constexpr float QUARTER = TILE / 2; // in units

// The quarters in the texture, counted from the upper left of their part of it.
constexpr float SHARE = 1 / 32.0f;
constexpr int TEXTURE_ROWS = 12;
constexpr int WHOLE_CHIPS_IN_ROW = 16;

// The list of a dictionary; empty when it is none or has no such list.
Value::List listOf(const Value& dictionary, std::string_view key) {
    const auto* data = dictionary.as<Vel::DataRef>();
    return data ? (*data)->List<Value>(key).value_or(Value::List()) : Value::List();
}

} // namespace

void CBattleMapChipLayer::init(int w, int h, engine::TexturePtr texture, const Value::List& display) {
    columns_ = w * 2, rows_ = h * 2, layers_ = int(display.size());
    auto& mesh = *object().get<MeshRenderer>();
    mesh.texture = std::move(texture);
    mesh.vertices.assign(size_t(layers_ * rows_ * columns_ * 4), {.color = {1, 1, 1, 0}});

    for (int layer = 0; layer < layers_; ++layer) {
        const auto rows = listOf(display[size_t(layer)], "layer");
        // Rows and columns beyond the map are ignored, and quarters that the data lacks stay
        // transparent.
        for (int row = 0; row < std::min(rows_, int(rows.size())); ++row) {
            const auto grid = listOf(rows[size_t(row)], "grid");
            for (int column = 0; column < std::min(columns_, int(grid.size())); ++column)
                if (const auto* quarter = grid[size_t(column)].as<Vel::DataRef>())
                    show(layer, column, row, (*quarter)->Int("x", -1), (*quarter)->Int("y", -1));
        }
    }
    // An empty map has no outermost tile to repeat.
    if (columns_ && rows_) surround();
}

void CBattleMapChipLayer::surround() {
    constexpr int WIDTH = 8; // in quarters
    // The outermost tile on that side, and the same quarter of it.
    const auto nearest = [](int at, int end) {
        // With 20 quarters, -1 gives 1, -2 gives 0, 20 gives 18 and 21 gives 19, so the edge tile
        // is repeated whole.
        return at < 0 ? at & 1 : at >= end ? end - 2 + (at & 1) : at;
    };
    const engine::Vec2 end = engine::Vec2{float(columns_), float(rows_)} * QUARTER;
    const auto light = [&](engine::Vec2 at) {
        const auto beyond = [](float place, float last) { return std::max({-place, place - last, 0.0f}); };
        // The distance is 0 at the map's edge and 1 at WIDTH quarters away: half way out, left is
        // 0.5 and the light 0.25.
        const float far = std::hypot(beyond(at.x, end.x), beyond(at.y, end.y)) / (float(WIDTH) * QUARTER);
        const float left = std::max(1 - far, 0.0f);
        return engine::Color{left * left, left * left, left * left, 1};
    };
    auto& mesh = *object().get<MeshRenderer>();
    for (int row = -WIDTH; row < rows_ + WIDTH; ++row)
        for (int column = -WIDTH; column < columns_ + WIDTH; ++column) {
            const int sameRow = nearest(row, rows_), sameColumn = nearest(column, columns_);
            if (row == sameRow && column == sameColumn) continue;
            const engine::Vec2 way{float(column - sameColumn), float(row - sameRow)};
            const size_t first = firstVertex(0, sameColumn, sameRow);
            for (size_t corner = 0; corner < 4; ++corner) {
                // A copy, not a reference: push_back() may move the vertices.
                MeshRenderer::Vertex copy = mesh.vertices[first + corner];
                copy.position = copy.position + way * QUARTER;
                copy.color = copy.color * light(copy.position);
                mesh.vertices.push_back(copy);
            }
        }
}

void CBattleMapChipLayer::show(int layer, int column, int row, int chipX, int chipY) {
    if (layer < 0 || layer >= layers_ || column < 0 || column >= columns_ || row < 0 || row >= rows_) return;
    auto& mesh = *object().get<MeshRenderer>();
    const auto quad = std::span(mesh.vertices).subspan(firstVertex(layer, column, row)).first<4>();
    setArea(quad, {float(column) * QUARTER, float(row) * QUARTER, QUARTER, QUARTER});
    // chipY counts from the top and the texture's rows here from the bottom: chipY 0 gives row 11,
    // chipY 11 gives row 0.
    setUv(quad, {float(chipX) * SHARE, float(TEXTURE_ROWS - 1 - chipY) * SHARE, SHARE, SHARE});
    for (MeshRenderer::Vertex& corner : quad) corner.color.a = chipX == -1 || chipY == -1 ? 0 : 1;
    mesh.repaint();
}

void CBattleMapChipLayer::changeChip(int layerIndex, TilePos tile, int chipIndex) {
    // Chip 18 is the third in the second row, so its quarters begin at 4, 2. The texture's rows
    // run down and the map's run up, hence the lower half of the tile takes chipY + 1.
    const int chipX = chipIndex % WHOLE_CHIPS_IN_ROW * 2, chipY = chipIndex / WHOLE_CHIPS_IN_ROW * 2;
    for (int right = 0; right < 2; ++right)
        for (int up = 0; up < 2; ++up) {
            const int column = tile.x * 2 + right, row = tile.y * 2 + up;
            if (chipIndex == -1)
                show(layerIndex, column, row, -1, -1);
            else
                show(layerIndex, column, row, chipX + right, chipY + 1 - up);
        }
}
