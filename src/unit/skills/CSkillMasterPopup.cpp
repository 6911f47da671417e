/*
 * Looks up what the skill costs this unit, lets the material slots and the price bar draw it, and
 * derives the button and the warning from what these two report.
 */
#include "unit/skills/CSkillMasterPopup.h"

#include "data/CData.h"
#include "data/Unit.h"
#include "state/CSave.h"

void CSkillMasterPopup::SetInformation(
    const CSaveCard& card, const std::string& skillId, engine::Callback<void()> decideCallback) {
    decided_ = std::move(decideCallback);
    const CTCharacter* const unit = CData::I()->getCharacterData(card.tid);
    const CTCharacterSkill* const needs = unit ? CData::I()->getCharacterSkill(unit->cId2, skillId) : nullptr;

    const bool hasAll = showMaterials(Items, needs ? needs->material : std::vector<CTMaterial>());
    // Without a row of needs the price bar is not filled and this is false, which keeps the button
    // off.
    const bool canPay = needs && Money->show(CSave::I()->getOd(), needs->money);
    Money->object().setActive(needs);
    DecideButton->setInteractable(hasAll && canPay);

    Warning->text = unit ? "素材が足りません" : "習得できません";
    const bool isWarned = !unit || (needs && !(hasAll && canPay));
    Warning->object().setActive(isWarned);
    conf->object().setActive(!isWarned);
}
