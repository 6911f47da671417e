// Lets the camera on its object see the world at 100 screen pixels a unit, whatever the screen.
#pragma once

#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"

class ScreenCamera : public engine::Component {
public:
    void created() override { frame(); }
    void frame() override {
        if (auto* camera = object().get<engine::Camera>())
            camera->size = engine::Screen::size().y * 0.5f / 100;
    }
    REFLECT(ScreenCamera)
};
