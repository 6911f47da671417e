#include "World.h"
#include "BattleMap.h"
#include "Clock.h"
#include "Rewards.h"
#include <fstream>
#include <set>
#include <sstream>

World::World(const std::filesystem::path& folder)
    : folder(folder), others(Json::read(folder / "player" / "others.json")) {
    for (auto& other : others["others"].items()) {
        other["lastLogin"] = dateText(now() - other["hoursAway"].number() * 3600);
        for (auto& unit : other["units"].items()) unit["lastLogin"] = other["lastLogin"];
    }
    for (auto& file : std::filesystem::directory_iterator(folder / "tables")) {
        std::string name = file.path().stem().string();
        tables_[name] = Json::read(file.path())[name].items();
        for (auto& row : tables_[name]) rowsById_[name].emplace(idOf(row), &row);
    }
    for (auto& file : std::filesystem::directory_iterator(folder / "maps"))
        maps_[file.path().stem().string()] = Json::read(file.path());
    for (auto& file : std::filesystem::directory_iterator(folder / "scenarios"))
        stories_[file.path().stem().string()] = Json::read(file.path()).write();
    std::set<std::filesystem::path> texts;
    for (auto& file : std::filesystem::directory_iterator(folder / "messages")) texts.insert(file.path());
    for (auto& file : texts) {
        std::stringstream text;
        text << std::ifstream(file).rdbuf();
        messages_ += text.str();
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
    for (auto place : {"world", "midmap", "quest", "battle"}) {
        if (!row.has(place)) break;
        std::string digits = row[place].text();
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

std::vector<const Json*> World::rows(
    const std::string& name, const std::string& key, const std::string& value) const {
    std::vector<const Json*> found;
    for (auto& row : table(name))
        if (row[key].text() == value) found.push_back(&row);
    return found;
}

int64_t World::parameter(const std::string& name) const {
    return row("gameParams", name)["value1"].number();
}

void World::addTable(Json& target, const std::string& name) const {
    if (!tables_.contains(name)) return;
    Json wrapper;
    wrapper[name].items();
    for (auto& row : table(name))
        if (name != "shop" || isOpen(row["start"], row["end"])) wrapper[name].add(row);
    target[name] = wrapper.write();
}

Json World::allTables() const {
    // These come when they are needed: enemies with their battle, voices when the home screen asks for them.
    static const std::set<std::string> later = {"enemy", "character_home_voice"};
    Json all;
    for (auto& [name, rows] : tables_)
        if (!later.contains(name)) addTable(all, name);
    all["msg"] = messages_;
    all["dataVersion"] = dataVersion;
    return all;
}

void World::addEnemies(Json& target, const std::string& battleId) const {
    Json enemies;
    enemies["enemy"].items();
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

Json World::story(const std::string& id) const {
    auto found = stories_.find(id);
    return found == stories_.end() ? Json() : found->second;
}

static int64_t levelOn(const Json::Array& curves, const std::string& curve, const char* level,
    const char* step, double rate, int64_t experience) {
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
