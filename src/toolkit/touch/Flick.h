#pragma once

#include "engine/Math.h"
#include "engine/Reflect.h"

#include <optional>

enum class FLICK { UP, LEFT, RIGHT, DOWN };
REFLECT_ENUM(FLICK, UP, LEFT, RIGHT, DOWN)

// Which way a movement flicks; none when it is too short. Sideways goes first.
constexpr std::optional<FLICK> flickOf(engine::Vec2 way) {
    constexpr float FLICK_LENGTH = 50;
    if (way.x > FLICK_LENGTH) return FLICK::RIGHT;
    if (way.x < -FLICK_LENGTH) return FLICK::LEFT;
    if (way.y > FLICK_LENGTH) return FLICK::UP;
    if (way.y < -FLICK_LENGTH) return FLICK::DOWN;
    return std::nullopt;
}
