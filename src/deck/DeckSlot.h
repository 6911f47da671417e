// A slot of one of the player's decks. All changes are made in CSave, and are sent when the screen that edits the
// deck is left.
#pragma once

#include "data/Enums.h"
#include "deck/UnitSlot.h"

class DeckSlot : public UnitSlot {
public:
    // The leader's slot is 0.
    DeckSlot(DECK_TYPE type, int deckIndex, int slot) : type_(type), deck_(deckIndex), slot_(slot) {}

    std::shared_ptr<CSaveCard> unit() const override; // it may be the tutorial's guest
    std::shared_ptr<CSaveEquip> equipment() const override;

    // One that stands in another slot changes places with the unit here, and each keeps its equipment; one
    // from outside of the deck comes without any.
    void place(const std::string& cardId) const override;
    void equip(const std::string& equipId) const override;
    bool isWornByAnother(const std::string& equipId) const override;

private:
    DECK_TYPE type_;
    int deck_, slot_;
};
