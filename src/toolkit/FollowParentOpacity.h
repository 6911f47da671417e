#pragma once

#include "engine/Component.h"

// Keeps an object as solid as its parent. No scene of the game uses it yet.
class FollowParentOpacity : public engine::Component {
public:
    void frame() override;
    REFLECT(FollowParentOpacity)
};
