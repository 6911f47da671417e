// The notices: what the game's makers tell the players. A jump to the notices that names no page leads here.
#pragma once

#include "engine/Newest.h"
#include "shell/scenes/IInnerManagerReciever.h"
#include "toolkit/action/Action.h"

class CNoticeManager : public Vel::Action, public IInnerManagerReciever {
public:
    // The newest one; none outside of the menu scene.
    static CNoticeManager* I() { return engine::Newest<CNoticeManager>::get(); }

    // Slides the panel in.
    void ShowNotice();

    void created() override;
    void onSceneActiveAfter() override;
    REFLECT(CNoticeManager)
};
