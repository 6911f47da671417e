// The arenas, their floors, the reward tracks, and the ranking boards that replies bring.
#pragma once

#include "engine/Reflect.h"

#include <string>
#include <vector>

struct CTArenaData {
    enum class Type { PERMANENT = 1, RANKING };
    REFLECT_NESTED_ENUM(Type, PERMANENT, RANKING)

    std::string id;
    Type type{};
    std::string name, info;
    int max_height = 0; // the top floor
    std::string specialRule, startdate, enddate;
    std::string reward_reach, reward_period, reward_ranking; // reward tracks
    int reward_period_cycle = 0;                             // days
    REFLECT(CTArenaData, id, type, name, info, max_height, specialRule, startdate, enddate, reward_reach,
        reward_period, reward_ranking, reward_period_cycle)
};

struct CTArenaFloorExp {
    int id = 0; // of the floor track
    int level = 0;
    int exp = 0; // points to pass the floor

    std::string key; // id and level joined by "_"
    void afterRead() { key = std::to_string(id) + "_" + std::to_string(level); }
    REFLECT(CTArenaFloorExp, id, level, exp)
};

// One step of a reward track, for a range of points or, in rankings, of places.
struct CTStepRewardChild {
    std::string id;
    int idx = 0, min = 0, max = 0;
    std::string reward1, reward2, reward3, reward4, reward5; // empty when there are fewer
    REFLECT(CTStepRewardChild, id, idx, min, max, reward1, reward2, reward3, reward4, reward5)
};

struct CTStepReward {
    std::string id;
    std::vector<const CTStepRewardChild*> list;
};

struct CArenaRanking {
    std::string name;
    int rank = 0; // the player's, not the place
    std::string icon;
    int point = 0;
    int index = 0; // the place
    REFLECT(CArenaRanking, name, rank, icon, point, index)
};

struct CEventRanking {
    std::string userId, eventId, name;
    int rank = 0; // the player's, not the place
    std::string icon;
    int point = 0;
    int index = 0; // the place
    REFLECT(CEventRanking, userId, eventId, name, rank, icon, point, index)
};
