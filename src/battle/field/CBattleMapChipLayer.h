// The picture of the map: quarters of tiles from one texture, in several layers.
#pragma once

#include "battle/rules/TilePos.h"
#include "engine/draw/MeshRenderer.h"
#include "toolkit/DataStore.h"

class CBattleMapChipLayer : public engine::Component {
public:
    // `display`: for each layer its rows, the bottom one first. Rows that are too short or too many are left
    // out.
    void init(int w, int h, engine::TexturePtr texture, const Vel::Value::List& display);
    // Puts a whole chip on a tile of one layer; -1 takes its picture away.
    void changeChip(int layerIndex, TilePos tile, int chipIndex);

    REFLECT(CBattleMapChipLayer)

private:
    engine::MeshRenderer& mesh();
    int w_ = 0, h_ = 0;
};
