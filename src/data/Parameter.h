// What configures the game: named parameters, when functions unlock, explanation pages, titles of stories and
// the music of the screens.
#pragma once

#include "data/Enums.h"

#include <optional>

enum class GAME_PARAM_IDS {
    MAX_EQUIP_FRAME,
    MAX_EXTRA_EQUIP_FRAME,
    EQUIP_UP_NEED_NUM,
    EQUIP_UP_RATE,
    STAMINA_RECOVER_TIME, // seconds for a point
    CHARGED_ITEM_NAME,
    MONEY_NAME,
    OD_NAME,
    LUCK_GROWTH_4,
    LUCK_GROWTH_5,
    LUCK_GROWTH_6,
    LUCK_GROWTH_7,
    MYSTERY_SUCCESS_RATE,
    TUTORIAL_GUEST_ID,
    TUTORIAL_GUEST_EXP,
    TUTORIAL_FIXED_DAMAGE,
    QUEST_DIFFICULTY_NORMAL,
    QUEST_DIFFICULTY_HARD,
    QUEST_DIFFICULTY_EXTRA,
    HEAL_GEM_NUM,
    ARENA_STAMINA_GEM,
    ARENA_STAMINA_GEM_RECOVER_NUM,
    STAMINA_RECOVER_GEM_NUM,
    STAMINA_RECOVER_GEM
};
REFLECT_ENUM(GAME_PARAM_IDS, MAX_EQUIP_FRAME, MAX_EXTRA_EQUIP_FRAME, EQUIP_UP_NEED_NUM, EQUIP_UP_RATE,
    STAMINA_RECOVER_TIME, CHARGED_ITEM_NAME, MONEY_NAME, OD_NAME, LUCK_GROWTH_4, LUCK_GROWTH_5, LUCK_GROWTH_6,
    LUCK_GROWTH_7, MYSTERY_SUCCESS_RATE, TUTORIAL_GUEST_ID, TUTORIAL_GUEST_EXP, TUTORIAL_FIXED_DAMAGE,
    QUEST_DIFFICULTY_NORMAL, QUEST_DIFFICULTY_HARD, QUEST_DIFFICULTY_EXTRA, HEAL_GEM_NUM, ARENA_STAMINA_GEM,
    ARENA_STAMINA_GEM_RECOVER_NUM, STAMINA_RECOVER_GEM_NUM, STAMINA_RECOVER_GEM)

enum class GAME_PARAM_INDEX { VALUE1, VALUE2, VALUE3 };

struct CTGameParameter {
    std::string id, value1, value2, value3;
    REFLECT(CTGameParameter, id, value1, value2, value3)
};

// Fragments that a unit needs for more luck at its last rarity; none where that is not offered.
std::optional<int> luckPrice(int maxRarity);

struct CTFunctionRelease {
    std::string id;       // names the function
    std::string battleId; // to clear; "0" for none
    int battleDifficulty = 0;
    int playerRank = 0; // to reach; 0 for none
    int condition = 0;  // 1: one of the two is enough

    LIMITED_FUNCTION ID{};
    void afterRead();
    REFLECT(CTFunctionRelease, id, battleId, battleDifficulty, playerRank, condition)
};

struct CTFunctionalTutorial {
    std::string id;   // names the feature
    std::string name; // of the picture

    FUNCTIONAL_TUTORIAL_FLAG ID{};
    void afterRead();
    REFLECT(CTFunctionalTutorial, id, name)
};

struct CTScenario {
    std::string id, title;
    REFLECT(CTScenario, id, title)
};

struct CTBgm {
    std::string id; // the inner screen
    std::string bgm;
    REFLECT(CTBgm, id, bgm)
};
