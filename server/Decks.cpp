/*
 * Checks and stores what a player has put into decks and support slots. storeDecks() handles the
 * decks and the active indexes and can be used by other operations; changeDecks() runs it first
 * and then stores the support slots, one for each element. Whatever breaks a rule ends the request
 * with a Refusal.
 */
#include "Decks.h"
#include <set>

void storeDecks(Call& call) {
    Player& player = call.player;
    std::set<const Json*> changed;
    for (auto& [position, asked] : call.asked["decks"].members()) {
        Json* deck = player.find("Deck", {{"type", asked["type"]}, {"index", asked["index"]}});
        // Refuses an unknown deck, one named twice in the request, and lists that don't hold
        // exactly four ids.
        if (!deck || !changed.insert(deck).second || asked["cardIds"].items().size() != 4 ||
            asked["equipIds"].items().size() != 4)
            throw Refusal{failed};
        std::set<std::string> used;
        for (std::string frames : {"cardIds", "equipIds"})
            for (auto& id : asked[frames].items()) {
                // "0" is an empty place and may stand more than once.
                if (id.text() == "0") continue;
                // The field's name is part of the key, so a card and a piece of equipment may
                // share an id.
                if (!used.insert(frames + id.text()).second) throw Refusal{failed};
                // Called only for the refusal when the player doesn't own the id.
                frames == "cardIds" ? player.card(id.text()) : player.equipment(id.text());
            }
        for (auto field : {"name", "cardIds", "equipIds"}) (*deck)[field] = asked[field];
    }
    // A negative index leaves the stored choice as it is.
    for (auto active : {"activeIndex", "activeArenaIndex"})
        if (call.number(active) >= 0) player.records["Deck"][active] = call.asked[active];
}

static void changeDecks(Call& call) {
    storeDecks(call);
    enum { fire = 1, aqua, wood, light, dark, all }; // a slot each
    std::set<int64_t> filled;
    for (auto& slot : call.items("supportDeck")) {
        const int64_t element = slot["element"].number();
        if (element < fire || element > all || !filled.insert(element).second) throw Refusal{failed};
        Json& kept = call.player.record("PlayerSupport", {{"element", element}});
        for (auto field : {"cardId", "equipId"}) kept[field] = slot[field];
        if (slot["cardId"].text() != "0") call.player.card(slot["cardId"].text());
        if (slot["equipId"].text() != "0") call.player.equipment(slot["equipId"].text());
    }
}

const std::vector<Operation> deckOperations = {
    {"Deck/ChangeDeckAtOnce", {"decks{}", "activeIndex#", "activeArenaIndex#", "supportDeck[]"},
        {"Deck", "PlayerSupport"}, changeDecks},
};
