/*
 * Reads the world folder into memory once and answers questions about it. The constructor loads
 * the tables first, noting pointers to their rows by id and to those that recur, then dates the
 * recurring ones and loads maps, stories and messages. Lookups read these stores, and a row or
 * player not found gives a shared empty value instead of an error. The add functions pack tables
 * and maps for the game, and the curves at the end turn experience into levels and back.
 */
#include "World.h"
#include "BattleMap.h"
#include "Clock.h"
#include <fstream>
#include <set>
#include <sstream>

World::World(const std::filesystem::path& folder)
    : folder(folder), others(Json::read(folder / "player" / "others.json")) {
    for (auto& other : others["others"].items()) {
        // These dates are set once, at the start, from an age in hours: 5 hours away becomes 18000
        // seconds before now. setDates does not renew them.
        other["lastLogin"] = dateText(now() - other["hoursAway"].number() * 3600);
        for (auto& unit : other["units"].items()) unit["lastLogin"] = other["lastLogin"];
    }
    for (auto& file : std::filesystem::directory_iterator(folder / "tables")) {
        std::string name = file.path().stem().string();
        // The file's name is both the table's name and the key under which its rows lie, so the
        // two must agree.
        tables_[name] = Json::read(file.path())[name].items();
        for (auto& row : tables_[name]) {
            // Both this list and the index point into tables_, so rows must not be added, removed
            // or moved once they are loaded.
            if (row.has("daysLeft")) recurring_.push_back(&row);
            // emplace keeps what is there: of several rows with one id, row() finds the first. Use
            // rows() for tables that repeat an id, such as characterEvolution.
            rowsById_[name].emplace(idOf(row), &row);
        }
    }
    setDates();
    for (auto& file : std::filesystem::directory_iterator(folder / "maps"))
        maps_[file.path().stem().string()] = Json::read(file.path());
    for (auto& file : std::filesystem::directory_iterator(folder / "scenarios"))
        stories_[file.path().stem().string()] = Json::read(file.path()).write();
    // A directory is listed in no certain order. The set sorts the paths, so the messages are
    // joined in the same order at each start.
    std::set<std::filesystem::path> texts;
    for (auto& file : std::filesystem::directory_iterator(folder / "messages")) texts.insert(file.path());
    for (auto& file : texts) {
        std::stringstream text;
        text << std::ifstream(file).rdbuf();
        messages_ += text.str();
    }
}

void World::setDates() {
    for (Json* row : recurring_) {
        // isOpen counts both ends as open, so the end is set one second short of the full length;
        // otherwise two periods in a row would share a second.
        const int64_t length = (*row)["daysLeft"].number() * dayLong, start = periodStart(now(), length);
        for (auto column : {"start", "startdate", "limitedStart2"})
            if (row->has(column)) (*row)[column] = dateText(start);
        for (auto column : {"end", "enddate", "limitedEnd2", "limitedTime"})
            if (row->has(column)) (*row)[column] = dateText(start + length - 1);
    }
}

const Json& World::other(const std::string& userId) const {
    static const Json none;
    for (auto& other : others["others"].items())
        if (other["friendId"].text() == userId) return other;
    return none;
}

std::string World::idOf(const Json& row) {
    if (row.has("id") || !row.has("world")) return row["id"].text();
    std::string id;
    // The id stops at the first column that is missing. World 50, midmap 10, quest 10 and battle
    // 20 give "050_010_010_020", and difficulty 1 adds "_1".
    for (auto place : {"world", "midmap", "quest", "battle"}) {
        if (!row.has(place)) break;
        std::string digits = row[place].text();
        // min keeps the unsigned subtraction from wrapping round when a number has more than three
        // digits; such a number gets no zeros.
        id += (id.empty() ? "" : "_") + std::string(3 - std::min<size_t>(3, digits.size()), '0') + digits;
    }
    return row.has("difficulty") ? id + "_" + row["difficulty"].text() : id;
}

const Json::Array& World::table(const std::string& name) const {
    static const Json::Array none;
    auto found = tables_.find(name);
    return found == tables_.end() ? none : found->second;
}

const Json& World::row(const std::string& table, const std::string& id) const {
    static const Json none;
    auto rows = rowsById_.find(table);
    if (rows == rowsById_.end()) return none;
    auto found = rows->second.find(id);
    return found == rows->second.end() ? none : *found->second;
}

std::vector<std::reference_wrapper<const Json>> World::rows(
    const std::string& name, std::string_view column, std::string_view text) const {
    // This goes through the whole table, as the index knows only ids. The references point into
    // the table itself, not to copies.
    std::vector<std::reference_wrapper<const Json>> found;
    for (auto& row : table(name))
        if (row[column].text() == text) found.emplace_back(row);
    return found;
}

int64_t World::parameter(const std::string& name) const {
    return row("gameParams", name)["value1"].number();
}

bool isOpen(const Json& start, const Json& end) {
    // The time is taken once, so that both ends are compared with the same moment.
    int64_t time = now();
    return readDate(start.text()) <= time && time <= readDate(end.text());
}

// Shops and arenas come while they are open: the game shows all that it knows.
static bool isSent(const std::string& table, const Json& row) {
    if (table == "shop") return isOpen(row["start"], row["end"]);
    return table != "arena" || isOpen(row["startdate"], row["enddate"]);
}

void World::addTable(Json& target, const std::string& name) const {
    if (!tables_.contains(name)) return;
    Json wrapper;
    // Set before the loop, so that a table with no row to send still arrives as an empty list. An
    // unknown table gets no key at all.
    wrapper[name] = Json::array();
    for (auto& row : table(name))
        if (isSent(name, row)) wrapper[name].add(row);
    target[name] = wrapper.write();
}

Json World::allTables() const {
    // These come when they are needed: enemies with their battle, voices when the home screen asks for them,
    // and the places where items are found when the player does.
    static const std::set<std::string> later = {"enemy", "character_home_voice", "item_get"};
    Json all;
    for (auto& [name, rows] : tables_)
        if (!later.contains(name)) addTable(all, name);
    all["msg"] = messages_;
    all["dataVersion"] = dataVersion;
    return all;
}

// The underscore after the battle's id matters: without it, a battle "1_2" would also get the
// enemies of "1_20".
void World::addEnemies(Json& target, const std::string& battleId) const {
    Json enemies;
    enemies["enemy"] = Json::array();
    for (auto& row : table("enemy"))
        if (row["id"].text().starts_with(battleId + "_")) enemies["enemy"].add(row);
    target["enemy"] = enemies.write();
}

bool World::addMap(Json& target, const std::string& battleId) const {
    auto map = maps_.find(battleId);
    if (map == maps_.end()) return false;
    target["active_map"] = activeMap(battleId, map->second).write();
    target["battle_map_bg"] = chipLayers(map->second).write();
    return true;
}

bool World::hasObject(const std::string& battleId, int64_t difficulty, const std::string& objectId) const {
    auto map = maps_.find(battleId);
    if (map == maps_.end()) return false;
    auto& stages = map->second["difficulty"].items();
    // Difficulties count from 1 and the list from 0, so difficulty 1 reads stages[0]. The range
    // must be checked before the list is read.
    return difficulty >= 1 && difficulty <= int64_t(stages.size()) &&
           stages[difficulty - 1]["objects"].has(objectId);
}

Json World::story(const std::string& id) const {
    auto found = stories_.find(id);
    return found == stories_.end() ? Json() : found->second;
}

namespace {

// How experience turns into levels: a table's rows of one curve, and what they call a level and its step.
struct Curve {
    // The two functions below fill these fields by position, so their order counts. The rows are
    // borrowed from the world, not copied.
    const Json::Array& rows;
    std::string id;
    const char *level, *step;
    double rate;

    // The last row whose need is met wins, so rows must lie in rising order. With steps 0, 100 and
    // 200 at rate 1, the needs are 0, 100 and 300, and 250 experience gives level 2. Without rows
    // the level is 1.
    int64_t levelWith(int64_t experience) const {
        int64_t reached = 1;
        walk([&](int64_t level, int64_t needed) {
            if (experience >= needed) reached = level;
        });
        return reached;
    }
    // The way back, over the same needs: level 3 above takes 300. A level beyond the curve gives
    // the need of its last row.
    int64_t experienceFor(int64_t wanted) const {
        int64_t experience = 0;
        walk([&](int64_t level, int64_t needed) {
            if (level <= wanted) experience = needed;
        });
        return experience;
    }

private:
    void walk(auto visit) const {
        int64_t sum = 0;
        for (auto& row : rows) {
            if (row["id"].text() != id) continue;
            sum += row[step].number();
            // The rate applies to the sum, not to each step, so that rounding losses don't pile
            // up: steps 5 and 5 at rate 1.5 need 7 and then 15, not 14.
            visit(row[level].number(), int64_t(rate * double(sum)));
        }
    }
};

Curve curveOf(const Json::Array& table, const Json& unit) {
    // The rate is a percentage, 150 for 1.5; dividing by 100.0 keeps its fraction.
    return {table, unit["exp_table_id"].text(), "__level", "__exp", unit["__exp_rate"].number() / 100.0};
}

Curve equipmentCurveOf(const Json::Array& table, const Json& equipment) {
    return {table, equipment["exp_table_id"].text(), "level", "exp", 1};
}

} // namespace

int64_t World::unitLevel(const Json& unit, int64_t experience) const {
    // The level follows the curve alone and isn't held to the unit's __max_level: whoever adds
    // experience must stop at mostExperience, as reinforce does.
    return curveOf(table("characterExp"), unit).levelWith(experience);
}

int64_t World::equipmentLevel(const Json& equipment, int64_t experience) const {
    return equipmentCurveOf(table("equipExp"), equipment).levelWith(experience);
}

int64_t World::mostExperience(const Json& unit) const {
    return curveOf(table("characterExp"), unit).experienceFor(unit["__max_level"].number());
}

int64_t World::mostEquipmentExperience(const Json& equipment) const {
    return equipmentCurveOf(table("equipExp"), equipment).experienceFor(equipment["max_level"].number());
}
