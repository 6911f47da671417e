// The scene "scratch": the first card that has something to scratch, until all is scratched or its sheet can't
// be renewed. Then it leads back to the gacha "gachaId", its parameter; "gotFragments" goes back with it.
#pragma once

#include "engine/Newest.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/Template.h"
#include "state/PlayerRecords.h"
#include "toolkit/action/Action.h"

class CScratchManager : public Vel::Action {
public:
    // None outside of the scene.
    static CScratchManager* I() { return engine::Newest<CScratchManager>::get(); }

    // With `toList`, the list shows in any case; else the next card comes first.
    void leave(const std::string& gachaId, bool toList = false);

    engine::Template ScratchOpener;
    engine::Ref<engine::SpriteRenderer> background;

    void created() override;
    void start() override;
    REFLECT(CScratchManager, ScratchOpener, background)
};

// The first sheet with a scratch left, or none. Cards that are no longer there are passed by.
std::shared_ptr<CSavePlayerScratch> sheetToScratch();
