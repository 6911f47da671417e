// The equipment. The last digit of an equipment id is its star: the same piece at another star differs only
// there.
#pragma once

#include "data/Enums.h"
#include "data/Material.h"

struct CTEquip {
    std::string id, name;
    int displayOrder = 0;
    int rarity = 0, max_rarity = 0; // stars
    std::string rarity2;            // read it through Rarity2
    Element element{};
    EQUIP_TYPE type{};
    std::string character; // "0" fits every unit; else the family that it is made for
    EQUIP_FRAME frame{};
    AttackElement atk_type{};
    int exp_table_id = 0;
    std::string saleItemId; // what selling one piece yields
    int saleItemNum = 0;
    int max_level = 0;

    // At level 1.
    int hp = 0, atk = 0, def = 0, mdef = 0, physic_guard = 0, physic_perforate = 0, physic_mitig = 0;
    int magic_guard = 0, magic_perforate = 0, magic_mitig = 0, critical = 0, luck = 0;

    // Factors from one level to the next.
    float hp_growth = 0, atk_growth = 0, def_growth = 0, mdef_growth = 0, physic_guard_growth = 0;
    float physic_perforate_growth = 0, physic_mitig_growth = 0, magic_guard_growth = 0,
          magic_perforate_growth = 0;
    float magic_mitig_growth = 0, critical_growth = 0;

    int poison_resist = 0, sleep_resist = 0, paralysis_resist = 0, silence_resist = 0;
    std::string skill; // "0" for none
    std::string desc;

    UNIT_RARITY Rarity2() const { return rarityOf(rarity2); }

    // A copy with the values at a level.
    CTEquip getDataWithStatus(int level) const;

    REFLECT(CTEquip, id, name, displayOrder, rarity, max_rarity, rarity2, element, type, character, frame,
        atk_type, exp_table_id, saleItemId, saleItemNum, max_level, hp, atk, def, mdef, physic_guard,
        physic_perforate, physic_mitig, magic_guard, magic_perforate, magic_mitig, critical, luck, hp_growth,
        atk_growth, def_growth, mdef_growth, physic_guard_growth, physic_perforate_growth,
        physic_mitig_growth, magic_guard_growth, magic_perforate_growth, magic_mitig_growth, critical_growth,
        poison_resist, sleep_resist, paralysis_resist, silence_resist, skill, desc)
};

enum class EQUIP_SALE_TYPE { MONEY = 1, ITEM };

struct CTEquipSale {
    std::string id;
    int seq = 0;
    EQUIP_SALE_TYPE type{};
    std::string itemId;
    int num = 0;
    REFLECT(CTEquipSale, id, seq, type, itemId, num)
};

// A material of type 1 is a piece of the equipment `itemId` at that star or higher; any other is an item.
using CTEquipEvolutionMaterial = CTMaterial;

struct CTEquipEvolution : MaterialColumns {
    std::string id; // of the equipment that evolves
    std::string afterEvoId;
    int money = 0;
    REFLECT(CTEquipEvolution, id, afterEvoId, money)
};
