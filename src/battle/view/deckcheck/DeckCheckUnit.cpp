/*
 * Shows the parts common to both sides and remembers the unit, so that a later tap can open its
 * details. Until show() has run, Select() does nothing.
 */
#include "battle/view/deckcheck/DeckCheckUnit.h"

#include "battle/field/CBattleResource.h"
#include "net/CResource.h"
#include "shell/dialogs/CUnitDetail.h"
#include "shell/overlay/COverlayManager.h"
#include "toolkit/Parts.h"

void DeckCheckUnit::show(CBattleUnitBase& unit, float gaugeWidth) {
    unit_ = &unit;
    parts::setPicture(object(), "icon", CResource::I()->getFloatCharaIcon(unit.resourceId));
    // The picture is that of the turns left: a wait of 5 with a count of 2 asks for 3.
    parts::setPicture(object(), "mystery",
        unit.mysterySkill() && CBattleResource::I()
            ? CBattleResource::I()->getMysteryCountSprite(unit.mysteryWait() - unit.mystery_count())
            : nullptr);
    parts::write(object(), "hp", std::to_string(unit.hp));
    // With 50 of 200 hit points, a gauge of 87 becomes 21.75 wide.
    parts::setWidth(object(), "gauge", float(unit.hp) * gaugeWidth / float(unit.maxhp()));
}

void DeckCheckUnit::Select() {
    engine::Object* const details =
        unit_ ? COverlayManager::I()->showTemplateInModal(UnitDetailTemplate, {}, true, true) : nullptr;
    if (details) details->get<CUnitDetail>()->setStatusAll(*unit_);
}
