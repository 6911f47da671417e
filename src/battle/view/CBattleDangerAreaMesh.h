// Draws the danger area over the map, with its own edges and corners.
#pragma once

#include "engine/draw/MeshRenderer.h"

class CBattleDangerAreaMesh : public engine::Component {
public:
    void init(int width, int height);                                                 // in tiles
    void ApplyDangerArea(int w, int h, const std::vector<std::vector<bool>>& danger); // rows from the bottom

    engine::TexturePtr dangerTexture;
    REFLECT(CBattleDangerAreaMesh, dangerTexture)
};
