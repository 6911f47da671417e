#include "shell/ScreenFit.h"

#include "data/CData.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"

#include <algorithm>

void ScreenCamera::frame() {
    if (auto* camera = object().get<engine::Camera>())
        camera->size = engine::Screen::size().y / 2 / CData::PIXEL_PER_UNIT;
}

void ScreenInner::frame() {
    const engine::Vec2 screen = engine::Screen::size();
    const float scale = std::min(screen.x / CData::DEFAULT_WIDTH, screen.y / CData::DEFAULT_HEIGHT);
    if (object().scale().x != scale) object().setScale({scale, scale, object().scale().z});
}
