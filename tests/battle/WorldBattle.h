// The sample world's battles with the deck of a new player, without its server and its pictures.
#pragma once

#include "battle/CBattleInnerManager.h"
#include "data/TableLoader.h"
#include "server/BattleMap.h"
#include "state/CSave.h"
#include "support/RunningGame.h"

// SetUp loads the tables and the player's records, but opens no battle. A test picks one from
// all() and hands it to begin().
struct WorldBattle : RunningGame {
    void SetUp() override {
        RunningGame::SetUp();
        // A table without a file in the sample world is passed over and keeps what it had.
        for (const TableLoader& table : TableLoader::all())
            if (const auto text = engine::Files::read("world/tables/" + std::string(table.key) + ".json"))
                CData::I()->loadTable(table.key, *text);
        CSave::I()->UpdateLocalTutorialFlag(TUTORIAL_FLAG::FINISH);
        const auto player = Vel::DataStore::fromJson(*engine::Files::read("world/player/start.json"));
        auto records = std::make_shared<Vel::DataStore>();
        // The three records are handed on as JSON text, the form in which ApplySaveData() takes
        // them.
        for (const char* record : {"CardList", "EquipList", "Deck"})
            records->set(record, player->Data("records")->Data(record)->toJson());
        CSave::I()->run(CSave::I()->ApplySaveData(records, {engine::nobody, [] {}}));
        pass(2);
    }

    struct Battle {
        std::string id;
        int difficulty; // from 1
    };
    // Gives one entry for each difficulty of each map file, named after the file. A map with three
    // difficulties yields the same id with 1, 2 and 3.
    static std::vector<Battle> all() {
        std::vector<Battle> battles;
        for (const auto& file : engine::Files::list("world/maps")) {
            const std::string id = file.stem().string();
            const Json plan = planOf(id);
            for (size_t i = 1; i <= plan["difficulty"].items().size(); ++i) battles.push_back({id, int(i)});
        }
        return battles;
    }

    // Opens the scene of a battle, with its first supporter.
    void begin(const Battle& which) {
        // The map's table has to be in place before the scene opens. Unlike
        // RunningBattle::begin(), this does not wait for the player's turn, so the caller has to
        // let time pass.
        CData::I()->loadTable("active_map", activeMap(which.id, planOf(which.id)).write());
        const CTBattleDetail* const detail = CData::I()->GetBattleDetail(which.id, which.difficulty);
        ASSERT_TRUE(detail) << which.id;
        const auto supporters = CData::I()->GetSupportNpcList(*detail);
        // Null when the battle offers no supporter, which also replaces one chosen for an earlier
        // battle.
        CSave::I()->SetSupportUnit(supporters.empty() ? nullptr : supporters[0]);
        std::pair<const std::string, engine::Value> difficulty{"difficulty", which.difficulty};
        // Battles whose id begins with ARENA need an opponent's units as well; the others open
        // with the difficulty alone.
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

    static Json planOf(const std::string& id) { return Json::read("world/maps/" + id + ".json"); }
};
