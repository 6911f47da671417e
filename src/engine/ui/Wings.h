// Keeps what waits beside a phone's picture out of wider windows, too: it comes from there and leaves to there. Its
// position stays what a phone's would be; its anchor moves instead. Its parent needs some width for that.
#pragma once

#include "engine/draw/Canvas.h"

#include <algorithm>
#include <cmath>

namespace engine {

class Wings : public Component {
public:
    void created() override { lateFrame(); }
    void lateFrame() override {
        constexpr float edge = Canvas::design.x / 2, way = 300; // so far beside it nothing shows
        const float x = object().position().x, outside = std::clamp((std::abs(x) - edge) / way, 0.f, 1.f);
        const float anchor =
            0.5f + std::copysign(outside * Canvas::spare().x / 2 / object().parent()->size().x, x);
        if (anchor != object().anchorMin().x) object().setAnchors({anchor, 0.5f}, {anchor, 0.5f});
    }
    REFLECT(Wings)
};

} // namespace engine
