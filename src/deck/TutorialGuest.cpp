#include "deck/TutorialGuest.h"

#include "data/CData.h"
#include "data/Parameter.h"
#include "data/Unit.h"
#include "state/CSave.h"

#include <algorithm>

std::shared_ptr<CSaveCard> tutorialGuest() {
    const CData& data = *CData::I();
    const auto value = GAME_PARAM_INDEX::VALUE1;
    return CSaveCard::GetDummy(
        data.getCharacterData(data.GetGameParameterString(GAME_PARAM_IDS::TUTORIAL_GUEST_ID, value)),
        data.GetGameParameterInt(GAME_PARAM_IDS::TUTORIAL_GUEST_EXP, value));
}

// The server never keeps a guest, so the deck is seen without one before each lesson.
void returnTutorialGuest() {
    static CSaveSingleDeck own;
    const auto* const decks = CSave::I()->getDeck().deck.find(DECK_TYPE::QUEST);
    if (!decks || decks->empty()) return;
    CSaveSingleDeck& deck = *decks->front();
    const bool hasGuest =
        std::ranges::any_of(deck.cardIds, [](const std::string& id) { return id.starts_with("dummy_"); });
    if (hasGuest)
        deck = own;
    else
        own = deck;
}

// A filter may be left from an earlier game on this device.
std::shared_ptr<CSaveEquip> tutorialPiece() {
    const CSave::Equips pieces = CSave::I()->getSortedEquipList();
    return pieces.empty() ? nullptr : pieces.front();
}
