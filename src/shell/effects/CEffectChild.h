// Stands on an effect's object: the effect holds itself between these frames. No scene of the game uses it yet.
#pragma once

#include "engine/Component.h"

class CEffectChild : public engine::Component {
public:
    int loopStart = 0, loopEnd = 0;
    REFLECT(CEffectChild, loopStart, loopEnd)
};
