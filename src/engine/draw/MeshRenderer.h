// Quads of its own making, from one texture, in the world or on a canvas.
#pragma once

#include "engine/draw/Drawable.h"
#include "engine/draw/Sprite.h"

#include <vector>

namespace engine {

class MeshRenderer : public Drawable {
public:
    struct Vertex {
        Vec2 position;
        Vec2 uv; // 0 to 1, from the texture's lower left
        Color color;
    };

    // None: plain colour.
    Watched<TexturePtr> texture{changes_};

    // Four for each quad: lower left, lower right, upper left, upper right. Quads are drawn in order; those
    // without alpha cost nothing. Call repaint() after changing them.
    std::vector<Vertex> vertices;

    void paint(Brush& brush) override;

    REFLECT(MeshRenderer, texture)
};

} // namespace engine
