#pragma once

#include "engine/Object.h"

// Moves an object, and if wanted all below it, to a drawing layer. Nothing happens for no object.
inline void SetLayer(engine::Object* object, int layerNo, bool needSetChildrens) {
    if (!object) return;
    if (needSetChildrens)
        object->setLayerOfTree(layerNo);
    else
        object->setLayer(layerNo);
}
