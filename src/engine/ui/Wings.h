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
        const float width = std::max(1.f, object().parent()->size().x);
        const float anchor = 0.5f + std::copysign(outside * Canvas::spare().x / 2 / width, x);
        object().setAnchors({anchor, object().anchorMin().y}, {anchor, object().anchorMax().y});
    }
    REFLECT(Wings)
};

} // namespace engine
