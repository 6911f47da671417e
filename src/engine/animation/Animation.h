// Sprite animations: pictures cut from textures, joined in a tree of parts, and moved by keys. A file holds
// all animations of one figure or effect:
//
//     {
//       "textures": [
//         { "image": "figures/crate", "cells": {
//             "lid": [0, 0, 120, 60, 60, 50],
//             "box": [0, 60, 120, 100, 60, 90] } }
//       ],
//       "parts": [
//         { "name": "all", "children": [
//             { "name": "box", "cell": "box" },
//             { "name": "lid", "cell": "lid", "at": [0, 80] },
//             { "name": "glow", "cell": "lid", "at": [0, 80], "alpha": 0, "add": true } ] }
//       ],
//       "animations": [
//         { "name": "01_wait", "frames": 60, "keys": {
//             "lid": { "at": [[0, [0, 80]], [30, [0, 84], "inOut"], [60, [0, 80], "inOut"]] } } },
//         { "name": "08_damage", "frames": 20, "keys": {
//             "all": { "turn": [[0, 0], [4, 12, "out"], [20, 0, "back"]],
//                      "color": [[0, "#ff8080"], [20, "#ffffff"]] } } }
//       ]
//     }
//
// textures    Their order is the number by which the game puts another texture in a figure's place. A cell is
//             [left, top, width, height, x, y] in pixels of its picture, counted from the upper left; (x, y)
//             is the joint, counted from the cell's own upper left. All cells of a file have names of their
//             own.
// parts       Drawn in this order, a part before its children. Each of these may be missing:
//               cell    what it shows
//               at      [x, y], the joint seen from the parent's; y upwards
//               turn    degrees, anticlockwise
//               scale   a number or [x, y]
//               alpha   0 to 1
//               color   "#rrggbb", multiplied with the picture
//               add     true: it adds its light to what lies below
//             All but the cell work on the children too.
// animations  Counted from 0 in this order. The frames are counted from 0 too, 30 a second unless "fps" says
//             otherwise. What has no keys stays as the part says.
// keys        [frame, value] or [frame, value, way]: the value at that frame, and how it gets there from the
//             key before: linear; in (slowly at first); out (slowly at last); inOut; back (out, a little too
//             far and back); hold (all at once). A cell always changes at once; null shows nothing.
//
// One unit is one pixel. In the world, an object with the scale 0.01 above the player brings it to the
// measure of everything else.
#pragma once

#include "engine/FieldReader.h"
#include "engine/draw/Sprite.h"

#include <functional>

namespace engine {

class Animation;
using AnimationPtr = std::shared_ptr<const Animation>;

class Animation {
public:
    // A file of resources/animations, by its path there without extension, or one that was read under that
    // path and is still in use. One that is missing or broken gives one log line and none.
    static AnimationPtr named(std::string_view path);

    // Reads a file's text. Its pictures come from the caller; a missing one draws nothing.
    using FindTexture = std::function<TexturePtr(const std::string& image)>;
    static AnimationPtr read(std::string_view text, std::string_view path, const FindTexture& findTexture);

    // What a part looks like at a moment. All numbers in one row, so that keys can move any of them.
    enum Number { X, Y, Turn, ScaleX, ScaleY, Alpha, Red, Green, Blue, CellNumber, NumberCount };
    using Pose = std::array<float, NumberCount>;

    struct Cell {
        int texture;
        Rect pixels; // from the texture's upper left
        Vec2 joint;  // from the cell's upper left
    };
    struct Part {
        std::string name;
        int parent; // -1: none; always before its children
        bool additive;
        Pose pose;
    };
    enum class Way { linear, in, out, inOut, back, hold };
    REFLECT_NESTED_ENUM(Way, linear, in, out, inOut, back, hold)
    struct Key {
        float frame;
        Way way;
        std::array<float, 3> value;
    };
    struct Track {
        int part;
        Number first;
        int count;
        std::vector<Key> keys;
    };
    struct Clip {
        std::string name;
        int frames;
        float fps;
        std::vector<Track> tracks;
    };

    std::vector<TexturePtr> textures;
    std::vector<Cell> cells;
    std::vector<Part> parts;
    std::vector<Clip> clips;

    // -1 when missing.
    int indexOf(std::string_view clip) const;
    // All parts at a moment of a clip, in frames.
    std::vector<Pose> pose(const Clip& clip, float frame) const;
};

// By the path that Animation::named takes.
void readField(const Json& json, AnimationPtr& field, FieldReader& reader);

} // namespace engine
