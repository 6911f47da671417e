#pragma once
#include "World.h"
#include <optional>

// What a client may not do is refused with the operation's code, and nothing changes.
struct Refusal {
    int code;
};
// The code of most of them: the player reads that it failed, but not why.
constexpr int failed = -1;

// The kinds of things that are given and paid.
enum class Kind { gem = 1, money, item, equipment, unit, od, realMoney, paidGem = 10 };

// What an item does, by its "type".
enum ItemType { recoveryItem = 2, fragmentItem, packItem, arenaRecoveryItem, bookItem = 11 };

constexpr int64_t fragmentsForUnit = 20;

// Another player as a friend record, without what only the server knows.
Json friendRecord(Json other);

// One player's data, in the form in which the game receives it.
class Player {
public:
    Json account; // what only the server knows: the identity, a running battle, counters
    Json profile; // name, rank, currencies, stamina …
    Json records; // "CardList", "ItemList" …: each an object with its list

    static Player create(const World& world, int64_t userId, const std::string& uuId);
    static Player load(const Json& state);
    Json state() const;

    // The list under a key of the records.
    Json::Array& list(const std::string& key);
    // The record whose fields have these values, or nothing.
    Json* find(const std::string& key, std::initializer_list<std::pair<const char*, Json>> fields);
    // The same, made when missing.
    Json& record(const std::string& key, std::initializer_list<std::pair<const char*, Json>> fields);
    Json& card(const std::string& id);      // refused when the player has none of that id
    Json& equipment(const std::string& id); // so is this

    int64_t owned(Kind kind, const std::string& id = "") const;
    // Whether the player has a unit of the family, evolved or not.
    bool hasFamily(const World& world, const std::string& family);
    // Gives; units and equipment get an id of their own, which is returned. A unit that the player has
    // already comes as fragments of its family.
    std::string give(const World& world, Kind kind, const std::string& id, int64_t count);
    // Returns how many pieces of equipment went to the presents instead, for want of space.
    int64_t giveReward(const World& world, const std::string& rewardId, int64_t percent = 100);
    void addPresent(
        const World& world, Kind kind, const std::string& id, int64_t count, const std::string& why);
    // Takes, or refuses with the code when there is too little. Gems are taken from the free ones first.
    void pay(Kind kind, const std::string& id, int64_t count, int code);
    // Pays the materials in the columns type1, itemId1, num1 … of a row. Where all are of one kind, their types
    // mean something else.
    void payMaterials(const Json& row, int64_t times, int code, std::optional<Kind> ofAll = {});
    std::string newId();
    // How many more pieces of equipment the player can hold; below 0 when there are too many.
    int64_t equipmentSpace(const World& world);

    // Stamina comes back by the clock; spending it moves the moment when it is full.
    void recover(const World& world);
    void spendStamina(const World& world, int64_t count, int code);
    void spendArenaStamina(int64_t count, int code);
    void addStamina(const World& world, int64_t count);
    void addArenaStamina(int64_t count);
    // Raises the rank where the experience suffices; true when it rose.
    bool addExperience(const World& world, int64_t experience);

    void sendMissionReward(const World& world, const std::string& missionId); // to the presents
    // At the first request of a day all that is counted by the day starts again, and with the week or the festival
    // what belongs to those: missions, and what was bought in a shop. Rewards of missions that nobody collected go
    // to the presents. Returns the ids of those missions.
    Json beginDay(const World& world);

    // Counts toward every mission of that type.
    void progress(const World& world, const std::string& missionType, int64_t count = 1);

private:
    // One more unit or piece of equipment, with a new id.
    Json& addPiece(const World& world, Kind kind, const std::string& id);
    // Fills the lists of units and of equipment up to so many, with room for them, and the purses.
    void collect(const World& world, size_t count);
};
