// How units and equipment move between the slots of a deck. All changes are made in CSave, and are sent when
// the screen that edits the deck is left.
#pragma once

#include "data/Enums.h"

#include <memory>
#include <string>

struct CSaveCard;

struct DeckSlot {
    DECK_TYPE type;
    int deck; // its index
    int slot; // the leader's is 0

    std::shared_ptr<CSaveCard> unit() const; // none when it is empty; it may be the tutorial's guest

    // Puts the unit here. One that stands in another slot changes places with the unit here, and each keeps
    // its equipment; one from outside of the deck comes without any. The unit "remove" empties the slot.
    void place(const std::string& cardId) const;

    // Gives the piece to the unit here, and takes it off another one in this deck. "remove" takes off what
    // the unit wears.
    void equip(const std::string& equipId) const;
    // Whether another unit of this deck wears it.
    bool isWornByAnother(const std::string& equipId) const;
};

// An empty name becomes that of a new deck.
void renameDeck(DECK_TYPE type, int deck, const std::string& name);
