// Places its active children one below the other and takes the height that they need.
#pragma once

#include "engine/Component.h"

namespace engine {

class Column : public Component {
public:
    float spacing = 0;
    float top = 0, bottom = 0; // kept free before the first child and after the last one

    // Now; it also happens at the end of each frame.
    void arrange();
    void lateFrame() override { arrange(); }
    REFLECT(Column, spacing, top, bottom)
};

} // namespace engine
