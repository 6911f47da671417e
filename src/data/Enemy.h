// The enemies of the quest battles, and the supporters that play by themselves.
#pragma once

#include "data/Enums.h"

#include <vector>

struct CTEnemyData {
    struct CTEnemyDrop {
        std::string rewardId;
        int prob = 0;
    };

    // Five parts: those of the battle id and a number whose hundreds are the difficulty. They overrule the
    // five numbers below.
    std::string id;
    int kara = 0;
    int world = 0, midmap = 0, quest = 0, battle = 0, difficulty = 0;
    int16_t index = 0;
    std::string mapid;
    std::string resourceId; // the unit whose look it takes
    std::string name;
    int level = 0;
    UNIT_RARITY rarity{};
    Element element{};
    Gender gender{};
    std::string tribe, realm, job;
    int exp_in_battle = 0;
    int exp_in_dead = 0; // for the unit that defeats it
    AttackElement attack_element{};
    EQUIP_TYPE weapon{};
    MOVE_TYPE move{};

    int hp = 0, atk = 0, def = 0, mdef = 0;
    int physic_guard = 0, physic_perforate = 0, physic_mitig = 0, physic_avoid = 0;
    int magic_guard = 0, magic_perforate = 0, magic_mitig = 0, magic_avoid = 0, critical = 0;
    int poison_guard = 0, poison_resist = 0, sleep_resist = 0, paralysis_resist = 0, silence_resist = 0;

    // The five skill slots: count at the start, count and chance of use.
    int skill1_count_s = 0, skill2_count_s = 0, skill3_count_s = 0, skill4_count_s = 0, skill5_count_s = 0;
    int skill1_count = 0, skill2_count = 0, skill3_count = 0, skill4_count = 0, skill5_count = 0;
    int skill1_prob = 0, skill2_prob = 0, skill3_prob = 0, skill4_prob = 0, skill5_prob = 0;
    std::string skill1, skill2, skill3, skill4, skill5;

    std::string passive1, passive2, passive3;
    std::string reward1, reward2, reward3, reward4;
    int prob1 = 0, prob2 = 0, prob3 = 0, prob4 = 0;
    std::string AI;

    std::string battleId; // made of the numbers
    std::vector<CTEnemyDrop> drops;

    void afterRead();
    REFLECT(CTEnemyData, id, kara, world, midmap, quest, battle, difficulty, index, mapid, resourceId, name,
        level, rarity, element, gender, tribe, realm, job, exp_in_battle, exp_in_dead, attack_element, weapon,
        move, hp, atk, def, mdef, physic_guard, physic_perforate, physic_mitig, physic_avoid, magic_guard,
        magic_perforate, magic_mitig, magic_avoid, critical, poison_guard, poison_resist, sleep_resist,
        paralysis_resist, silence_resist, skill1_count_s, skill1_count, skill1_prob, skill2_count_s,
        skill2_count, skill2_prob, skill3_count_s, skill3_count, skill3_prob, skill4_count_s, skill4_count,
        skill4_prob, skill5_count_s, skill5_count, skill5_prob, skill1, skill2, skill3, skill4, skill5,
        passive1, passive2, passive3, reward1, prob1, reward2, prob2, reward3, prob3, reward4, prob4, AI)
};

struct CTAlly {
    std::string id;
    std::string characterId; // the unit
    int level = 0;
    std::string attack, support, passive1, passive2, passive3; // skills
    int mysteryLevel = 0, additionalLuck = 0;
    std::string equipId;
    int equipLevel = 0;
    REFLECT(CTAlly, id, characterId, level, attack, support, passive1, passive2, passive3, mysteryLevel,
        additionalLuck, equipId, equipLevel)
};
