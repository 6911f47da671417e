/*
 * Hands the map's texture and display lists to the picture and the texture to the effect layers,
 * and passes later chip changes to layer0; layers that aren't set are skipped.
 */
#include "battle/field/CBattleMakeMapChip.h"

void CBattleMakeMapChip::init(int w, int h, engine::TexturePtr texture, const Vel::DataStore& chips) {
    if (const auto display = chips.List<Vel::Value>("display"); display && layer0)
        layer0->init(w, h, texture, *display);
    for (const auto& effect : {e0, e1, e2, e3})
        if (effect) effect->init(texture);
}

void CBattleMakeMapChip::changeChip(int layerIndex, TilePos tile, int chipIndex) {
    if (layer0) layer0->changeChip(layerIndex, tile, chipIndex);
}
