// Scales a part of the world so that the whole design of 750 × 1334 pixels fits into the screen, covers it,
// or is as high as it.
#pragma once

#include "engine/draw/Canvas.h"
#include "engine/draw/Screen.h"

#include <algorithm>

class ScreenInner : public engine::Component {
public:
    bool covers = false;      // for backgrounds: nothing of the screen stays free
    bool fillsHeight = false; // what stands between header and footer keeps its distance to both

    void created() override { frame(); }
    void frame() override {
        const engine::Vec2 screen = engine::Screen::size(), design = engine::Canvas::design;
        const auto [least, most] = std::minmax({screen.x / design.x, screen.y / design.y});
        float scale = fillsHeight ? screen.y / design.y : covers ? most : least;
        for (const engine::Object* outer = object().parent(); outer; outer = outer->parent())
            scale /= outer->scale().x; // it may lie within another one
        object().setScale({scale, scale, object().scale().z});
    }
    REFLECT(ScreenInner, covers, fillsHeight)
};
