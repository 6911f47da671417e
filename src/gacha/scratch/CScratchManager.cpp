/*
 * Shows the first sheet that the player can still scratch and leaves for the gacha page when there
 * is none. start picks the sheet and slides its card in; from then on the card is in charge and
 * calls leave when it is done.
 */
#include "gacha/scratch/CScratchManager.h"

#include "data/CData.h"
#include "engine/draw/Canvas.h"
#include "gacha/scratch/CScratch.h"
#include "net/CResource.h"
#include "shell/overlay/COverlayManager.h"
#include "shell/scenes/CSceneManager.h"
#include "state/CSave.h"
#include "toolkit/action/Tweens.h"

void CScratchManager::created() {
    engine::Newest<CScratchManager>::set(*this);
    COverlayManager::I()->hideBars(false);
    background->sprite = CResource::I()->getMainBGSprite("home");
}

void CScratchManager::start() {
    const std::string gachaId = CSceneManager::I()->getSceneParams()->text("gachaId", "0");
    const auto sheet = sheetToScratch();
    // The card is created beside the screen and then moves to the middle within half a second.
    const engine::Vec3 outside{engine::Canvas::slideWay(), 0};
    engine::Object* const card =
        sheet ? COverlayManager::I()->showTemplateInMain(ScratchOpener, outside, true, true) : nullptr;
    if (!card) return leave(gachaId);
    // Set first, since the card hands this id back to leave.
    card->get<CScratch>()->SetGachaId(gachaId);
    card->get<CScratch>()->ShowScratch(sheet->scratchId, true);
    runAction(Vel::MoveTo::create(card, {}, 0.5f, Vel::Ease::CUBE_OUT));
}

void CScratchManager::leave(const std::string& gachaId, bool toList) {
    CSceneManager& scenes = *CSceneManager::I();
    // gotFragments is only passed through, from this scene's parameters to the next.
    scenes.showScene("main_inner",
        sceneParams({{"startActiveName", std::string("gacha")}, {"gachaId", gachaId},
            {"gotFragments", scenes.getSceneParams()->number("gotFragments")}, {"toList", int(toList)}}));
}

std::shared_ptr<CSavePlayerScratch> sheetToScratch() {
    // Sheets without prizes in the tables are skipped, because ShowScratch would destroy their
    // card and leave the scene empty.
    for (const auto& sheet : CSave::I()->getPlayerScratchList())
        if (sheet->scratchCount > 0 && !CData::I()->getScratchInfo(sheet->scratchId).empty()) return sheet;
    return nullptr;
}
