// The battles of the quests: one row a battle, one a battle and difficulty, and what they refer to.
#pragma once

#include "data/Enums.h"
#include "data/Skill.h"
#include "toolkit/DateTime.h"

#include <string>
#include <vector>

struct CTBattleData {
    int world = 0, midmap = 0, quest = 0, battle = 0;
    std::string name, info, bg_image, main_bgm, battle_bgm;
    std::string scenarioId; // empty for none
    std::string start, end;
    bool displayTime = false;

    std::string id, questId, midmapId; // made of the numbers
    Vel::DateTime start_time, end_time;

    void afterRead();
    REFLECT(CTBattleData, world, midmap, quest, battle, name, info, bg_image, main_bgm, battle_bgm,
        scenarioId, start, end, displayTime)
};

struct CTBattleDetail {
    struct CTBattleRewardCondition {
        std::string drop; // a reward id
        int prob = 0;
    };

    int world = 0, midmap = 0, quest = 0, battle = 0, difficulty = 0;
    int lv = 0;
    int ap = 0; // stamina
    int player_exp = 0, unit_exp = 0;
    int ticket_num = 0; // speed tickets that can be used; 0 for none
    QUEST_SUPPORT_TYPE support_type{};
    std::string support1, support2, support3; // allies offered as supporters
    int max_unit_num = 0;
    bool is_continue = false;
    std::string win_condition, lose_condition, ai_move;
    int max_rarity = 0;
    std::string mission1, mission2, mission3;
    std::string mission_reward1, mission_reward2, mission_reward3;
    std::string reward; // for the first clear
    std::string drop1, drop2, drop3, drop4;
    int prob1 = 0, prob2 = 0, prob3 = 0, prob4 = 0;

    std::string id, battleId, questId; // made of the numbers; `id` ends in the difficulty
    std::vector<CTBattleRewardCondition> drops;

    // Those of support1 to support3 that are filled.
    std::vector<std::string> GetSupportIds() const;

    void afterRead();
    REFLECT(CTBattleDetail, world, midmap, quest, battle, difficulty, lv, ap, player_exp, unit_exp,
        ticket_num, support_type, support1, support2, support3, max_unit_num, is_continue, win_condition,
        lose_condition, ai_move, max_rarity, mission1, mission2, mission3, mission_reward1, mission_reward2,
        mission_reward3, reward, drop1, prob1, drop2, prob2, drop3, prob3, drop4, prob4)
};

struct CTReward {
    std::string id, title, message, iconId;
    ITEM_TYPE type{};
    int num = 0;
    std::string param; // the id of what is given
    REFLECT(CTReward, id, title, message, iconId, type, num, param)
};

struct CTWinloseCondition {
    enum class C {
        TURN = 1,
        C_ELIMINATE = 2,
        C_DEAD = 4,
        C_UNIT_NUM = 8,
        C_TILE_X = 16,
        C_TILE_Y = 32,
        O_ELIMINATE = 2048,
        O_DEAD = 4096,
        O_UNIT_NUM = 8192,
        O_TILE_X = 16384,
        O_TILE_Y = 32768
    };
    static const ConditionWords<C> DICT;

    std::string id, name;
    std::string code; // without its blanks
    ConditionList condition;

    std::string ToString() const { return CTSkillCondition::list_log(condition, " "); }

    void afterRead();
    REFLECT(CTWinloseCondition, id, name, code)
};

// The factor of the experience from a distance of levels on.
struct CTExpBattleRate {
    int id = 0, level = 0;
    float value = 0;
    REFLECT(CTExpBattleRate, id, level, value)
};

struct CTHoliday {
    int id = 0;
    std::string date;
    Vel::DateTime datetime;
    void afterRead();
    REFLECT(CTHoliday, id, date)
};
