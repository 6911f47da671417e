// The chance time of a scratch card, counted down: "9:05". Its child "frame", with a "Text" in it, shows only
// while the time runs.
#pragma once

#include "engine/Component.h"

#include <string>

class ChanceTime : public engine::Component {
public:
    void setSheet(const std::string& scratchId);

    void frame() override;
    REFLECT(ChanceTime)

private:
    void refresh();

    std::string scratchId_;
    float timeElapsed = 0;
};
