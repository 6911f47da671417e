// A small battle in its own scene: the player has the units 10 and 20 with a gap between them, and the
// supporter's card has the same id as the first one. Tests change the tables before they open it.
#pragma once

#include "battle/CBattleInnerManager.h"
#include "battle/field/coords.h"
#include "state/CSave.h"
#include "support/RunningGame.h"

struct RunningBattle : RunningGame {
    void SetUp() override {
        RunningGame::SetUp();
        load("battle", R"({"world": 1, "midmap": 1, "quest": 1, "battle": 1})");
        load("battleDetail", R"({"world": 1, "midmap": 1, "quest": 1, "battle": 1, "difficulty": 1,
            "win_condition": "win", "lose_condition": "lose",
            "mission1": "first", "mission2": "second"})"); // conditions hold when a test says so
        load("tile_type", R"({"id": 1, "walk": 1})");
        load("move_type", R"({"id": 1, "move": 3})");
        load("skill_radius", R"({"id": "one", "json": "{\"list\": [{\"x\": 0, \"y\": 0}]}"})");
        load("skill", R"({"id": "blow", "type": 1, "element": -1, "radius_id": "one", "range": 1,
            "attack_count": 1, "power": 10}, {"id": "burst", "type": 10, "radius_id": "one", "range": 1,
            "attack_count": 1, "power": 10, "count": 5})");
        load("character", R"({"id": "10", "move": 1, "hp": 100, "hp_growth": 1},
            {"id": "20", "move": 1, "hp": 100, "hp_growth": 1})");
        load("enemy", R"({"id": "shade", "hp": 30, "move": 1, "skill1": "blow"})");
        load("equip", R"({"id": "sword", "atk": 7, "atk_growth": 1})");
        openMap(R"("shade")");
        receive();
    }

    // A map of three columns and four rows. The player's start tiles lie in the lowest row, the enemies' in
    // the highest. A thing on it stands in the middle of the second row.
    static void openMap(const std::string& enemies, const std::string& things = "") {
        std::string columns;
        for (int x = 0; x < 3; ++x) {
            std::string tiles;
            for (int y = 0; y < 4; ++y)
                tiles += (y ? R"(, {"type": 1, "x": )" : R"({"type": 1, "x": )") + std::to_string(x) +
                         R"(, "y": )" + std::to_string(y) + "}";
            columns += (x ? R"(, {"T": [)" : R"({"T": [)") + tiles + "]}";
        }
        CData::I()->loadTable("active_map",
            R"({"id": "001_001_001_001", "w": 3, "h": 4, "maps": [{"tiles": [)" + columns +
                R"(], "difficulty": [{"userFirstPos": [{"x": 0, "y": 0}, {"x": 1, "y": 0}, {"x": 2, "y": 0}],
                "enemyFirstPos": [{"x": 0, "y": 3}, {"x": 1, "y": 3}, {"x": 2, "y": 3}], "enemys": [)" +
                enemies + R"(], "objectsFirstPos": [{"x": 1, "y": 1}], "map_objects": [)" + things +
                "]}]}]}");
    }

    static void receive() {
        CSave::I()->UpdateLocalTutorialFlag(TUTORIAL_FLAG::FINISH);
        CSave::I()->run(CSave::I()->ApplySaveData(
            std::make_shared<Vel::DataStore>(Vel::DataStore{
                {"CardList", R"({"list": [{"id": "1", "tid": "10", "attackSkill": "blow", "mystery": "burst"},
                    {"id": "2", "tid": "20", "attackSkill": "blow"}]})"},
                {"EquipList", R"({"list": [{"id": "e", "tid": "sword"}]})"},
                {"Deck", R"({"decks": [{"cardIds": ["1", "0", "2"], "equipIds": ["0", "0", "e"]}]})"}}),
            {engine::nobody, [] {}}));
        pass(2);
        const auto supporter = std::make_shared<CSaveSupportUnit>();
        supporter->id = "1";
        supporter->tid = "20";
        CSave::I()->SetSupportUnit(supporter);
    }

    // Up to the player's first turn.
    static void begin(SceneParamsRef params = nullptr) {
        open("battle_inner", std::move(params));
        pass(12); // the opening, and the turn's banner
        ASSERT_TRUE(battle().isPhase(BattleState::PHASE::USER_TURN));
    }

    // Where it meets the tile.
    static engine::Vec2 finger(TilePos tile) {
        return getMapTilePos2ScreenPos(getTilePos(tile).xy(), battle().mapObjParent->getPosition()) * 100;
    }
    static void tap(const engine::Object& object) { ::tap(object); } // of the interface
    static void tap(TilePos tile, float pause = 0.5f, engine::Vec2 beside = {}) {
        engine::Hand::press(1, finger(tile) + beside);
        pass(0.04f);
        engine::Hand::lift(1, finger(tile) + beside);
        pass(pause);
    }

    static CBattleInnerManager& battle() { return *CBattleInnerManager::I(); }
    static Combatant& userUnit(size_t i) { return *battle().m_UserTeam.units.at(i); }
    static Combatant& enemyUnit(size_t i) { return *battle().m_EnemyTeam.units.at(i); }
};
