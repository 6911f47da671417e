#pragma once
#include "Player.h"

// One request of a player while it is carried out.
struct Call {
    const World& world;
    Player& player;
    const Json& asked;
    Json reply;  // keys of the operation's own; "success" is 1 unless it is set here
    Json tables; // master tables that go along
    Json once;   // player data that is told once and not kept
    // Ids of the missions that begin anew, when this is the first call of a day.
    const Json freshMissions = {};
    bool all = false; // all player data goes back, because an earlier reply may never have arrived
    std::function<bool(const std::string& orderId)> isDelivered; // a purchase, to whichever player

    std::string text(std::string_view field) const { return asked[field].text(); }
    int64_t number(std::string_view field) const { return asked[field].number(); }
    const Json::Array& items(std::string_view field) const { return asked[field].items(); }
    const Json& unitOf(const Json& card) const { return world.row("character", card["tid"].text()); }
};

// What the client can ask for. One row an operation:
struct Operation {
    const char* path;
    // The fields it must send: "name" a text, "name#" a number, "name?" a flag, "name[]" a list, "name{}" an
    // object. "name+" is a number, too, and says how much is asked for, as the numbers in an object do.
    std::vector<const char*> needs;
    // Player data that always goes back, because the client may hold edits of its own; "*" for all of it.
    // Whatever else the operation changes goes back by itself.
    std::vector<const char*> sends;
    // Changes the player and fills the reply. Throws a Refusal where the client asks for what it may not do.
    void (*run)(Call&);
    // Whether the player pays or receives something. That happens once, also when the reply is lost: the
    // client asks again by the same "requestId", and gets the same reply again.
    // The changes of the player's data are counted, and each request carries in "changes" the number of the
    // last one that the client has heard of. A payment that it hasn't heard of is not followed by one for
    // another amount of the same, such as two pieces instead of one: the player is told how things stand, and
    // decides anew.
    bool isPaid = false;
};
constexpr bool paid = true;

// By area, each in the file of its name.
extern const std::vector<Operation> accountOperations, arenaOperations, battleOperations, deckOperations,
    equipmentOperations, eventOperations, friendOperations, gachaOperations, missionOperations,
    questOperations, shopOperations, skillOperations, tutorialOperations, unitOperations;
