// A block of combat stats. A unit has one for itself, for its tile and its equipment, and one for each effect
// upon it; what the battle asks for is the sum over all of them.
#pragma once

#include "data/Map.h"
#include "engine/Reflect.h"
#include "toolkit/OrderedMap.h"

struct CTBuf;
struct CTCharacter;
struct CTEnemyData;
struct CTEquip;

// At most one tile type for each effect.
using TileEffects = Vel::OrderedMap<TILE_EFFECT, const CTTileType*>;

struct Status {
    int maxhp = 0, atk = 0, def = 0, mdef = 0, hit = 0;
    int physic_guard = 0, physic_perforate = 0, physic_mitig = 0, physic_avoid = 0;
    int magic_guard = 0, magic_perforate = 0, magic_mitig = 0, magic_avoid = 0, critical = 0;
    int poison_guard = 0, poison_resist = 0, sleep_resist = 0, paralysis_resist = 0, silence_resist = 0;
    int move = 0;
    int element_intense = 0; // percentage points that widen an advantage or disadvantage of elements

    // Of effects only: how long they have lasted, and what they are.
    int phaseCount = 0, turnCount = 0, battleCount = 0;
    const CTBuf* buf = nullptr;

    Status() = default;

    // A unit's own stats.
    explicit Status(const CTCharacter& unit);
    explicit Status(const CTEnemyData& enemy);
    explicit Status(const CTMapObject& object);
    explicit Status(const CTEquip& equip);

    // What the tile adds. Percentages are taken of the record's own stats.
    Status(const CTCharacter& unit, const TileEffects& tile);
    Status(const CTEnemyData& enemy, const TileEffects& tile);
    Status(const CTMapObject& object, const TileEffects& tile);

    // What an effect adds.
    Status(const CTCharacter& unit, const CTBuf& buf);
    Status(const CTEnemyData& enemy, const CTBuf& buf);

    // Adds the stats of b to a, which is returned. Counters and effect of a stay.
    static Status& add(Status& a, const Status& b);

    // The stats alone.
    REFLECT(Status, maxhp, atk, def, mdef, hit, physic_guard, physic_perforate, physic_mitig, physic_avoid,
        magic_guard, magic_perforate, magic_mitig, magic_avoid, critical, poison_guard, poison_resist,
        sleep_resist, paralysis_resist, silence_resist, move, element_intense)
};
