#include "World.h"
#include "BattleMap.h"
#include <fstream>
#include <set>
#include <sstream>

using namespace std;

World::World(const filesystem::path& folder)
    : folder(folder), others(Json::read(folder / "player" / "others.json")) {
    for (auto& file : filesystem::directory_iterator(folder / "tables")) {
        string name = file.path().stem().string();
        tables_[name] = Json::read(file.path())[name].items();
        for (auto& row : tables_[name]) rowsById_[name].emplace(idOf(row), &row);
    }
    for (auto& file : filesystem::directory_iterator(folder / "maps"))
        maps_[file.path().stem().string()] = Json::read(file.path());
    for (auto& file : filesystem::directory_iterator(folder / "scenarios"))
        stories_[file.path().stem().string()] = Json::read(file.path()).write();
    set<filesystem::path> texts;
    for (auto& file : filesystem::directory_iterator(folder / "messages")) texts.insert(file.path());
    for (auto& file : texts) {
        stringstream text;
        text << ifstream(file).rdbuf();
        messages_ += text.str();
    }
}

const Json& World::other(const string& userId) const {
    static const Json none;
    for (auto& other : others["others"].items())
        if (other["friendId"].text() == userId) return other;
    return none;
}

string World::idOf(const Json& row) {
    if (row.has("id") || !row.has("world")) return row["id"].text();
    string id;
    for (auto place : {"world", "midmap", "quest", "battle"}) {
        if (!row.has(place)) break;
        string digits = row[place].text();
        id += (id.empty() ? "" : "_") + string(3 - min<size_t>(3, digits.size()), '0') + digits;
    }
    return row.has("difficulty") ? id + "_" + row["difficulty"].text() : id;
}

const Json::Array& World::table(const string& name) const {
    static const Json::Array none;
    auto found = tables_.find(name);
    return found == tables_.end() ? none : found->second;
}

const Json& World::row(const string& table, const string& id) const {
    static const Json none;
    auto rows = rowsById_.find(table);
    if (rows == rowsById_.end()) return none;
    auto found = rows->second.find(id);
    return found == rows->second.end() ? none : *found->second;
}

vector<const Json*> World::rows(const string& name, const string& key, const string& value) const {
    vector<const Json*> found;
    for (auto& row : table(name))
        if (row[key].text() == value) found.push_back(&row);
    return found;
}

int64_t World::parameter(const string& name) const {
    return row("gameParams", name)["value1"].number();
}

void World::addTable(Json& target, const string& name) const {
    if (!tables_.contains(name)) return;
    Json wrapper;
    wrapper[name] = Json::array(table(name));
    target[name] = wrapper.write();
}

Json World::allTables() const {
    // These come when they are needed: enemies with their battle, voices when the home screen asks for them.
    static const set<string> later = {"enemy", "character_home_voice"};
    Json all;
    for (auto& [name, rows] : tables_)
        if (!later.contains(name)) addTable(all, name);
    all["msg"] = messages_;
    all["dataVersion"] = dataVersion;
    return all;
}

void World::addEnemies(Json& target, const string& battleId) const {
    Json enemies;
    enemies["enemy"].items();
    for (auto& row : table("enemy"))
        if (row["id"].text().starts_with(battleId + "_")) enemies["enemy"].add(row);
    target["enemy"] = enemies.write();
}

bool World::addMap(Json& target, const string& battleId) const {
    auto map = maps_.find(battleId);
    if (map == maps_.end()) return false;
    target["active_map"] = activeMap(battleId, map->second).write();
    target["battle_map_bg"] = chipLayers(map->second).write();
    return true;
}

Json World::story(const string& id) const {
    auto found = stories_.find(id);
    return found == stories_.end() ? Json() : found->second;
}

static int64_t levelOn(const Json::Array& curves, const string& curve, const char* level, const char* step,
    double rate, int64_t experience) {
    int64_t reached = 1, needed = 0;
    for (auto& row : curves) {
        if (row["id"].text() != curve) continue;
        needed += row[step].number();
        if (experience < int64_t(rate * needed)) break;
        reached = row[level].number();
    }
    return reached;
}

int64_t World::unitLevel(const Json& unit, int64_t experience) const {
    return levelOn(table("characterExp"), unit["exp_table_id"].text(), "__level", "__exp",
        unit["__exp_rate"].number() / 100.0, experience);
}

int64_t World::equipmentLevel(const Json& equipment, int64_t experience) const {
    return levelOn(table("equipExp"), equipment["exp_table_id"].text(), "level", "exp", 1, experience);
}
