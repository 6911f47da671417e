/*
 * Collects the decks flagged as changed, together with the active indices, in the form in which
 * requests send them.
 */
#include "net/operations/Decks.h"

#include "state/CSave.h"

namespace Decks {

Changes changes() {
    const CSave& save = *CSave::I();
    auto changed = std::make_shared<Vel::DataStore>();
    int place = 0; // counts on from one kind to the next
    for (const DECK_TYPE type : {DECK_TYPE::QUEST, DECK_TYPE::DEFENCE, DECK_TYPE::ARENA}) {
        const auto* decks = save.getDeck().deck.find(type);
        if (!decks) continue;
        for (const auto& deck : *decks) {
            // Unchanged decks use up a number too: after five quest decks, the second defence deck
            // goes under "6".
            if (deck->isChanged) changed->set(std::to_string(place), deck->ToDictionary());
            ++place;
        }
    }
    const bool isChanged = save.IsActiveDeckChanged();
    return {changed, isChanged ? save.GetActiveDeckIndex(DECK_TYPE::QUEST) : -1,
        isChanged ? save.GetActiveDeckIndex(DECK_TYPE::DEFENCE) : -1};
}

} // namespace Decks
