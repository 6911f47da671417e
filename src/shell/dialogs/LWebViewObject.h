// A web page on a popup's window: it fills the rectangle of its object on a screen of any shape.
#pragma once

#include "engine/web/WebView.h"

class LWebViewObject : public engine::WebView {
public:
    // Distances from the device's edges, in its pixels.
    struct Margins {
        int left, top, right, bottom;
        bool operator==(const Margins&) const = default;
    };
    // For a rectangle of the design, seen from its middle.
    static Margins fit(engine::Rect area, engine::Vec2 device);

    void created() override { fit(); }
    void frame() override; // follows its window while that pops up
    REFLECT(LWebViewObject)

private:
    Margins margins_{-1, -1, -1, -1};
    void fit();
};
