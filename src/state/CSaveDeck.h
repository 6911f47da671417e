// The parties that the player fights with.
#pragma once

#include "data/Enums.h"
#include "state/RecordList.h"
#include "toolkit/DataRef.h"

// One party. Equipment belongs to the frame, not to the unit in it.
struct CSaveSingleDeck {
    DECK_TYPE type{};
    int index = 0;                     // the server's number for it
    std::vector<std::string> cardIds;  // by frame, the leader first; "0" for an empty one
    std::vector<std::string> equipIds; // by frame
    std::string name;
    bool isChanged = false; // here, and not sent yet

    // As requests carry it.
    Vel::DataRef ToDictionary() const;

    REFLECT(CSaveSingleDeck, type, index, cardIds, equipIds, name)
};

struct CSaveDeck {
    int activeIndex = 0;                                 // of the QUEST decks
    int activeArenaIndex = 0;                            // of the DEFENCE decks
    int startActiveIndex = 0, startActiveArenaIndex = 0; // as they arrived
    std::vector<std::shared_ptr<CSaveSingleDeck>> decks;

    // The same decks by their kind. A deck's index is its place there.
    Vel::OrderedMap<DECK_TYPE, std::vector<std::shared_ptr<CSaveSingleDeck>>> deck;

    void Update();

    REFLECT(CSaveDeck, activeIndex, activeArenaIndex, decks)
};
