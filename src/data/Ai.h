// The weights by which the AI plays: which unit acts next, and how one unit scores its moves and targets.
#pragma once

#include "data/Enums.h"
#include "toolkit/DataRef.h"
#include "toolkit/OrderedMap.h"

#include <string>
#include <vector>

// Weights in percent that choose the next unit of a side.
struct CTAIMove {
    std::string id;
    int hp = 0, rhp = 0, atk = 0, def = 0, mdef = 0,
        lv = 0; // 0 leaves the value out; below 0 favours low ones
    int fire = 0, aqua = 0, wood = 0, light = 0, dark = 0;
    int sword = 0, axe = 0, spear = 0, bow = 0, hand = 0, book = 0, wand = 0;
    int walk = 0, heavy = 0, eque = 0, fly = 0;
    int physic = 0, magic = 0;
    int normal = 0, rare = 0, srare = 0, ssrare = 0;
    int plane = 0, wall = 0, forest = 0, water = 0, cliff = 0;
    int no1 = 0, no2 = 0, no3 = 0, no4 = 0, no5 = 0, no6 = 0, no7 = 0, no8 = 0;

    // Factors; 1 for a kind without a weight.
    float getElementParam(Element element) const;
    float getEquipParam(EQUIP_TYPE weapon) const;
    float getMoveParam(MOVE_TYPE move) const;
    float getAtkParam(AttackElement attack) const;
    float getRareParam(UNIT_RARITY rarity) const;
    float getTileParam(TILE_TYPE tile) const;
    float getIndexParam(int position) const; // from 0

    REFLECT(CTAIMove, id, hp, rhp, atk, def, mdef, lv, fire, aqua, wood, light, dark, sword, axe, spear, bow,
        hand, book, wand, walk, heavy, eque, fly, physic, magic, normal, rare, srare, ssrare, plane, wall,
        forest, water, cliff, no1, no2, no3, no4, no5, no6, no7, no8)
};

// Weights of one unit's moves and targets, by keys that are words joined by "_".
struct CTAIType {
    enum class T {
        SELF,
        TARGET,
        MOVE,
        DISTANCE,
        ATTACK,
        SUPPORT,
        FORM,
        DAMAGE,
        HP,
        ATK,
        DEF,
        MDEF,
        MOVE_TYPE,
        ELEMENT,
        HIGH,
        LOW,
        LAST,
        MAX,
        NEAR,
        FAR,
        ATTACK_FORM,
        UNION_FORM,
        SUPPORT_FORM,
        WALK,
        HEAVY,
        EQUE,
        FLY,
        ADV,
        UNF,
        FIRE,
        AQUA,
        WOOD,
        DARK,
        LIGHT
    };
    // The word of each member, by its number.
    static const std::vector<std::string_view> TypeNames;

    std::string id, name;
    Vel::OrderedMap<std::string, int16_t> types; // every weight that the row has

    // Those that have a name; 0 when the row lacks them.
    int self_move_high = 0, self_move_low = 0, self_distance_near = 0, self_distance_far = 0;
    int self_attack_high = 0, self_attack_low = 0, self_support_high = 0, self_support_low = 0;
    int self_form_attack = 0, self_form_support = 0, self_form_union = 0;
    int target_hp_high = 0, target_hp_low = 0, target_atk_high = 0, target_atk_low = 0;
    int target_def_high = 0, target_def_low = 0, target_mdef_high = 0, target_mdef_low = 0;
    int target_damage_max = 0, target_damage_last = 0;
    int target_move_walk = 0, target_move_eque = 0, target_move_heavy = 0, target_move_fly = 0;
    int target_element_adv = 0, target_element_unf = 0, target_element_fire = 0, target_element_aqua = 0;
    int target_element_wood = 0, target_element_light = 0, target_element_dark = 0;

    CTAIType() = default;
    explicit CTAIType(const Vel::DataStore& row);

    // The weight under the key that the words compose, or under a whole key; 0 without one.
    int _(std::initializer_list<T> words) const;
    int _(std::string_view key) const;

    REFLECT(CTAIType, self_move_high, self_move_low, self_distance_near, self_distance_far, self_attack_high,
        self_attack_low, self_support_high, self_support_low, self_form_attack, self_form_support,
        self_form_union, target_hp_high, target_hp_low, target_atk_high, target_atk_low, target_def_high,
        target_def_low, target_mdef_high, target_mdef_low, target_damage_max, target_damage_last,
        target_move_walk, target_move_eque, target_move_heavy, target_move_fly, target_element_adv,
        target_element_unf, target_element_fire, target_element_aqua, target_element_wood,
        target_element_light, target_element_dark)
};
