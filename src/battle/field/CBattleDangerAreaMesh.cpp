#include "battle/field/CBattleDangerAreaMesh.h"

#include "battle/field/MapTexture.h"
#include "battle/field/coords.h"

using engine::MeshRenderer;

namespace {

// The part of the texture for a quarter of a dangerous tile, by what is dangerous around it. The texture has
// two columns and three rows of pieces, each of four quarters: the lower four are one area of 2 × 2 tiles;
// above them lie a tile by itself, and the inner corners.
engine::Rect dangerPart(int right, int up, bool beside, bool above, bool between) {
    // Towards a neighbour it is a quarter from the middle of the area, else one from its edge.
    int pieceX = beside ? 1 - right : right, pieceY = above ? 1 - up : up;
    if (!beside && !above) pieceX = 0, pieceY = 2;
    if (beside && above && !between) pieceX = 1, pieceY = 2;
    return {float(pieceX * 2 + right) / 4, float(pieceY * 2 + up) / 6, 1 / 4.0f, 1 / 6.0f};
}

} // namespace

std::span<MeshRenderer::Vertex, 4> CBattleDangerAreaMesh::quarter(int column, int row) const {
    auto& vertices = object().get<MeshRenderer>()->vertices;
    return std::span(vertices).subspan(size_t(row * columns_ + column) * 4).first<4>();
}

void CBattleDangerAreaMesh::init(int width, int height) {
    auto& mesh = *object().get<MeshRenderer>();
    mesh.texture = dangerTexture;
    mesh.vertices.assign(size_t(width * height) * 16, {.color = {1, 1, 1, 0}});
    columns_ = width * 2;
    for (int row = 0; row < height * 2; ++row)
        for (int column = 0; column < columns_; ++column)
            setArea(
                quarter(column, row), {float(column) * TILE / 2, float(row) * TILE / 2, TILE / 2, TILE / 2});
}

void CBattleDangerAreaMesh::ApplyDangerArea(int w, int h, const std::vector<std::vector<bool>>& danger) {
    const auto isDanger = [&](int x, int y) {
        return x >= 0 && y >= 0 && x < w && y < h && danger[size_t(y)][size_t(x)];
    };
    for (int row = 0; row < h * 2; ++row)
        for (int column = 0; column < w * 2; ++column) {
            const int x = column / 2, y = row / 2, right = column % 2, up = row % 2;
            const int sideX = right ? x + 1 : x - 1, sideY = up ? y + 1 : y - 1;
            const auto quad = quarter(column, row);
            for (MeshRenderer::Vertex& corner : quad) corner.color.a = isDanger(x, y) ? 1 : 0;
            setUv(
                quad, dangerPart(right, up, isDanger(sideX, y), isDanger(x, sideY), isDanger(sideX, sideY)));
        }
    object().get<MeshRenderer>()->repaint();
}
