#pragma once

#include "engine/Component.h"

// Keeps an object as solid as its parent.
class FollowParentOpacity : public engine::Component {
public:
    void frame() override;
    REFLECT(FollowParentOpacity)
};
