/*
 * Reads and changes one slot of a deck directly in CSave, with no state beyond the deck's type,
 * its index and the slot's. cardIds and equipIds run in parallel: the same index gives a unit and
 * what it wears.
 */
#include "deck/DeckRules.h"

#include "shell/lists/IconNode.h"
#include "state/CSave.h"

namespace {

constexpr const char* EMPTY = "0";

} // namespace

std::shared_ptr<CSaveCard> DeckSlot::unit() const {
    const CSaveSingleDeck* const all = CSave::I()->getDeck(type, deck);
    if (!all || slot < 0 || slot >= int(all->cardIds.size())) return nullptr;
    const std::string& id = all->cardIds[size_t(slot)];
    const auto owned = CSave::I()->getCardData(id);
    // An id that the player does not own is looked up among the dummy cards.
    return owned ? owned : CSave::I()->getDummyCardData(id);
}

void DeckSlot::place(const std::string& cardId) const {
    CSave& save = *CSave::I();
    const CSaveSingleDeck* const all = save.getDeck(type, deck);
    if (!all || slot < 0 || slot >= int(all->cardIds.size())) return;
    if (cardId == IconNode::REMOVE) return save.ChangeDeckFrame(deck, type, slot, EMPTY);

    // Negative when the unit is not in this deck yet.
    const int from = save.getDeckFrameNum(cardId, type, deck);
    std::string brought = EMPTY;
    if (from >= 0) {
        brought = all->equipIds[size_t(from)];
        // Copied, since the calls below change these slots. If A with a sword is in slot 0 and B
        // with a bow in slot 2, placing B at 0 puts A and the sword in 2, then B and the bow in 0.
        const std::string unitHere = all->cardIds[size_t(slot)], wornHere = all->equipIds[size_t(slot)];
        save.ChangeDeckFrame(deck, type, from, unitHere);
        save.ChangeDeckEquip(deck, type, from, wornHere);
    }
    save.ChangeDeckFrame(deck, type, slot, cardId);
    save.ChangeDeckEquip(deck, type, slot, brought);
}

void DeckSlot::equip(const std::string& equipId) const {
    CSave& save = *CSave::I();
    if (equipId == IconNode::REMOVE) return save.ChangeDeckEquip(deck, type, slot, EMPTY);
    // The other slot is cleared before this one gets the piece.
    if (isWornByAnother(equipId))
        save.ChangeDeckEquip(deck, type, save.getEquipFrameNum(equipId, type, deck), EMPTY);
    save.ChangeDeckEquip(deck, type, slot, equipId);
}

bool DeckSlot::isWornByAnother(const std::string& equipId) const {
    const int wearer = CSave::I()->getEquipFrameNum(equipId, type, deck);
    return wearer >= 0 && wearer != slot;
}

void renameDeck(DECK_TYPE type, int deck, const std::string& name) {
    CSave::I()->ChangeDeckName(deck, type, name.empty() ? "部隊" + std::to_string(deck + 1) : name);
}
