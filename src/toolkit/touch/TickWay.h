// How far a finger has come within a tick: so a quick stroke is as quick, however many frames the display shows.
#pragma once

#include "engine/Math.h"
#include "engine/Time.h"

#include <algorithm>

class TickWay {
public:
    // Takes the movement of a frame, and tells the sum.
    engine::Vec2 add(engine::Vec2 move) {
        const int64_t now = engine::Time::tickCount();
        if (now != tick_) {
            tick_ = now;
            way_ = {};
            span_ = 0;
        }
        way_ = way_ + move;
        span_ += engine::Time::ticks();
        return way_ * (1 / std::max(span_, 1.f)); // frames may last longer than a tick
    }

private:
    engine::Vec2 way_;
    float span_ = 0; // in ticks
    int64_t tick_ = 0;
};
