#pragma once

#include "engine/Math.h"

#include <cmath>
#include <limits>
#include <span>

// Single-precision maths. Results that an int cannot hold become the nearest one that it can.
namespace Vel::C {

constexpr float PI = 3.1415927f;

constexpr int toInt(double whole) {
    if (whole <= std::numeric_limits<int>::min()) return std::numeric_limits<int>::min();
    if (whole >= std::numeric_limits<int>::max()) return std::numeric_limits<int>::max();
    return whole == whole ? static_cast<int>(whole) : 0;
}

// A half goes to the even neighbour.
inline int round(float value) {
    return toInt(std::nearbyint(value));
}
inline int floor(float value) {
    return toInt(std::floor(value));
}
inline int floor(double value) {
    return toInt(std::floor(value));
}
inline int ceil(float value) {
    return toInt(std::ceil(value));
}

constexpr float min(float a, float b) {
    return b < a ? b : a;
}
constexpr float max(float a, float b) {
    return b > a ? b : a;
}
constexpr float clamp(float value, float min, float max) {
    return value < min ? min : value > max ? max : value;
}

inline float abs(float value) {
    return std::abs(value);
}
inline float sqrt(float value) {
    return std::sqrt(value);
}
inline float acos(float value) {
    return std::acos(value);
}
inline float cos(float value) {
    return std::cos(value);
}
inline float sin(float value) {
    return std::sin(value);
}
inline float atan2(float y, float x) {
    return std::atan2(y, x);
}
inline float pow(float val, float p) {
    return std::pow(val, p);
}

constexpr engine::Vec3 Vec2(float x, float y) {
    return {x, y, 0};
}
constexpr engine::Vec3 Vec3(float x, float y, float z) {
    return {x, y, z};
}
constexpr engine::Color Color(float r, float g, float b, float a) {
    return {r, g, b, a};
}
constexpr engine::Rect Rect(float x, float y, float w, float h) {
    return {x, y, w, h};
}

// Whether the point lies strictly inside a convex polygon.
bool collisionPolygon(engine::Vec2 point, std::span<const engine::Vec2> pos);

// How far the point lies from the edge's line, as a share of the edge's length.
float EdgePointLength(engine::Vec2 edge1, engine::Vec2 edge2, engine::Vec2 point);

} // namespace Vel::C
