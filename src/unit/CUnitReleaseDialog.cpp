/*
 * Shows what a unit's family costs in fragments, and lets the player decide only when the held
 * ones cover it.
 */
#include "unit/CUnitReleaseDialog.h"

#include "data/CData.h"
#include "data/Unit.h"

void CUnitReleaseDialog::SetInformation(
    const CTCharacter& character, engine::Callback<void()> decideCallback) {
    decided_ = std::move(decideCallback);
    const CTCharacterEvolution* const first = CData::I()->getCharacterEvolutionByDefault(character.cId2);
    const int needed = first ? first->releaseNum : 0;
    Fragment->showItem(character.cId2, needed); // a fragment has the id of its family
    // Without an evolution row needed is 0, which means no release is possible, not a free one.
    const bool isReady = needed != 0 && Fragment->isEnough();
    Warning->text = needed == 0 ? "解放できません"
                    : isReady   ? "キャラクターを解放しますか？"
                                : "素材が足りません";
    DecideButton->setInteractable(isReady);
}
