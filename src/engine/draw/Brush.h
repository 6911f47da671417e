// What drawables paint with: it takes rectangles of an object's space to the screen.
#pragma once

#include "engine/draw/Sprite.h"
#include "engine/draw/Texture.h"
#include "engine/draw/View.h"

#include <SDL_render.h>

namespace engine {

class Brush {
public:
    // What follows is painted at the place of an object with this matrix, with this opacity.
    void moveTo(const Matrix& matrix, const View& view, float alpha);

    // What follows is cut from this texture; none: plain colour.
    void setTexture(Texture* texture);
    void setTexture(const Texture::OnCard& place);
    // Whether it can be painted now, or comes later.
    bool has(Texture& texture);
    // Something of the object comes later, so it has to be painted again.
    bool isIncomplete = false;
    // What follows adds its light instead of covering.
    bool additive = false;

    // Part of the texture in shares of its size, from its lower left.
    void rect(Rect area, Rect uv, Color color);
    // Lower left, lower right, upper left, upper right.
    void quad(const Vec2 (&corners)[4], const Vec2 (&uvs)[4], const Color (&colors)[4]);
    // The same as rect(), with the area in pixels of the screen.
    void pixelRect(Rect pixels, Rect uv, Color color);

    // A sprite over an area; its borders keep their size, at so many units for each of its pixels.
    void sprite(const Sprite& sprite, Rect area, float pixelSize, Color color);

    // Pixels of the screen for each unit of the object, upwards; and for each unit of the view.
    float scale() const { return scale_; }
    float viewScale() const { return viewScale_; }
    // Neither turned nor mirrored: its pixels can be made to match those of the screen.
    bool isUpright() const { return x_.x > 0 && x_.y == 0 && y_.x == 0 && y_.y < 0; }
    // In pixels of the screen, from its upper left as the card wants it.
    Vec2 toPixels(Vec2 point) const { return x_ * point.x + y_ * point.y + origin_; }

    // Painted so far: four vertices for each rectangle, cut into runs of one object and one texture.
    struct Run {
        SDL_Texture* texture;
        int first;
    };
    std::vector<SDL_Vertex> vertices;
    std::vector<Run> runs;
    void clear();

private:
    SDL_Color tint(Color color) const;
    void add(Vec2 place, SDL_Color color, float u, float v) {
        vertices.push_back(
            {{place.x, place.y}, color, {uvCorner_.x + u * uvSize_.x, uvCorner_.y + v * uvSize_.y}});
    }

    Vec2 x_, y_, origin_, uvCorner_, uvSize_;
    float alpha_ = 1, scale_ = 1, viewScale_ = 1;
    int objectFirst_ = 0;
};

} // namespace engine
