// The units: who they are, how they look and speak, what they turn into and what they can learn.
//
// A unit id names a unit at one rarity. The units that are one character share the family id `cId2`, which
// evolutions and learnable skills go by. Pictures and voices go by `resourceId`, icons by `cId`.
#pragma once

#include "data/Enums.h"
#include "data/Material.h"

struct CTBuf;

struct CTCharacter {
    std::string id, cId, cId2, name;
    int displayOrder = 0;
    int display = 0; // see isInBook
    std::string resourceId;
    int rarity = 0, max_rarity = 0;
    std::string rarity2; // read it through Rarity2
    Element element{};
    Gender gender{};
    std::string fragmentId, fragmentNum;
    std::string tribe, realm, job;
    MOVE_TYPE move{};
    AttackElement attack_element{};
    EQUIP_TYPE weapon{};
    int armor = 0;
    int exp_table_id = 0;
    int max_level = 0;
    int exp_rate = 0; // percent

    // At level 1.
    int hp = 0, atk = 0, def = 0, mdef = 0, speed = 0, luck = 0, max_luck = 0, hit = 0;
    int physic_guard = 0, physic_perforate = 0, physic_mitig = 0, physic_avoid = 0;
    int magic_guard = 0, magic_perforate = 0, magic_mitig = 0, magic_avoid = 0, critical = 0;

    // Factors from one level to the next.
    float hp_growth = 0, atk_growth = 0, def_growth = 0, mdef_growth = 0, speed_growth = 0;
    float physic_guard_growth = 0, physic_perforate_growth = 0, magic_guard_growth = 0,
          magic_perforate_growth = 0;
    float critical_growth = 0;

    int poison_guard = 0, poison_resist = 0, sleep_resist = 0, paralysis_resist = 0, silence_resist = 0;

    // Percent against defenders of that move type, element or weapon.
    int spatk_walk = 0, spatk_heavy = 0, spatk_eque = 0, spatk_fly = 0;
    int spatk_fire = 0, spatk_aqua = 0, spatk_wood = 0, spatk_light = 0, spatk_dark = 0;
    int spatk_sword = 0, spatk_axe = 0, spatk_spear = 0, spatk_arch = 0, spatk_hand = 0, spatk_book = 0;
    int spatk_wand = 0;

    int hp_add = 0, atk_add = 0, def_add = 0, mdef_add = 0; // in a copy at a level: what status skills added

    std::string attack, support, mystery; // skills
    int max_mystery_level = 0;
    std::string mystery_exp_table_id;
    std::string all_mystery, leader; // skills
    std::string cv, artist, profile;

    UNIT_RARITY Rarity2() const { return rarityOf(rarity2); }

    // Whether it stands for its family in the picture book. Enemies have no place there.
    bool isInBook() const { return id == cId2 && display == 1; }

    // A copy with the stats at a level. The level is taken as it is, also above max_level.
    CTCharacter getDataWithStatus(int level, int additionalLuck) const;
    // The same with what status effects add. Their percentages count from the stats at the level.
    CTCharacter getDataWithStatus(int level, int additionalLuck, const std::vector<const CTBuf*>& bufs) const;
    // A copy at a level with exactly that luck.
    CTCharacter getDataForPicturebook(int level, int luck) const;

    // The factor that the damage gains against a defender; 0 for kinds without a column.
    float getSPMoveType(MOVE_TYPE move) const;
    float getSPElementType(Element element) const;
    float getSPWeaponType(EQUIP_TYPE weapon) const;

    REFLECT(CTCharacter, id, cId, cId2, name, displayOrder, display, resourceId, rarity, max_rarity, rarity2,
        element, gender, fragmentId, fragmentNum, tribe, realm, job, move, attack_element, weapon, armor,
        exp_table_id, max_level, exp_rate, hp, atk, def, mdef, speed, luck, max_luck, hit, physic_guard,
        physic_perforate, physic_mitig, physic_avoid, magic_guard, magic_perforate, magic_mitig, magic_avoid,
        critical, hp_growth, atk_growth, def_growth, mdef_growth, speed_growth, physic_guard_growth,
        physic_perforate_growth, magic_guard_growth, magic_perforate_growth, critical_growth, poison_guard,
        poison_resist, sleep_resist, paralysis_resist, silence_resist, spatk_walk, spatk_heavy, spatk_eque,
        spatk_fly, spatk_fire, spatk_aqua, spatk_wood, spatk_light, spatk_dark, spatk_sword, spatk_axe,
        spatk_spear, spatk_arch, spatk_hand, spatk_book, spatk_wand, hp_add, atk_add, def_add, mdef_add,
        attack, support, mystery, max_mystery_level, mystery_exp_table_id, all_mystery, leader, cv, artist,
        profile)
};

// The point of a unit's full picture that screens place at their anchor.
struct CTCharacterImage {
    std::string id; // a resourceId
    int16_t center_x = 0, center_y = 0;
    REFLECT(CTCharacterImage, id, center_x, center_y)
};

enum class HV_FIRE { NONE, TAP, LOGIN };
enum class HV_LOGIN_TYPE { NONE, NORMAL, COME_BACK, DAY_COUNT, HOLIDAY };

// One line that a unit speaks on the home screen.
struct CTCharacterHomeVoice {
    std::string id; // a resourceId
    int idx = 0;
    std::string voice;
    HV_FIRE fire{};
    HV_LOGIN_TYPE login_type{};
    int login_param = 0; // COME_BACK: hours since the last login
    CHARA_FACE face{};
    uint16_t startMonth = 0, startDay = 0, endMonth = 0, endDay = 0; // both ends count
    uint16_t startTime = 0, endTime = 0;                             // hours; past midnight: 24 and more
    std::string text;
    REFLECT(CTCharacterHomeVoice, id, idx, voice, fire, login_type, login_param, face, startMonth, startDay,
        endMonth, endDay, startTime, endTime, text)
};

// What evolving from a rarity costs and gives. The default step is the one at which the unit is obtained.
struct CTCharacterEvolution : MaterialColumns {
    std::string id; // a family id
    int rarity = 0;
    std::string fragmentId;
    int num = 0;        // fragments to evolve
    int releaseNum = 0; // fragments to release the unit, on the default step
    bool defaultFlg = false;
    std::string afterEvoId;
    int money = 0;
    REFLECT(CTCharacterEvolution, id, rarity, fragmentId, num, releaseNum, defaultFlg, afterEvoId, money)
};

// A skill that a family can learn, from a rarity, level and grade on.
struct CTCharacterSkill : MaterialColumns {
    std::string id; // a family id
    std::string skillId;
    int rarity = 0, lv = 0, grade = 0;
    int money = 0;

    bool isReleasedAt(int unitRarity, int level, int unitGrade) const {
        return unitRarity >= rarity && level >= lv && unitGrade >= grade;
    }
    REFLECT(CTCharacterSkill, id, skillId, rarity, lv, grade, money)
};
