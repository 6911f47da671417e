/*
 * Checks which single mark a tile shows when it carries several, and where a unit is put when the
 * tile it should return to is taken. The second part searches a row of three tiles, of which only
 * the first two can be entered.
 */
#include "battle/rules/FreeTile.h"

#include "battle/rules/BattleState.h"
#include "battle/rules/Combatant.h"

#include <gtest/gtest.h>

namespace {

TEST(FieldTileTest, ShowsTheFirstOfItsMarksButWaysPastTargets) {
    using T = FieldTile;
    // Move wins over attack on an empty tile, but an enemy on it brings the attack mark back, and
    // so does a friend marked with false. A friend marked with true is shown as such.
    const std::pair<void (*)(T&), T::SHOW_TILE> cases[] = {
        {[](T&) {}, T::NONE},
        {[](T& t) { t.showEnemyColor("e"), t.showAttackColor(); }, T::ATTACK},
        {[](T& t) { t.showAttackColor(), t.showMysteryRangeColor(); }, T::MYSTERY_RANGE},
        {[](T& t) { t.showMoveColor(), t.showObjectOnColor("o"); }, T::OBJECT_ON},
        {[](T& t) { t.showMoveColor(), t.showAttackColor(); }, T::MOVE},
        {[](T& t) { t.showMoveColor(), t.showAttackColor(), t.showSupportColor(); }, T::SUPPORT},
        {[](T& t) { t.showMoveColor(), t.showAttackColor(), t.showEnemyColor("e"); }, T::ATTACK},
        {[](T& t) { t.showMoveColor(), t.showAttackColor(), t.showFriendColor("u", true); }, T::FRIEND},
        {[](T& t) { t.showMoveColor(), t.showAttackColor(), t.showFriendColor("u", false); }, T::ATTACK},
    };
    for (const auto& [mark, shown] : cases) {
        FieldTile tile;
        mark(tile);
        EXPECT_EQ(tile.shownFlag(), shown);
    }
}

// Three tiles in a row, the last one a wall.
struct FreeTileTest : testing::Test {
    CActiveMapData::CSingleMapData::CMapTileData plain{0, 0, TILE_TYPE::PLAIN}, wall{0, 0, TILE_TYPE::WALL};
    FieldTile tiles[3];
    CTMoveType walk;
    Combatant dead, other;
    BattleState battle;

    FreeTileTest() {
        // A cost of -1 means that the ground cannot be entered, so the wall is no way out when the
        // middle tile is taken.
        walk.cost = {{TILE_TYPE::PLAIN, 1}, {TILE_TYPE::WALL, -1}};
        dead.moveType = &walk;
        for (int x = 0; x < 3; ++x) {
            tiles[x].x = x;
            tiles[x].data = x == 2 ? &wall : &plain;
            battle.m_MapTiles.push_back({&tiles[x]});
        }
        // The search learns of the other unit through the teams.
        battle.m_EnemyTeam.units = {&other};
    }
};

TEST_F(FreeTileTest, BringsAUnitBackWhereItDiedOrBesideThat) {
    other.tilePosition = {0, 0};
    EXPECT_EQ(freeTileNear(battle, dead, {1, 0}), (TilePos{1, 0}));
    other.tilePosition = {1, 0};
    EXPECT_EQ(freeTileNear(battle, dead, {1, 0}), (TilePos{0, 0}));
}

// From x = 40 the nearest tiles are the wall at 2 and the occupied one at 1, so the search has to
// reach as far as 40 steps before it finds x = 0.
TEST_F(FreeTileTest, FindsAPlaceOnTheFarSideOfALargeMap) {
    other.tilePosition = {1, 0};
    EXPECT_EQ(freeTileNear(battle, dead, {40, 0}), (TilePos{0, 0}));
}

} // namespace
