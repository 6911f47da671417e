// A running battle as the rules know it: its map and tiles, its two sides, its turn and phase. The scene's
// CBattleInnerManager is one; tests make one without a scene.
#pragma once

#include "battle/rules/CBattleTeam.h"
#include "battle/rules/FieldTile.h"
#include "data/Enums.h"
#include "data/Map.h"

#include <optional>

struct CTBattleDetail;

class BattleState {
public:
    // What happens next in the battle. Its course:
    //
    //     START, INITIAL             the battle is built
    //     TURN_START                 a turn of both sides begins
    //         USER_TURN_INIT
    //         USER_TURN              the player gives orders
    //         USER_ATTACKING         one of them is played
    //         USER_CHECK_RESULT      and the player goes on
    //         USER_TURN_END
    //         ENEMY_TURN_INIT, ENEMY_TURN, ENEMY_TURN_END
    //     TURN_END                   and from TURN_START again
    //
    //     SHOW_WIN_LOSE              the battle is decided
    //     SHOW_RESULT, SHOW_RESULT_LOSE or SHOW_ARENA_RESULT
    //     END_BATTLE                 back to the menu
    //
    // TurnLoop::frame() lists who does the work of each phase.
    enum class PHASE {
        START,
        INITIAL,
        TURN_START,
        USER_RESET_FORMATION,
        USER_TURN_INIT,
        USER_TURN,
        USER_ATTACKING, // an action of the player is being played
        USER_CHECK_RESULT,
        USER_MYSTERY_SELECT,
        USER_TURN_END,
        ENEMY_TURN_INIT,
        ENEMY_TURN,
        ENEMY_ATTACKING,
        ENEMY_CHECK_RESULT,
        ENEMY_TURN_END,
        TURN_END,
        SHOW_WIN_LOSE,
        SHOW_RESULT,
        SHOW_RESULT_LOSE,
        SHOW_ARENA_RESULT,
        END_BATTLE,
        LOSE_SELECT_HEAL,
        WAIT, // a callback sets the next one
        PAUSE,
        TUTORIAL_INITIAL,
        TUTORIAL_CHECK
    };

    PHASE m_ePhase = PHASE::START;
    bool isPhase(PHASE phase) const { return m_ePhase == phase; }
    bool isEnemyPhase() const {
        return m_ePhase >= PHASE::ENEMY_TURN_INIT && m_ePhase <= PHASE::ENEMY_TURN_END;
    }

    int m_nTurnCount = 0;     // 1 in the first turn
    int m_nContinueCount = 0; // continues bought
    int m_TresureCount = 0;   // treasures taken
    bool m_bGiveUp = false;
    TUTORIAL_FLAG playerTutorialFlag = TUTORIAL_FLAG::FINISH;
    bool isTutorial() const { return playerTutorialFlag != TUTORIAL_FLAG::FINISH; }

    // --- what is fought over ---

    const CActiveMapData* m_MapData = nullptr;
    int m_nowMapIndex = 0;
    int m_Difficulty = 0; // from 0; see getDifficulty
    bool m_bArena = false;
    std::string m_strArenaId;
    std::vector<std::string> m_ArenaEnemys;

    const CActiveMapData* getActiveMapData() const { return m_MapData; }
    int getDifficulty() const { return m_Difficulty + 1; } // as requests, tables and views count it
    bool isArena() const { return m_bArena; }
    // Its rules: conditions, missions, rewards; none when the tables have no such battle.
    const CTBattleDetail* getBattleDetail() const;
    // Start tiles and line-up; none when the map has no such difficulty.
    const CActiveMapData::CSingleMapData::CDifficulty* lineUp() const;
    bool isFirstUserUnitPos(TilePos tile) const;
    const CActiveMapData::CSingleMapData::CMapTileData* getTile(int index, int x, int y) const;

    // --- who fights ---

    CBattleTeam m_UserTeam, m_EnemyTeam;
    std::vector<Combatant*> m_MapObjects;

    CBattleTeam& getUserTeam() { return m_UserTeam; }
    CBattleTeam& getEnemyTeam() { return m_EnemyTeam; }
    const std::vector<Combatant*>& getAllMapObjectUnit() const { return m_MapObjects; }

    // None when nobody has the id.
    Combatant* getEnemyUnitData(std::string_view cardId) const;
    Combatant* getUserUnitData(std::string_view cardId) const;

    // --- the tiles ---

    std::vector<std::vector<FieldTile*>> m_MapTiles; // by column and row

    FieldTile* getBattleTile(TilePos tile) const; // none outside of the map
    FieldTile* getBattleTile(int x, int y) const { return getBattleTile(TilePos{x, y}); }

    // Who is shown there: an enemy, else a player's unit, else an object.
    Combatant* getUnitInTile(TilePos tile) const;
    // The player's unit whose move began there.
    Combatant* getUserUnitInTile(TilePos tile) const;
    Combatant* getMapObjectUnit(TilePos tile) const;
};
