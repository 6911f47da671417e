// The items, what packs of them hold, and where to get them.
#pragma once

#include "data/Enums.h"
#include "data/Material.h"
#include "toolkit/DateTime.h"

struct CTCharacter;

struct CTItem {
    std::string id;
    ITEM_EFFECT_TYPE type{};
    std::string name, description;
    // ITEM_PACK: the pack's id. RECORVER: stamina, or "0" and then a percentage of the maximum.
    // ARENA_RECOVER: arena stamina. FRAGMENT: mystery experience. BOOK: the rarity text of its units.
    std::string value1, value2, value3;
    bool isLimited = false;
    std::string limitedTime;

    Vel::DateTime LimitedTime; // use by

    void afterRead();
    REFLECT(CTItem, id, type, name, description, value1, value2, value3, isLimited, limitedTime)
};

struct CTItemPack {
    std::string id;
    int seq = 0;
    ITEM_TYPE type{};
    int num = 0;
    std::string param; // the id of what it gives
    REFLECT(CTItemPack, id, seq, type, num, param)
};

struct CTItemGet {
    std::string id; // the item's
    int displayOrder = 0;
    int world = 0, midmap = 0, quest = 0, battle = 0, difficulty = 0;
    std::string shopId; // empty for a battle
    std::string name;

    std::string battleId, questId, midmapId; // made of the numbers
    void afterRead();
    REFLECT(CTItemGet, id, displayOrder, world, midmap, quest, battle, difficulty, shopId, name)
};

// The book that raises the mystery of a unit, by its rarity; none without one.
const CTItem* mysteryBookOf(const CTCharacter& unit);

// What the player calls a thing that is given, paid or sold; empty for what the tables lack.
std::string nameOf(ITEM_TYPE type, std::string_view id);
