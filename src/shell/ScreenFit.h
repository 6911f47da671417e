// Fit the world to the screen as canvases are fitted: the whole design stays visible, as large as it can be.
#pragma once

#include "engine/Component.h"

// Beside a camera: one unit covers 100 pixels of the screen.
class ScreenCamera : public engine::Component {
public:
    void created() override { frame(); }
    void frame() override;
    REFLECT(ScreenCamera)
};

// Above all that such a camera shows: scales it, so that 7.5 × 13.34 units are the design.
class ScreenInner : public engine::Component {
public:
    void created() override { frame(); }
    void frame() override;
    REFLECT(ScreenInner)
};
