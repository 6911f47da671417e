#include "deck/DeckNameField.h"

#include "deck/DeckRules.h"
#include "state/CSave.h"

void openDeckName(engine::InputField& field, DECK_TYPE type, int deck) {
    const CSaveSingleDeck* const shown = CSave::I()->getDeck(type, deck);
    field.object().setActive(true);
    field.setText(shown ? shown->name : "");
    field.focus();
}

void takeDeckName(engine::InputField& field, DECK_TYPE type, int deck) {
    renameDeck(type, deck, field.text());
    field.object().setActive(false);
}
