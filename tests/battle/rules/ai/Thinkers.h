// A user at (0, 0) and an enemy at (4, 4) on a plain of 5 × 5 tiles, as the enemy's computer player sees
// them.
#pragma once

#include "battle/rules/Fighters.h"
#include "battle/rules/ai/Scoring.h"

// The battle holds pointers to the tiles, and the tiles to the grounds, all of them members here.
// A test can therefore change a ground in place, and the battle sees it without being built again.
struct Thinkers : Fighters {
    CActiveMapData::CSingleMapData::CMapTileData grounds[5][5];
    FieldTile tiles[5][5];
    CTMoveType walk;

    Thinkers() {
        // Set before each test, so that random choices do not depend on which tests ran earlier.
        Vel::C::setRandomSource(Vel::C::seededRandom(1));
        walk.moveType = MOVE_TYPE::WALK;
        // A negative cost bars the way.
        walk.cost = {{TILE_TYPE::PLAIN, 1}, {TILE_TYPE::FOREST, 3}, {TILE_TYPE::WALL, -1}};
        for (int x = 0; x < 5; ++x) {
            // The outer list runs over x and the inner one over y, as in grounds[x][y].
            battle.m_MapTiles.emplace_back();
            for (int y = 0; y < 5; ++y) {
                grounds[x][y].type = TILE_TYPE::PLAIN;
                tiles[x][y].data = &grounds[x][y];
                battle.m_MapTiles.back().push_back(&tiles[x][y]);
            }
        }
        for (Combatant* unit : {&user, &enemy}) {
            unit->moveType = &walk;
            unit->baseStatus.move = 3;
        }
        place(enemy, {4, 4});
        battle.m_UserTeam.units = {&user};
        battle.m_EnemyTeam.units = {&enemy};
    }

    static void place(Combatant& unit, TilePos tile) {
        unit.tilePosition = tile;
        // Comes after the new tile is set, since it works from that.
        unit.ResetTilePos();
    }

    // Seen from the enemy: its own side is the enemy team, the other one the user's.
    EvalTeam own() { return {battle.m_EnemyTeam, battle.m_MapObjects, ""}; }
    EvalTeam other() { return {battle.m_UserTeam, battle.m_MapObjects, ""}; }
    EvalUnits everybody() {
        EvalUnits all;
        for (const EvalTeam& team : {own(), other()})
            for (const auto& [unit, view] : team.units) all.add(unit, view);
        // Both sides are built from the same map objects, so they are taken from one side alone.
        for (const auto& [object, view] : own().objects) all.add(object, view);
        return all;
    }
};
