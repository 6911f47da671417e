// The field that opens over a deck's name when the player changes it.
#pragma once

#include "data/Enums.h"
#include "engine/ui/InputField.h"

// Opens it, with the name that the deck has now.
void openDeckName(engine::InputField& field, DECK_TYPE type, int deck);

// Gives the deck the name that was written, or that of a new deck when there is none, and closes the field. Who
// shows the deck shows it anew.
void takeDeckName(engine::InputField& field, DECK_TYPE type, int deck);
