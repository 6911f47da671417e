// The player's deck changes as the requests carry them.
#pragma once

#include "toolkit/DataStore.h"

namespace Decks {

struct Changes {
    Vel::DataRef decks;                // those that changed, under their place among all decks
    int activeIndex, activeArenaIndex; // -1 while unchanged
};

Changes changes();

} // namespace Decks
