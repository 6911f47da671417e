#include "battle/field/CBattleDangerAreaMesh.h"

#include "engine/World.h"

#include <gtest/gtest.h>

namespace {

struct DangerAreaTest : testing::Test {
    engine::MeshRenderer& mesh = engine::Object::create("danger").add<engine::MeshRenderer>();
    CBattleDangerAreaMesh& area = mesh.object().add<CBattleDangerAreaMesh>();

    ~DangerAreaTest() override { engine::World::clear(); }

    // Rows from the top, as they are seen: for each quarter of a tile the piece of the texture that it shows.
    std::vector<std::string> pieces(int w, int h, const std::vector<std::vector<bool>>& danger) {
        area.init(w, h);
        area.ApplyDangerArea(w, h, danger);
        std::vector<std::string> rows(size_t(h * 2), std::string(size_t(w * 2), '.'));
        for (size_t first = 0; first < mesh.vertices.size(); first += 4) {
            const auto& corner = mesh.vertices[first];
            const int column = int(corner.position.x / 0.625f + 0.5f),
                      row = int(corner.position.y / 0.625f + 0.5f);
            const int u = int(corner.uv.x * 4), v = int(corner.uv.y * 6);
            if (corner.color.a == 0) continue;
            EXPECT_EQ(u % 2, column % 2);
            EXPECT_EQ(v % 2, row % 2);
            rows[size_t(h * 2 - 1 - row)][size_t(column)] = "1234wr"[v / 2 * 2 + u / 2];
        }
        return rows;
    }
    using Rows = std::vector<std::string>;
};

TEST_F(DangerAreaTest, HasEdgesAndCornersOfItsOwn) {
    EXPECT_EQ(pieces(2, 1, {{false, true}}), (Rows{"..ww", "..ww"}));
    EXPECT_EQ(pieces(2, 2, {{true, true}, {true, true}}), (Rows{"w34w", "3344", "1122", "w12w"}));
    EXPECT_EQ(pieces(2, 2, {{true, true}, {true, false}}), (Rows{"ww..", "34..", "1r4w", "w12w"}));
}

} // namespace
