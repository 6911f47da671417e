// An inner screen of shops that only knows the way back to the home page. No scene of the game uses it yet.
#pragma once

#include "engine/Newest.h"
#include "shell/scenes/IInnerManagerReciever.h"
#include "toolkit/action/Action.h"

class CShopMenuManager : public Vel::Action, public IInnerManagerReciever {
public:
    // The newest one.
    static CShopMenuManager* I() { return engine::Newest<CShopMenuManager>::get(); }

    void created() override;
    void onSceneActiveAfter() override;
    REFLECT(CShopMenuManager)
};
