/*
 * Shows the unit and equipment that its owner hands in, and passes taps on up the object tree.
 * UpdateFrame() keeps the slot's number, and the button methods send it along so that the receiver
 * knows which slot is meant. Nothing in the deck is changed here.
 */
#include "deck/CDeckFrameNode.h"

#include "data/CData.h"
#include "data/Equip.h"
#include "data/Unit.h"
#include "deck/UnitView.h"
#include "state/CSave.h"
#include "toolkit/Parts.h"

void CDeckFrameNode::UpdateFrame(
    std::shared_ptr<CSaveCard> card, std::shared_ptr<CSaveEquip> equipment, int slot) {
    cardData = std::move(card);
    equipData = std::move(equipment);
    m_index = slot;

    const auto unit = CData::I()->getCharacterDataWithStatus(cardData.get());
    for (const char* part : {"equip", "Lv", "HP", "ATK", "DEF", "MDEF"})
        parts::show(object(), part, unit.has_value());
    // Each part is switched both ways, because the same node is used again when its slot is filled
    // or emptied.
    parts::show(object(), "empty", !unit);
    parts::show(object(), "sp_attack", unit && CSave::I()->IsSpAttackCard(cardData->tid));

    showUnitIcon(*object().find("character"), unit ? unit->id : "", UnitSelect);
    // The texts of an emptied slot keep their old values, but are hidden by now.
    if (!unit) return;

    const auto worn = CData::I()->getEquipDataWithStatus(equipData.get());
    // Without equipment a default CTEquip takes its place, so the lines below need no second case.
    const CTEquip bonus = worn.value_or(CTEquip());
    parts::setPicture(object(), "equip", wornIcon(bonus.id, unit->weapon));
    parts::write(object(), "Lv", "Lv." + std::to_string(cardData->level));
    parts::write(object(), "HP", withBonus(unit->hp, bonus.hp));
    parts::write(object(), "ATK", withBonus(unit->atk, bonus.atk));
    parts::write(object(), "DEF", withBonus(unit->def, bonus.def));
    parts::write(object(), "MDEF", withBonus(unit->mdef, bonus.mdef));
}

// DeckEditor, above the slot, has these operations.
void CDeckFrameNode::selectCharacter() {
    object().sendUp("SelectUnitFrame", m_index);
}

void CDeckFrameNode::selectEquip() {
    object().sendUp("SelectEquipFrame", m_index);
}

void CDeckFrameNode::showCardDetail() {
    object().sendUp("ShowUnitDetail", m_index);
}

void CDeckFrameNode::showEquipDetail() {
    object().sendUp("ShowEquipDetail", m_index);
}
