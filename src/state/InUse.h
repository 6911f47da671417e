// Whether a piece of equipment is worn, in a deck or by a unit that the player lends. Such a piece is neither
// sold nor used up.
#pragma once

#include "state/CSave.h"

inline bool isInUse(const CSaveEquip& piece) {
    return CSave::I()->IsEquippedEquip(piece) || CSave::I()->isInSupportDeck(&piece);
}
