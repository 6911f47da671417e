/*
 * Hands the vertices to the brush as tinted quads, four at a time, and leaves out what has no
 * alpha.
 */
#include "engine/draw/MeshRenderer.h"

#include "engine/draw/Brush.h"

namespace engine {

void MeshRenderer::paint(Brush& brush) {
    if (color->a <= 0) return;
    brush.setTexture(texture.get().get());
    // Vertices that don't fill a last quad are ignored: of six, the first four are drawn.
    for (size_t i = 0; i + 3 < vertices.size(); i += 4) {
        const Vertex* v = &vertices[i];
        if (v[0].color.a + v[1].color.a + v[2].color.a + v[3].color.a <= 0) continue;
        const Color tint = color;
        brush.quad({v[0].position, v[1].position, v[2].position, v[3].position},
            {v[0].uv, v[1].uv, v[2].uv, v[3].uv},
            {v[0].color * tint, v[1].color * tint, v[2].color * tint, v[3].color * tint});
    }
}

} // namespace engine
