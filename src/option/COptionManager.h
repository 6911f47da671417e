// The options menu.
#pragma once

#include "engine/Component.h"
#include "shell/scenes/IInnerManagerReciever.h"

// Does nothing until the inner scene reports that it is active.
class COptionManager : public engine::Component, public IInnerManagerReciever {
public:
    void onSceneActiveAfter() override;
    REFLECT(COptionManager)
};
