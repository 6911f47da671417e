/*
 * Reads and fills the support deck's slot for one element, with CSave as the only store. CSave
 * takes records here and not ids, so ids are looked up first, and the "remove" record is passed to
 * empty a slot.
 */
#include "deck/SupportSlot.h"

#include "data/CData.h"
#include "data/Unit.h"
#include "state/CSave.h"

std::shared_ptr<CSaveCard> SupportSlot::unit() const {
    const auto slot = CSave::I()->GetSupportDeck(element_);
    return slot ? CSave::I()->getCardData(slot->cardId) : nullptr;
}

std::shared_ptr<CSaveEquip> SupportSlot::equipment() const {
    const auto slot = CSave::I()->GetSupportDeck(element_);
    return slot ? CSave::I()->getEquipData(slot->equipId) : nullptr;
}

// A fire unit may stand in FIRE and in ALL, but not in WOOD. One that the tables don't know may
// stand nowhere.
bool SupportSlot::takes(const CSaveCard& card) const {
    const CTCharacter* const unit = CData::I()->getCharacterData(card.tid);
    return unit && (element_ == Element::ALL || unit->element == element_);
}

void SupportSlot::place(const std::string& cardId) const {
    CSave& save = *CSave::I();
    const auto none = removeEntry<CSaveCard>();
    if (cardId == IconNode::REMOVE) return save.SetSupportDeck(none.get(), element_);
    const auto card = save.getCardData(cardId);
    const auto before = save.GetSupportFrame(card.get());
    // Emptied first, so that the unit is not lent twice: one that moves from FIRE to ALL leaves
    // FIRE empty.
    if (before && before->element != element_) save.SetSupportDeck(none.get(), before->element);
    save.SetSupportDeck(card.get(), element_);
}

void SupportSlot::equip(const std::string& equipId) const {
    CSave& save = *CSave::I();
    const auto none = removeEntry<CSaveEquip>();
    if (equipId == IconNode::REMOVE) return save.SetSupportDeckEquip(none.get(), element_);
    const auto piece = save.getEquipData(equipId);
    // The other slot keeps its unit and loses only the piece.
    if (isWornByAnother(equipId))
        save.SetSupportDeckEquip(none.get(), save.GetEquippedSupportFrame(piece.get())->element);
    save.SetSupportDeckEquip(piece.get(), element_);
}

bool SupportSlot::isWornByAnother(const std::string& equipId) const {
    const auto wearer = CSave::I()->GetEquippedSupportFrame(CSave::I()->getEquipData(equipId).get());
    return wearer && wearer->element != element_;
}
