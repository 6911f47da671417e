// The picture of a round button, which is touched only within its circle.
#pragma once

#include "engine/draw/Image.h"

class StoryButtonCircle : public engine::Image {
public:
    int radius = 50; // in design pixels

    bool contains(engine::Vec2 point) const override { return point.length() < float(radius); }

    REFLECT(StoryButtonCircle, radius)
};
