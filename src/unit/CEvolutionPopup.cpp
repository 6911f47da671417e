/*
 * Shows the fragments and materials for a unit's next rarity, and lets the player decide once
 * these and the level suffice.
 */
#include "unit/CEvolutionPopup.h"

#include "data/CData.h"
#include "data/Unit.h"
#include "shell/scenes/CSceneManager.h"
#include "state/CSaveCard.h"

void CEvolutionPopup::start() {
    CSceneManager::I()->ShowFunctionalTutorialHelp(FUNCTIONAL_TUTORIAL_FLAG::EVOLUTION, false);
}

void CEvolutionPopup::SetInformation(const CSaveCard& card, engine::Callback<void()> decideCallback) {
    decided_ = std::move(decideCallback);
    const CTCharacter* const unit = CData::I()->getCharacterData(card.tid);
    const CTCharacterEvolution* const next =
        unit ? CData::I()->getCharacterEvolution(unit->cId2, unit->rarity) : nullptr;
    if (next)
        Fragment->showItem(unit->fragmentId, next->num);
    else
        Fragment->clear();
    // showMaterials stands first because && would skip it, and leave the slots unfilled, when the
    // fragments fall short.
    const bool hasAll =
        showMaterials(Items, next ? next->material : std::vector<CTMaterial>()) && Fragment->isEnough();

    const bool isReady = unit && hasAll && card.level >= card.maxLevel;
    // Missing materials go before a missing level: at level 39 of 40 the level is named only if
    // the materials are there.
    Warning->text = !unit ? "進化できません" : hasAll ? "レベルが足りません" : "素材が足りません";
    SubText->text = unit && !hasAll ? "キャラクタークエストで素材を集めよう！" : "";
    Warning->object().setActive(!isReady);
    SubText->object().setActive(!isReady);
    Conf->object().setActive(isReady);
    DecideButton->setInteractable(isReady);
}
