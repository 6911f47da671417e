/*
 * Starts the battle scene and drives it frame by frame, passing the work on to its parts.
 */
#include "battle/CBattleInnerManager.h"

#include "battle/view/CBattleFooter.h"
#include "battle/view/attack/CBattleController.h"
#include "net/CResource.h"

void CBattleInnerManager::created() {
    // From here on I() finds this battle, before start runs the set-up.
    engine::Newest<CBattleInnerManager>::set(*this);
    if (auto* resource = CResource::I()) resource->startReserveUnloadAsset();
}

void CBattleInnerManager::start() {
    battleController = object().get<CBattleController>();
    setUp.start();
}

void CBattleInnerManager::frame() {
    // Skips the base's frame as well as the turns, so Action's own work also stands still.
    if (pause.isOn()) return;
    Action::frame();
    turns.frame();
}

void CBattleInnerManager::clearSelection() {
    selection.ResetSelectAndTargetUnit();
    colors.ResetTileMovableColor();
}

void CBattleInnerManager::setTresure() {
    CBattleFooter::I()->setTreasureCount(++m_TresureCount);
}

void CBattleInnerManager::chengeChip(int layer, TilePos tile, int chipIndex) {
    if (makeMapChip) makeMapChip->changeChip(layer, tile, chipIndex);
}
