// The one texture of a map: below the quarters of its tiles, above the four pictures that lie over all of it.
#pragma once

#include "engine/draw/MeshRenderer.h"

constexpr int MAP_TEXTURE_SIZE = 2048;

// A part of it, in shares. Its edges lie half a pixel inwards, so that no neighbour shows through when it is
// drawn larger.
inline void setUv(std::span<engine::MeshRenderer::Vertex, 4> quad, engine::Rect part) {
    constexpr float HALF = 0.5f / MAP_TEXTURE_SIZE;
    const float left = part.x + HALF, right = part.x + part.w - HALF;
    const float bottom = part.y + HALF, top = part.y + part.h - HALF;
    quad[0].uv = {left, bottom};
    quad[1].uv = {right, bottom};
    quad[2].uv = {left, top};
    quad[3].uv = {right, top};
}

inline void setArea(std::span<engine::MeshRenderer::Vertex, 4> quad, engine::Rect area) {
    quad[0].position = {area.x, area.y};
    quad[1].position = {area.x + area.w, area.y};
    quad[2].position = {area.x, area.y + area.h};
    quad[3].position = {area.x + area.w, area.y + area.h};
}
