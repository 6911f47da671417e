// One of the four pictures that lie over the whole window, such as drifting clouds.
#pragma once

#include "engine/draw/MeshRenderer.h"

class CBattleMapchipEffectLayer : public engine::Component {
public:
    int index = 0; // 1 pulses, 3 slides, the others rest

    void init(engine::TexturePtr texture);

    void frame() override;
    REFLECT(CBattleMapchipEffectLayer, index)

private:
    float m_fTimer = 0;
};
