/*
 * Turns a moment within a move into its progress along a curve, and a curve's name into its Ease
 * value. EaseFunc divides t by time once, and small helpers shape that share. The power and back
 * curves end by flipping their start, 1 - f(1 - x), while the bounce is written as an ending and
 * flipped into a start.
 */
#include "toolkit/Ease.h"

#include "toolkit/Log.h"
#include "toolkit/Maths.h"

#include <algorithm>
#include <array>

namespace Vel {

namespace {

// The order must match that of Ease, because EaseByName casts the index found here: "easeInQuad"
// at 4 becomes QUAD_IN.
constexpr std::array<std::string_view, 21> NAMES = {
    "linear",
    "easeInSine",
    "easeOutSine",
    "easeInOutSine",
    "easeInQuad",
    "easeOutQuad",
    "easeInOutQuad",
    "easeInCubic",
    "easeOutCubic",
    "easeInOutCubic",
    "easeInQuart",
    "easeOutQuart",
    "easeInOutQuart",
    "easeInElastic",
    "easeOutElastic",
    "easeInBack",
    "easeOutBack",
    "easeInOutBack",
    "easeInBounce",
    "easeOutBounce",
    "easeInOutBounce",
};

constexpr float OVERSHOOT = 1.7f;
constexpr float OVERSHOOT_INOUT = 2.5f;

// Two full waves per unit of x, shifted by an eighth so that swing(0) is -1: ELASTIC_OUT thus sets
// out from 1 * -1 + 1 = 0.
float swing(float x) {
    return C::sin((x - 0.125f) * 2 * C::PI * 2);
}

float backIn(float x, float overshoot) {
    return x * x * ((overshoot + 1) * x - overshoot);
}

float power(float x, int exponent) {
    float result = x;
    while (--exponent > 0) result *= x;
    return result;
}

// A curve that ends as it begins: its first half speeds up, its second half mirrors that.
template <class In>
float inOut(float x, In in) {
    return x < 0.5f ? in(2 * x) / 2 : 1 - in(2 - 2 * x) / 2;
}

} // namespace

// Pieces of one parabola, raised so that neighbours meet at 1: at 4/11 the first gives 7.5625 *
// 16/121 = 1.
float ActionEase::_bounce(float _t) {
    const auto arc = [_t](float middle, float floor) {
        return 7.5625f * (_t - middle) * (_t - middle) + floor;
    };
    if (_t < 0.36363637f) return arc(0, 0);
    if (_t < 0.72727275f) return arc(0.54545456f, 0.75f);
    if (_t < 0.90909094f) return arc(0.8181818f, 0.9375f);
    return arc(0.95454544f, 0.984375f);
}

float ActionEase::EaseFunc(Ease ease, float t, float time) {
    const float x = t / time;
    const auto powerInOut = [x](int exponent) {
        return inOut(x, [=](float half) { return power(half, exponent); });
    };
    switch (ease) {
    case Ease::LINEAR: break;
    case Ease::SIN_IN: return 1 - C::cos(x * C::PI / 2);
    case Ease::SIN_OUT: return C::sin(x * C::PI / 2);
    case Ease::SIN_INOUT: return (1 - C::cos(x * C::PI)) / 2;
    case Ease::QUAD_IN: return power(x, 2);
    case Ease::QUAD_OUT: return 1 - power(1 - x, 2);
    case Ease::QUAD_INOUT: return powerInOut(2);
    case Ease::CUBE_IN: return power(x, 3);
    case Ease::CUBE_OUT: return 1 - power(1 - x, 3);
    case Ease::CUBE_INOUT: return powerInOut(3);
    case Ease::QUART_IN: return power(x, 4);
    case Ease::QUART_OUT: return 1 - power(1 - x, 4);
    case Ease::QUART_INOUT: return powerInOut(4);
    // The formula alone would give 2^-10 instead of 0 at the start, so both ends are returned
    // exactly.
    case Ease::ELASTIC_IN: return x == 0 || x == 1 ? x : -C::pow(2, 10 * (x - 1)) * swing(x - 1);
    case Ease::ELASTIC_OUT: return x == 0 || x == 1 ? x : C::pow(2, -10 * x) * swing(x) + 1;
    case Ease::BACK_IN: return backIn(x, OVERSHOOT);
    case Ease::BACK_OUT: return 1 - backIn(1 - x, OVERSHOOT);
    case Ease::BACK_INOUT: return inOut(x, [](float half) { return backIn(half, OVERSHOOT_INOUT); });
    case Ease::BOUNCE_IN: return 1 - _bounce(1 - x);
    case Ease::BOUNCE_OUT: return _bounce(x);
    case Ease::BOUNCE_INOUT: return inOut(x, [](float half) { return 1 - _bounce(1 - half); });
    }
    return x;
}

// The comparison is exact, so a name in another case also ends as LINEAR.
Ease C::EaseByName(std::string_view name) {
    const auto found = std::find(NAMES.begin(), NAMES.end(), name);
    if (found != NAMES.end()) return static_cast<Ease>(found - NAMES.begin());
    LOG_E("no easing curve is named \"" + std::string(name) + "\"");
    return Ease::LINEAR;
}

} // namespace Vel
