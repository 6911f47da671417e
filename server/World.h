#pragma once
#include "Json.h"
#include <functional>
#include <map>
#include <random>

// The sample world: its master tables, battle maps and texts, read once from the folder world/.
class World {
public:
    explicit World(const std::filesystem::path& folder);

    // A row with "daysLeft" comes again and again, for so many days each time: this gives it the dates of now.
    // Each request does so, while other threads serve Pages: these must not read dates.
    void setDates();

    const std::filesystem::path folder;
    int dataVersion = 1;
    // What new players begin with: the name of a file in world/player, or "collector" or "spender"
    // (Faults.h).
    std::function<std::string()> beginning = [] { return "start"; };

    Json others; // the other players: friends, rivals, lenders of units, and their attacks in the arenas
    const Json& other(const std::string& userId) const;

    const Json::Array& table(const std::string& name) const;
    // The row of that id; an empty value when there is none.
    const Json& row(const std::string& table, const std::string& id) const;
    // The rows that have this text in a column.
    std::vector<std::reference_wrapper<const Json>> rows(
        const std::string& name, std::string_view column, std::string_view text) const;
    // The first value of a game parameter.
    int64_t parameter(const std::string& name) const;

    // Levels by the curves of the tables: of a unit row, and of an equipment row.
    int64_t unitLevel(const Json& unit, int64_t experience) const;
    int64_t equipmentLevel(const Json& equipment, int64_t experience) const;
    // The experience with which they reach their highest level.
    int64_t mostExperience(const Json& unit) const;
    int64_t mostEquipmentExperience(const Json& equipment) const;

    // A story as JSON text; an empty value when there is none.
    Json story(const std::string& id) const;
    // The versions of the bundles on the content host.
    std::function<Json()> assetVersions;
    // A random number, from 0 to one less than `below`.
    std::function<int64_t(int64_t below)> chance = [](int64_t below) {
        return int64_t(std::random_device()() % below);
    };

    // Tables as the game receives them: each a JSON text under its key.
    Json allTables() const;
    void addTable(Json& tables, const std::string& name) const;
    void addEnemies(Json& tables, const std::string& battleId) const;
    // The map of a battle; false when it has none.
    bool addMap(Json& tables, const std::string& battleId) const;
    // Whether the object stands on the battle's map.
    bool hasObject(const std::string& battleId, int64_t difficulty, const std::string& objectId) const;

    // Rows of the quest world have no id text; theirs is made of their numbers, as in "100_010_020_010_1".
    static std::string idOf(const Json& row);

private:
    std::map<std::string, Json::Array> tables_;
    std::map<std::string, std::map<std::string, const Json*>> rowsById_;
    std::vector<Json*> recurring_;
    std::map<std::string, Json> maps_, stories_;
    std::string messages_;
};

// Whether it is now between two dates of a row.
bool isOpen(const Json& start, const Json& end);
