// The battle field: the active map with its tiles, positions and enemies, and what tiles, move types and
// objects on the map do.
#pragma once

#include "data/Enums.h"

#include <map>
#include <string>
#include <vector>

struct CActiveMapData {
    struct Position {
        int x = 0, y = 0; // tile column and row
        REFLECT(Position, x, y)
    };
    struct CSingleMapData {
        struct CMapTileData {
            int x = 0, y = 0;
            TILE_TYPE type{};
            REFLECT(CMapTileData, x, y, type)
        };
        struct CMapTileDataX {
            std::vector<CMapTileData> T; // the column's tiles, from row 0
            REFLECT(CMapTileDataX, T)
        };
        struct CDifficulty {
            std::vector<Position> userFirstPos, enemyFirstPos, objectsFirstPos;
            std::vector<std::string> enemys, map_objects; // in the order of their positions
            REFLECT(CDifficulty, userFirstPos, enemyFirstPos, objectsFirstPos, enemys, map_objects)
        };

        int index = 0;
        int anchor_x = 0, anchor_y = 0; // the tile on which the view starts
        std::vector<CMapTileDataX> tiles;
        std::vector<CDifficulty> difficulty; // the first also serves arena battles

        // None outside of the lists.
        const CMapTileData* tile(int x, int y) const {
            if (x < 0 || y < 0 || size_t(x) >= tiles.size() || size_t(y) >= tiles[x].T.size()) return nullptr;
            return &tiles[x].T[y];
        }
        REFLECT(CSingleMapData, index, anchor_x, anchor_y, tiles, difficulty)
    };

    std::string id; // the battle's
    int w = 0, h = 0;
    std::vector<CSingleMapData> maps; // the stages

    void afterRead(); // no larger than the tiles that came
    REFLECT(CActiveMapData, id, w, h, maps)
};

enum class TILE_EFFECT {
    NONE,
    ATK,
    DEF,
    MDEF,
    MOVE,
    DAMAGE_EMPTY,
    DAMAGE_FIRE,
    DAMAGE_AQUA,
    DAMAGE_WOOD,
    DAMAGE_LIGHT,
    DAMAGE_DARK,
    HEAL,
    CHANGE_ADV
};

struct CTTileType {
    int id = 0;
    std::string name;
    int walk = 0, eque = 0, heavy = 0, fly = 0, walk2 = 0, eque2 = 0, heavy2 = 0, fly2 = 0,
        nomove = 0; // costs
    TILE_EFFECT effect{};
    int value = 0, valueP = 0;

    TILE_TYPE tileType{};                   // the id
    std::vector<std::string> effefctTarget; // numbers of the move types that feel the effect; all when empty

    // -1 for an unknown move type.
    int getCost(MOVE_TYPE move) const;

    void afterRead();
    REFLECT(CTTileType, id, name, walk, eque, heavy, fly, walk2, eque2, heavy2, fly2, nomove, effect, value,
        valueP)
};

// One move type that feels the effect of a tile type.
struct CTTileTypeMove {
    int id = 0; // of the tile type
    std::string target;
    REFLECT(CTTileTypeMove, id, target)
};

struct CTMoveType {
    int id = 0;
    std::string name;
    int move = 0; // points

    MOVE_TYPE moveType{};          // the id
    std::map<TILE_TYPE, int> cost; // of the tile types that were loaded before

    static constexpr int NO_COST = 9; // of tile types that the tables give none; in effect, a wall
    int getCost(TILE_TYPE tile) const;

    void afterRead();
    REFLECT(CTMoveType, id, name, move)
};

struct CTMapObject {
    enum class MAP_OBJECT_ACTION { ATTACK = 1, RIDE };
    enum class MAP_OBJECT_REWARD { ITEM = 1, TILE_EFFECT, CHANGE_CHIP_BLOCK };

    std::string id, mapid, resourceId, name;
    int hp = 0;
    MAP_OBJECT_ACTION action{};
    MAP_OBJECT_REWARD reward_type{};
    std::string reward; // by its type; for a tile effect the number of a tile type
    MOVE_TYPE move{};
    REFLECT(CTMapObject, id, mapid, resourceId, name, hp, action, reward_type, reward, move)
};
