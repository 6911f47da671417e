// Places its active children one below the other and takes the height that they need.
#pragma once

#include "engine/Component.h"

namespace engine {

class Column : public Component {
public:
    float spacing = 0;
    // Kept free after the last child.
    float bottom = 0;

    // Now; it also happens at the end of each frame.
    void arrange();
    void lateFrame() override { arrange(); }
    REFLECT(Column, spacing, bottom)
};

} // namespace engine
