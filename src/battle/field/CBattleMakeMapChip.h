// Owns the map's picture and the effects over it.
#pragma once

#include "battle/field/CBattleMapChipLayer.h"
#include "battle/field/CBattleMapchipEffectLayer.h"

class CBattleMakeMapChip : public engine::Component {
public:
    // `chips` describes the layers under "display".
    void init(int w, int h, engine::TexturePtr texture, const Vel::DataStore& chips);
    void changeChip(int layerIndex, TilePos tile, int chipIndex);

    engine::Ref<CBattleMapChipLayer> layer0;
    engine::Ref<CBattleMapchipEffectLayer> e0, e1, e2, e3;
    REFLECT(CBattleMakeMapChip, layer0, e0, e1, e2, e3)
};
