/*
 * Opens a text field with the deck's name and stores what it holds when it closes.
 */
#include "deck/DeckNameField.h"

#include "state/CSave.h"

void openDeckName(engine::InputField& field, DECK_TYPE type, int deck) {
    const CSaveSingleDeck* const shown = CSave::I()->getDeck(type, deck);
    field.object().setActive(true);
    field.setText(shown ? shown->name : "");
    field.focus();
}

void takeDeckName(engine::InputField& field, DECK_TYPE type, int deck) {
    const std::string& name = field.text();
    // The number is one above the index: deck 0 left empty becomes 部隊1.
    CSave::I()->ChangeDeckName(deck, type, name.empty() ? "部隊" + std::to_string(deck + 1) : name);
    field.object().setActive(false);
}
