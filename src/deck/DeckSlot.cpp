/*
 * Reads and fills one slot of a deck through CSave, which keeps the deck's unit ids and equipment
 * ids in two lists with the same index. Nothing is cached here, so each call sees the deck as
 * CSave has it at that moment. The id "0" is written where a slot has to end up empty.
 */
#include "deck/DeckSlot.h"

#include "shell/lists/IconNode.h"
#include "state/CSave.h"

namespace {

constexpr const char* EMPTY = "0";

} // namespace

std::shared_ptr<CSaveCard> DeckSlot::unit() const {
    const CSaveSingleDeck* const all = CSave::I()->getDeck(type_, deck_);
    if (!all || slot_ < 0 || slot_ >= int(all->cardIds.size())) return nullptr;
    const std::string& id = all->cardIds[size_t(slot_)];
    // A guest is not among the owned cards, so the dummies are asked second.
    const auto owned = CSave::I()->getCardData(id);
    return owned ? owned : CSave::I()->getDummyCardData(id);
}

std::shared_ptr<CSaveEquip> DeckSlot::equipment() const {
    return CSave::I()->getCardEquip(deck_, type_, slot_);
}

void DeckSlot::place(const std::string& cardId) const {
    CSave& save = *CSave::I();
    const CSaveSingleDeck* const all = save.getDeck(type_, deck_);
    if (!all || slot_ < 0 || slot_ >= int(all->cardIds.size())) return;
    if (cardId == IconNode::REMOVE) return save.ChangeDeckFrame(deck_, type_, slot_, EMPTY);

    const int from = save.getDeckFrameNum(cardId, type_, deck_);
    std::string brought = EMPTY;
    if (from >= 0) {
        brought = all->equipIds[size_t(from)];
        // Copied, since the calls below write to the same deck. With A in slot 1 and B in slot 3,
        // placing B into 1 first writes A and its piece into 3, then B and its piece into 1.
        const std::string unitHere = all->cardIds[size_t(slot_)], wornHere = all->equipIds[size_t(slot_)];
        save.ChangeDeckFrame(deck_, type_, from, unitHere);
        save.ChangeDeckEquip(deck_, type_, from, wornHere);
    }
    save.ChangeDeckFrame(deck_, type_, slot_, cardId);
    save.ChangeDeckEquip(deck_, type_, slot_, brought);
}

void DeckSlot::equip(const std::string& equipId) const {
    CSave& save = *CSave::I();
    if (equipId == IconNode::REMOVE) return save.ChangeDeckEquip(deck_, type_, slot_, EMPTY);
    // Taken off the other unit first, so that the piece is not worn twice.
    if (isWornByAnother(equipId))
        save.ChangeDeckEquip(deck_, type_, save.getEquipFrameNum(equipId, type_, deck_), EMPTY);
    save.ChangeDeckEquip(deck_, type_, slot_, equipId);
}

bool DeckSlot::isWornByAnother(const std::string& equipId) const {
    const int wearer = CSave::I()->getEquipFrameNum(equipId, type_, deck_);
    return wearer >= 0 && wearer != slot_;
}
