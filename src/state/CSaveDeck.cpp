/*
 * Groups the player's decks by kind, finds cards and equipment in them, and changes them locally,
 * marking what is still to be sent. CSaveDeck::Update has to run after decks arrive, because
 * findDeck searches the map that it builds. The map and the plain list share the same deck
 * records, so a change through one shows in the other. A kind or index that findDeck does not know
 * ends in null, -1 or no change. The id "0" marks an empty frame for cards and equipment alike.
 */
#include "state/CSaveDeck.h"

#include "shell/overlay/COverlayManager.h"
#include "state/CSave.h"
#include "toolkit/DataStore.h"

#include <algorithm>

namespace {

using Decks = std::vector<std::shared_ptr<CSaveSingleDeck>>;

Vel::Value::List values(const std::vector<std::string>& texts) {
    return {texts.begin(), texts.end()};
}

// Gives the first place of the id, counted from 0, or -1 when it is not there.
int placeOf(std::string_view id, const std::vector<std::string>& ids) {
    const auto found = std::ranges::find(ids, id);
    return found == ids.end() ? -1 : int(found - ids.begin());
}

} // namespace

Vel::DataRef CSaveSingleDeck::ToDictionary() const {
    return Vel::C::makeDict("type", int(type), "index", index, "name", name, "cardIds", values(cardIds),
        "equipIds", values(equipIds));
}

void CSaveDeck::Update() {
    // Without this a second run would list each deck twice.
    deck.clear();
    for (const auto& each : decks) {
        // Each card frame needs an equipment frame. Four cards with two pieces get two more
        // entries of "0"; a longer equipment list is not cut.
        each->equipIds.resize(std::max(each->equipIds.size(), each->cardIds.size()), "0");
        deck[each->type].push_back(each);
    }
    startActiveIndex = activeIndex;
    startActiveArenaIndex = activeArenaIndex;
}

// --- the decks of the player ---

const CSaveDeck& CSave::getDeck() const {
    // Stands in until the decks arrive, so that readers find no decks instead of having to test
    // for a missing object.
    static const CSaveDeck none;
    return m_save.deck ? *m_save.deck : none;
}

int CSave::GetDeckCount(DECK_TYPE type) const {
    const Decks* decks = getDeck().deck.find(type);
    return decks ? int(decks->size()) : 0;
}

// The index is the place among the decks of that kind, not the deck's own index field. The deck
// can be changed through the result although the method is const, because the map holds pointers.
CSaveSingleDeck* CSave::findDeck(DECK_TYPE type, int deckIndex) const {
    if (deckIndex < 0 || deckIndex >= GetDeckCount(type)) return nullptr;
    return getDeck().deck.at(type)[deckIndex].get();
}

int CSave::GetActiveDeckIndex(DECK_TYPE type) const {
    if (!validateDeck(type)) return 0;
    if (type == DECK_TYPE::QUEST) return getDeck().activeIndex;
    return type == DECK_TYPE::DEFENCE ? getDeck().activeArenaIndex : 0;
}

// Returns 1 when the index was taken and 0 when validateDeck refused it. No deck is marked as
// changed by this; IsActiveDeckChanged finds it by comparing with the start values.
int CSave::ChangeActiveDeckIndex(DECK_TYPE type, int index) {
    if (!validateDeck(type, index)) return 0;
    (type == DECK_TYPE::QUEST ? m_save.deck->activeIndex : m_save.deck->activeArenaIndex) = index;
    return 1;
}

// Going from deck 0 to 2 and back to 0 counts as no change.
bool CSave::IsActiveDeckChanged() const {
    const CSaveDeck& deck = getDeck();
    return deck.activeIndex != deck.startActiveIndex || deck.activeArenaIndex != deck.startActiveArenaIndex;
}

// Goes by marks, not by comparison: a card that is swapped out and put back leaves its deck
// marked.
bool CSave::IsDeckChanged(DECK_TYPE type) const {
    const Decks* decks = getDeck().deck.find(type);
    return decks && std::ranges::any_of(*decks, [](const auto& deck) { return deck->isChanged; });
}

// Looks only at the active deck of that kind.
bool CSave::isInDeck(std::string_view cardId, DECK_TYPE type) const {
    return getDeckFrameNum(cardId, type, GetActiveDeckIndex(type)) >= 0;
}

bool CSave::isInDeck(std::string_view cardId) const {
    const COverlayManager* overlay = COverlayManager::I();
    return isInDeck(cardId, overlay ? overlay->GetShowingDeckType() : DECK_TYPE::QUEST);
}

int CSave::getDeckFrameNum(std::string_view cardId, DECK_TYPE type, int deckIndex) const {
    const CSaveSingleDeck* deck = findDeck(type, deckIndex);
    return deck ? placeOf(cardId, deck->cardIds) : -1;
}

int CSave::getEquipFrameNum(std::string_view equipId, DECK_TYPE type, int deckIndex) const {
    const CSaveSingleDeck* deck = findDeck(type, deckIndex);
    return deck ? placeOf(equipId, deck->equipIds) : -1;
}

std::shared_ptr<CSaveEquip> CSave::getCardEquip(int deckIndex, DECK_TYPE type, int frameIndex) const {
    const CSaveSingleDeck* deck = findDeck(type, deckIndex);
    if (!deck || frameIndex < 0 || frameIndex >= int(deck->equipIds.size())) return nullptr;
    return getEquipData(deck->equipIds[frameIndex]);
}

// Searches the decks of all kinds, not only the active ones. Until the decks have arrived each
// piece counts as equipped, so none is taken for free too early.
bool CSave::IsEquippedEquip(const CSaveEquip& piece) const {
    if (!m_save.deck) return true;
    return std::ranges::any_of(
        m_save.deck->decks, [&](const auto& deck) { return placeOf(piece.id, deck->equipIds) >= 0; });
}

void CSave::ChangeDeckName(int deckIndex, DECK_TYPE type, const std::string& name) {
    CSaveSingleDeck* deck = findDeck(type, deckIndex);
    if (!deck || deck->name == name) return;
    deck->name = name;
    deck->isChanged = true;
}

// Replacing a card leaves the equipment in the frame for the next one; emptying the frame takes
// the equipment off as well.
void CSave::ChangeDeckFrame(int deckIndex, DECK_TYPE type, int frameIndex, const std::string& cardId) {
    CSaveSingleDeck* deck = findDeck(type, deckIndex);
    if (!deck || frameIndex < 0 || frameIndex >= int(deck->cardIds.size())) return;
    // Compared before the write, and added to the mark so that an earlier change is not forgotten.
    deck->isChanged |= deck->cardIds[frameIndex] != cardId;
    deck->cardIds[frameIndex] = cardId;
    if (cardId == "0") ChangeDeckEquip(deckIndex, type, frameIndex, "0");
}

void CSave::ChangeDeckEquip(int deckIndex, DECK_TYPE type, int frameIndex, const std::string& equipId) {
    CSaveSingleDeck* deck = findDeck(type, deckIndex);
    if (!deck || frameIndex < 0 || frameIndex >= int(std::min(deck->cardIds.size(), deck->equipIds.size())))
        return;
    // An empty frame takes no equipment. Taking a piece off still has to pass, as ChangeDeckFrame
    // asks for that when the card is already gone.
    if (equipId != "0" && deck->cardIds[frameIndex] == "0") return;
    deck->isChanged |= deck->equipIds[frameIndex] != equipId;
    deck->equipIds[frameIndex] = equipId;
}

// Works on the first QUEST deck and leaves isChanged alone. The guest goes into the dummies, where
// getDummyCardData can find it by the id that the frame now holds.
void CSave::ChangeTutorialDeckFrame(const std::shared_ptr<CSaveCard>& guest, int frameIndex) {
    if (!isInTutorial() || !guest) return;
    CSaveSingleDeck* deck = findDeck(DECK_TYPE::QUEST, 0);
    if (!deck || frameIndex < 0 || frameIndex >= int(deck->cardIds.size())) return;
    deck->cardIds[frameIndex] = guest->id;
    m_save.cardList.AddDummy(guest);
}

void CSave::DismissDeck(int deckIndex, DECK_TYPE type) {
    // A frame that the deck does not have is ignored by ChangeDeckFrame.
    for (int frame = 0; frame < 4; ++frame) ChangeDeckFrame(deckIndex, type, frame, "0");
    SetSupportUnit(nullptr);
}
