/*
 * Keeps a web page over its object's rectangle by turning that rectangle into margins in device
 * pixels. This is repeated each frame, but setMargins is called only when the result differs from
 * the last one.
 */
#include "shell/dialogs/LWebViewObject.h"

#include "data/CData.h"
#include "engine/draw/Screen.h"
#include "toolkit/Maths.h"

#include <algorithm>

LWebViewObject::Margins LWebViewObject::fit(engine::Rect area, engine::Vec2 device) {
    using Vel::C::round;
    const float sx = device.x / CData::DEFAULT_WIDTH, sy = device.y / CData::DEFAULT_HEIGHT;
    const float s = std::min(sx, sy);
    // What the design leaves free beside or above itself.
    const int mx = sx > sy ? round((device.x - sy * CData::DEFAULT_WIDTH) / 2) : 0;
    const int my = sx < sy ? round((device.y - sx * CData::DEFAULT_HEIGHT) / 2) : 0;

    const float left = CData::DEFAULT_WIDTH / 2 + area.x, bottom = CData::DEFAULT_HEIGHT / 2 + area.y;
    // Heights count upwards from the bottom edge. high still contains both free strips, so one my
    // is taken off below, while low contains none and gets one added.
    const int low = round(s * bottom), high = round(device.y - s * (bottom + area.h));
    return {mx + round(s * left), high - my, round(device.x - s * (left + area.w)) - mx, my + low};
}

void LWebViewObject::frame() {
    fit();
    WebView::frame();
}

void LWebViewObject::fit() {
    const engine::Rect rect = object().rect();
    const engine::Vec2 at = object().worldPosition().xy() + engine::Vec2{rect.x, rect.y};
    const Margins margins = fit({at.x, at.y, rect.w, rect.h}, engine::Screen::deviceSize());
    if (margins == margins_) return;
    margins_ = margins;
    setMargins(margins.left, margins.top, margins.right, margins.bottom);
}
