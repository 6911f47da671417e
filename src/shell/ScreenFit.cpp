/*
 * Fits a camera and the objects it shows to the screen anew in each frame, so a resize needs no
 * event.
 */
#include "shell/ScreenFit.h"

#include "data/CData.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Canvas.h"
#include "engine/draw/Screen.h"

void ScreenCamera::frame() {
    if (auto* camera = object().get<engine::Camera>())
        camera->size = engine::Screen::size().y / 2 / CData::PIXEL_PER_UNIT;
}

void ScreenInner::frame() {
    const float scale = engine::Canvas::scaleFor(engine::Screen::size());
    // Written only on a change.
    if (object().scale().x != scale) object().setScale({scale, scale, object().scale().z});
}
