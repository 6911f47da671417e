// Draws the danger area over the map, with its own edges and corners.
#pragma once

#include "engine/draw/MeshRenderer.h"

class CBattleDangerAreaMesh : public engine::Component {
public:
    void init(int width, int height);                                                 // in tiles
    void ApplyDangerArea(int w, int h, const std::vector<std::vector<bool>>& danger); // rows from the bottom

    engine::TexturePtr dangerTexture;
    REFLECT(CBattleDangerAreaMesh, dangerTexture)

private:
    // Of a tile; there are twice as many columns and rows as of tiles.
    std::span<engine::MeshRenderer::Vertex, 4> quarter(int column, int row) const;

    int columns_ = 0;
};
