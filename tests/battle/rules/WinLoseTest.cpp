/*
 * Checks the codes that decide whether a battle is won or lost, first directly and then through
 * the tables for the battle being played. The fixture is in turn 4 with two living units against
 * three enemies, of which the first is dead.
 */
#include "battle/rules/WinLose.h"
#include "battle/rules/BattleState.h"
#include "battle/rules/Combatant.h"

#include "data/Store.h"

namespace {

struct WinLoseTest : Store {
    BattleState battle;
    Combatant units[2], enemies[3];

    WinLoseTest() {
        for (Combatant& unit : units) battle.m_UserTeam.units.push_back(&unit);
        for (Combatant& enemy : enemies) battle.m_EnemyTeam.units.push_back(&enemy);
        for (auto* team : {&battle.m_UserTeam, &battle.m_EnemyTeam})
            for (Combatant* unit : team->units) unit->hp = 10;
        battle.m_nTurnCount = 4;
        units[1].tilePosition = {3, 7};
        enemies[0].hp = 0;
    }

    bool isTrue(const char* code) { return checkWinloseCondition(battle, CTSkillCondition::_p(code)); }
};

TEST_F(WinLoseTest, JudgesTurnsDeathsNumbersAndPlaces) {
    // The number after o_dead_unit is a place in the team, counted from 0, so 3 and -1 name nobody
    // and fail. A tile needs both coordinates, and unknown names or a missing side make a
    // condition false.
    const std::pair<const char*, bool> cases[] = {
        {"turn==4", true},
        {"turn>4", false},
        {"3<turn", true},
        {"4<turn", false}, // 3 < turn
        {"o_eliminate", false},
        {"c_eliminate", false},
        {"o_dead_unit==0", true},
        {"o_dead_unit==1", false},
        {"o_dead_unit==3", false},
        {"o_dead_unit==-1", false},
        {"o_unit_num<=2", true},
        {"c_unit_num<2", false},
        {"c_tile==3,7", true},
        {"o_tile==3,7", false},
        {"c_tile==3", false},
        {"c_mystery", false},
        {"eliminate", false},
        {"c_tile==3,7&&(o_eliminate||turn>=4)", true},
    };
    for (const auto& [code, expected] : cases) EXPECT_EQ(isTrue(code), expected) << code;
    for (Combatant& enemy : enemies) enemy.hp = 0;
    EXPECT_TRUE(isTrue("o_eliminate"));
    EXPECT_TRUE(isTrue("o_dead_unit==2")); // the last one
}

// While a unit is lifted it counts at the tile where it began its move, so dragging it over a goal
// wins nothing.
TEST_F(WinLoseTest, DoesNotCountAPlaceOverWhichAUnitIsOnlyHeld) {
    units[1].preMoveTilePosition = {3, 6};
    units[1].isLifted = true;
    EXPECT_FALSE(isTrue("c_tile==3,7"));
    EXPECT_TRUE(isTrue("c_tile==3,6"));
}

TEST_F(WinLoseTest, GoesByTheBattleAndItsDifficulty) {
    // The four numbers match the parts of the map's id. The row's difficulty of 2 answers to an
    // m_Difficulty of 1, so the battle finds no win condition until that is set. The lose
    // condition names an id that the table lacks, and therefore stays false.
    load("battleDetail", R"({"world": 1, "midmap": 1, "quest": 1, "battle": 1, "difficulty": 2,
        "win_condition": "dead", "lose_condition": "none"})");
    load("winlose_condition", R"({"id": "dead", "code": "o_dead_unit == 0"})");
    CActiveMapData map;
    map.id = "001_001_001_001";
    battle.m_MapData = &map;
    EXPECT_FALSE(checkWinCondition(battle));
    battle.m_Difficulty = 1;
    EXPECT_TRUE(checkWinCondition(battle));
    EXPECT_FALSE(checkLoseCondition(battle));
}

} // namespace
