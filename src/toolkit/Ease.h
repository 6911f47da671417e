#pragma once

#include <string_view>

namespace Vel {

// How a move spreads over its time.
enum class Ease {
    LINEAR,
    SIN_IN,
    SIN_OUT,
    SIN_INOUT,
    QUAD_IN,
    QUAD_OUT,
    QUAD_INOUT,
    CUBE_IN,
    CUBE_OUT,
    CUBE_INOUT,
    QUART_IN,
    QUART_OUT,
    QUART_INOUT,
    ELASTIC_IN,
    ELASTIC_OUT,
    BACK_IN,
    BACK_OUT,
    BACK_INOUT,
    BOUNCE_IN,
    BOUNCE_OUT,
    BOUNCE_INOUT,
};

namespace ActionEase {

// The progress, from 0 to 1, after t of `time` seconds. Back and elastic curves leave that range on their
// way.
float EaseFunc(Ease ease, float t, float time);

// The shape of the bounce curves: three hops, each lower, that end at 1.
float _bounce(float _t);

} // namespace ActionEase

namespace C {

// "easeInSine" and its like; LINEAR for any other name, which is logged.
Ease EaseByName(std::string_view name);

} // namespace C

} // namespace Vel
