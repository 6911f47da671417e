#pragma once

#include "engine/Component.h"

// "Enemy is thinking", with running dots.
class EnemyAITextRoutine : public engine::Component {
public:
    void frame() override;
    REFLECT(EnemyAITextRoutine)

private:
    float t = 0; // seconds
};
