// The sample world's battles with the deck of a new player, without its server and its pictures.
#pragma once

#include "battle/CBattleInnerManager.h"
#include "data/TableLoader.h"
#include "state/CSave.h"
#include "support/RunningGame.h"
#include "toolkit/RecordMapper.h"

struct WorldBattle : RunningGame {
    void SetUp() override {
        RunningGame::SetUp();
        for (const TableLoader& table : TableLoader::all())
            if (const auto text = engine::Files::read("world/tables/" + std::string(table.key) + ".json"))
                CData::I()->loadTable(table.key, *text);
        CSave::I()->UpdateLocalTutorialFlag(TUTORIAL_FLAG::FINISH);
        const auto player = Vel::DataStore::fromJson(*engine::Files::read("world/player/start.json"));
        auto records = std::make_shared<Vel::DataStore>();
        for (const char* record : {"CardList", "EquipList", "Deck"})
            records->set(record, player->Data("records")->Data(record)->toJson());
        CSave::I()->run(CSave::I()->ApplySaveData(records, {engine::nobody, [] {}}));
        pass(2);
    }

    struct Battle {
        std::string id;
        int difficulty; // from 1
    };
    static std::vector<Battle> all() {
        std::vector<Battle> battles;
        for (const auto& file : engine::Files::list("world/maps")) {
            const std::string id = file.stem().string();
            const int difficulties = int(planOf(id)->List<Vel::DataRef>("difficulty")->size());
            for (int i = 1; i <= difficulties; ++i) battles.push_back({id, i});
        }
        return battles;
    }

    // Opens the scene of a battle, with its first supporter.
    void begin(const Battle& which) {
        CData::I()->loadTable("active_map", Vel::writeRecord(mapOf(which.id)));
        const CTBattleDetail* const detail = CData::I()->GetBattleDetail(which.id, which.difficulty);
        ASSERT_TRUE(detail) << which.id;
        const auto supporters = CData::I()->GetSupportNpcList(*detail);
        CSave::I()->SetSupportUnit(supporters.empty() ? nullptr : supporters[0]);
        std::pair<const std::string, engine::Value> difficulty{"difficulty", which.difficulty};
        if (!which.id.starts_with(ARENA)) return open("battle_inner", sceneParams({difficulty}));
        // Another player's deck, which the server would choose.
        const std::vector<std::string> opponents{
            "100_010_010_010_201", "100_010_010_010_202", "100_010_010_010_203", "100_010_010_010_204"};
        open("battle_inner",
            sceneParams({difficulty, {"arenaId", std::string("100")}, {"arenaEnemys", opponents}}));
    }
    static CBattleInnerManager& battle() { return *CBattleInnerManager::I(); }

private:
    static constexpr const char* ARENA = "300_";

    static Vel::DataRef planOf(const std::string& id) {
        return Vel::DataStore::fromJson(*engine::Files::read("world/maps/" + id + ".json"));
    }
    static CActiveMapData::Position position(const Vel::Value& place) {
        const auto& numbers = *place.as<Vel::Value::List>();
        return {int(*numbers.at(0).as<int64_t>()), int(*numbers.at(1).as<int64_t>())};
    }
    // As the server sends it.
    static CActiveMapData mapOf(const std::string& id) {
        static const std::map<char, int> GROUNDS{{'#', 2}, {'T', 3}, {'~', 4}, {'^', 5}, {'%', 7}, {'*', 8}};
        const auto plan = planOf(id);
        const auto rows = *plan->List<std::string>("tiles");
        const auto places = *plan->List<Vel::Value>("players");
        const auto difficulties = *plan->List<Vel::DataRef>("difficulty");
        CActiveMapData map{.id = id, .w = int(rows[0].size()), .h = int(rows.size()), .maps = {{}}};
        auto& stage = map.maps[0];
        for (int x = 0; x < map.w; ++x) {
            stage.tiles.emplace_back();
            for (int y = 0; y < map.h; ++y) {
                const auto ground = GROUNDS.find(rows[size_t(map.h - 1 - y)][size_t(x)]);
                stage.tiles.back().T.push_back(
                    {x, y, TILE_TYPE(ground == GROUNDS.end() ? 1 : ground->second)});
            }
        }
        for (const auto& each : difficulties) {
            auto& difficulty = stage.difficulty.emplace_back();
            for (const auto& place : places) difficulty.userFirstPos.push_back(position(place));
            for (const auto& [enemy, place] : *each->Data("enemies")) {
                difficulty.enemys.push_back(enemy);
                difficulty.enemyFirstPos.push_back(position(place));
            }
            for (const auto& [object, place] : *each->Data("objects")) {
                difficulty.map_objects.push_back(object);
                difficulty.objectsFirstPos.push_back(position(place));
            }
        }
        return map;
    }
};
