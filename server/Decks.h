#pragma once
#include "Operation.h"

// Stores the decks that a request carries ("decks", "activeIndex", "activeArenaIndex"). Refuses units and
// equipment that the player doesn't own, or that stand twice in a deck.
void storeDecks(Call& call);
