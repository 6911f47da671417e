// The kinds that several master tables, the player's records and the screens share. Tables carry them as
// numbers, unless a record says that it reads the name.
#pragma once

#include "engine/Reflect.h"

#include <cstdint>

enum class Element {
    UNIT = -1,
    FIRE = 1,
    AQUA,
    WOOD,
    LIGHT,
    DARK,
    ALL,
    NONE = 100
}; // UNIT: the acting unit's own
REFLECT_ENUM(Element, UNIT, FIRE, AQUA, WOOD, LIGHT, DARK, ALL, NONE)

enum class Gender { MALE = 1, FEMALE };
enum class AttackElement { PHYSIC = 1, MAGIC };
enum class EQUIP_TYPE { SWORD = 1, AXE, SPEAR, BOW, HAND, BOOK, WAND };
enum class MOVE_TYPE { WALK = 1, HEAVY, EQUE, FLY, WALK2, EQUE2, HEAVY2, FLY2, NO_MOVE };
enum class TILE_TYPE { PLAIN = 1, WALL, FOREST, WATER, CLIFF };

enum class UNIT_RARITY { NONE = -1, N, R, SR, SSR };
REFLECT_ENUM(UNIT_RARITY, NONE, N, R, SR, SSR)

// The class that a rarity text names in any letter case; NONE for any other text.
inline UNIT_RARITY rarityOf(std::string_view text) {
    return engine::enumValue<UNIT_RARITY>(text, engine::Case::Ignored).value_or(UNIT_RARITY::NONE);
}

// The expressions of standing pictures. BODY and NONE: no face over the body.
enum class CHARA_FACE { BODY = -1, NONE, NORMAL, FAN, ANGRY, SAD, SURPRYSE, AWKWARD };
REFLECT_ENUM(CHARA_FACE, BODY, NONE, NORMAL, FAN, ANGRY, SAD, SURPRYSE, AWKWARD)

enum class SKILL_TYPE {
    ATTACK = 1,
    SUPPORT,
    PASSIVE,
    STATUS,
    MYSTERY = 10,
    SAPPORT_MYSTERY,
    ALL_MYSTERY = 20,
    SAPPORT_ALL_MYSTERY
};

// What a granted thing is.
enum class ITEM_TYPE { STONE = 1, MONEY, ITEM, EQUIPMENT, UNIT, OD, REAL_MONEY, PAID_STONE = 10, NONE = 100 };
// What an item does.
enum class ITEM_EFFECT_TYPE {
    RECORVER = 2,
    MATERIAL = 1,
    FRAGMENT = 3,
    ITEM_PACK,
    ARENA_RECOVER,
    MEDAL = 10,
    BOOK,
    OTHER = 20,
    ICON = 100
};

enum class QUEST_TYPE { STORY = 1, DAILY, LIMITED, EVENT, SPECIAL, CHARACTER, ARENA };
enum class QUEST_DIFFICULTY { NORMAL = 1, HARD, EXTRA };
enum class QUEST_SUPPORT_TYPE { NONE, NPC, FRIEND, ALL };

enum class EQUIP_FRAME { WEAPON = 1, ARMOR, ACCESSARY };
enum class EQUIPL_SLOT_TYPE { WEAPON = 1, ARMOR, ACCESSARY1, ACCESSARY2, ACCESSARY3 };

enum class DECK_TYPE { QUEST, DEFENCE, ARENA };

// Where banners, missions, web pages and shortage dialogs lead. Tables name them in any letter case.
enum class GLOBAL_ACTION { NOTICE, SHOP, GACHA, QUEST, MAP, MISSION, ARENA, WEB, EVENT };
REFLECT_ENUM(GLOBAL_ACTION, NOTICE, SHOP, GACHA, QUEST, MAP, MISSION, ARENA, WEB, EVENT)

// Bits of the functions that the player has released.
enum class LIMITED_FUNCTION {
    DAILY_QUEST = 1,
    SKILL = 2,
    MYSTERY = 4,
    EVOLUTION = 8,
    EQUIP_REINFORCE = 16,
    REINFORCE = 32,
    ARENA = 64
};
REFLECT_ENUM(LIMITED_FUNCTION, DAILY_QUEST, SKILL, MYSTERY, EVOLUTION, EQUIP_REINFORCE, REINFORCE, ARENA)

// The stages of the first-play tutorial.
enum class TUTORIAL_FLAG {
    SCENARIO1 = 1,
    BATTLE1,
    SCENARIO2,
    DECK,
    BATTLE2,
    SCENARIO3,
    GACHA_DRAW,
    GACHA_DRAW2,
    GACHA_RESULT,
    FINISH = 99
};

// Bits of the features whose explanation the player has seen.
enum class FUNCTIONAL_TUTORIAL_FLAG : int64_t {
    MISSION = 1 << 0,
    DAILY_QUEST = 1 << 1,
    CHARCTER_QUEST = 1 << 2,
    SUPPORT_DECK = 1 << 3,
    REINFORCE = 1 << 4,
    SKILL = 1 << 5,
    MYSTERY_REINFORCE = 1 << 6,
    EVOLUTION = 1 << 7,
    LUCK_REINFORCE = 1 << 8,
    EQUIP_REINFORCE = 1 << 9,
    FRAGMENT_GET = 1 << 10,
    UNIT_RELEASE = 1 << 11,
    SHOP = 1 << 12,
    DEFENCE_DECK = 1 << 13,
    RANKING_DEFENCE_DECK = 1 << 14,
    ARENA = 1 << 15,
    ARENA_REWARD = 1 << 16,
    RANKING_REWARD = 1 << 17,
    SCRATCH = 1 << 18
};
REFLECT_ENUM(FUNCTIONAL_TUTORIAL_FLAG, MISSION, DAILY_QUEST, CHARCTER_QUEST, SUPPORT_DECK, REINFORCE, SKILL,
    MYSTERY_REINFORCE, EVOLUTION, LUCK_REINFORCE, EQUIP_REINFORCE, FRAGMENT_GET, UNIT_RELEASE, SHOP,
    DEFENCE_DECK, RANKING_DEFENCE_DECK, ARENA, ARENA_REWARD, RANKING_REWARD, SCRATCH)
