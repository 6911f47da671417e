// The picture of the map: quarters of tiles from one texture, in several layers.
#pragma once

#include "battle/rules/TilePos.h"
#include "engine/draw/MeshRenderer.h"
#include "toolkit/DataStore.h"

class CBattleMapChipLayer : public engine::Component {
public:
    // `display`: for each layer its rows, the bottom one first. Quarters that it lacks are transparent, and
    // those that the map has no place for are left out.
    void init(int w, int h, engine::TexturePtr texture, const Vel::Value::List& display);
    // Puts a whole chip on a tile of one layer; -1 takes its picture away.
    void changeChip(int layerIndex, TilePos tile, int chipIndex);

    REFLECT(CBattleMapChipLayer)

private:
    // A quarter of a tile: its column and row from the lower left, twice as many as tiles.
    void show(int layer, int column, int row, int chipX, int chipY);
    // The ground alone, the lowest layer, goes on around the map and fades into the dark: screens that are
    // longer or wider than the design show some of it.
    void surround();
    size_t firstVertex(int layer, int column, int row) const {
        return size_t((layer * rows_ + row) * columns_ + column) * 4;
    }

    int columns_ = 0, rows_ = 0, layers_ = 0; // of quarters
};
