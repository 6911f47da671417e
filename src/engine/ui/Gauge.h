// A bar whose width tells a share. Its pivot says from which side it grows.
#pragma once

#include "engine/Component.h"

namespace engine {

class Gauge : public Component {
public:
    // Its width when full; none written: the width that it has.
    float full = 0;
    // From 0 to 1; more counts as 1.
    void setRate(float rate);
    void created() override;
    REFLECT(Gauge, full)
};

} // namespace engine
