// The bits of the filters of the unit and equipment lists, by groups: a piece passes when, in every group
// with a chosen bit, one of the chosen bits fits it.
#pragma once

#include "engine/Reflect.h"

#include <utility>
#include <vector>

// Each category stands for one run of neighbouring bits below, in the same order: RARITY for N to
// SSR, STAR for STAR2 to STAR7, and so on.
enum class CARD_FILTER_CATEGORY { RARITY, STAR, ELEMENT, MOVE, WEAPON };
// Every value is a bit of its own, so that choices add up in one number: SR with FIRE is 4 + 1024
// = 1028.
enum class CARD_FILTER_TYPE {
    N = 1 << 0,
    R = 1 << 1,
    SR = 1 << 2,
    SSR = 1 << 3,
    STAR2 = 1 << 4,
    STAR3 = 1 << 5,
    STAR4 = 1 << 6,
    STAR5 = 1 << 7,
    STAR6 = 1 << 8,
    STAR7 = 1 << 9,
    FIRE = 1 << 10,
    AQUA = 1 << 11,
    WOOD = 1 << 12,
    LIGHT = 1 << 13,
    DARK = 1 << 14,
    WALK = 1 << 15,
    HEAVY = 1 << 16,
    EQUE = 1 << 17,
    FLY = 1 << 18,
    SWORD = 1 << 19,
    AXE = 1 << 20,
    SPEAR = 1 << 21,
    BOW = 1 << 22,
    HAND = 1 << 23,
    BOOK = 1 << 24,
    WAND = 1 << 25
};
// Repeats the names above, so a new value has to be entered in both lists.
REFLECT_ENUM(CARD_FILTER_TYPE, N, R, SR, SSR, STAR2, STAR3, STAR4, STAR5, STAR6, STAR7, FIRE, AQUA, WOOD,
    LIGHT, DARK, WALK, HEAVY, EQUE, FLY, SWORD, AXE, SPEAR, BOW, HAND, BOOK, WAND)

enum class EQUIP_FILTER_CATEGORY { RARITY, STAR, WEAPON, ETC };
// Shared names do not mean shared bits: STAR1 moves the later ones up, so STAR2 is 32 here and 16
// for units. A stored choice must be read with the enum it was made with.
enum class EQUIP_FILTER_TYPE {
    N = 1 << 0,
    R = 1 << 1,
    SR = 1 << 2,
    SSR = 1 << 3,
    STAR1 = 1 << 4,
    STAR2 = 1 << 5,
    STAR3 = 1 << 6,
    STAR4 = 1 << 7,
    STAR5 = 1 << 8,
    STAR6 = 1 << 9,
    STAR7 = 1 << 10,
    SWORD = 1 << 11,
    AXE = 1 << 12,
    SPEAR = 1 << 13,
    BOW = 1 << 14,
    HAND = 1 << 15,
    BOOK = 1 << 16,
    WAND = 1 << 17,
    EXCLUSIVE = 1 << 18,
    FAVORITE = 1 << 19,
    EFFECT = 1 << 20,
    NOEFFECT = 1 << 21
};
REFLECT_ENUM(EQUIP_FILTER_TYPE, N, R, SR, SSR, STAR1, STAR2, STAR3, STAR4, STAR5, STAR6, STAR7, SWORD, AXE,
    SPEAR, BOW, HAND, BOOK, WAND, EXCLUSIVE, FAVORITE, EFFECT, NOEFFECT)

template <class Category, class Bit>
using FilterGroups = std::vector<std::pair<Category, std::vector<Bit>>>;
