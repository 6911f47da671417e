// The quest world above the battles: mid maps, the icons on them, quests with their periods, and missions.
#pragma once

#include "data/Enums.h"
#include "toolkit/DateTime.h"
#include "toolkit/OrderedMap.h"

#include <array>
#include <vector>

// How the quest menu shows a mid map: its quests one by one, as one row that opens a map, or as a group.
enum class MIDMAP_TYPE { LIST = 1, MAP, GROUP };

struct CTMidMapData {
    int world = 0, midmap = 0;
    std::string name, info;
    MIDMAP_TYPE type{};
    std::string banner;
    int displayOrder = 0;
    bool isEvent = false;
    std::string eventId, bgm;

    std::string id; // made of the numbers
    void afterRead();
    REFLECT(CTMidMapData, world, midmap, name, info, type, banner, displayOrder, isEvent, eventId, bgm)
};

// A quest's icon on the picture of its mid map.
struct CTInQuestData {
    std::string id;
    float x = 0, y = 0;
    std::vector<std::string> next;    // the quests that it leads to
    std::vector<std::string> battles; // none: only a story
    REFLECT(CTInQuestData, id, x, y, next, battles)
};

struct CTInMidMapSubData {
    std::string id, first;
    std::vector<CTInQuestData> quests;
    Vel::OrderedMap<std::string, const CTInQuestData*> questDictionary; // into `quests`

    CTInMidMapSubData() = default;
    CTInMidMapSubData(CTInMidMapSubData&&) = default; // a copy would point into the original
    CTInMidMapSubData& operator=(CTInMidMapSubData&&) = default;
    void afterRead();
    REFLECT(CTInMidMapSubData, id, first, quests)
};

// The table's row around such a layout.
struct CTInMidMap {
    std::string id, json;
    CTInMidMapSubData layout;
    void afterRead();
    REFLECT(CTInMidMap, id, json)
};

struct CTQuestData {
    int world = 0, midmap = 0, quest = 0;
    std::string name;
    std::string prerequisite; // the quest to clear before; "0" for none
    std::string banner;
    std::string mapId, mapEffectId; // picture on the quest map; "0" for none
    std::string info, scenarioId;
    std::string start, end;
    bool displayTime = false;
    int max_play_num = 0, max_npc_support_num = 0; // 0 for no limit
    QUEST_TYPE type{};
    std::string value1; // CHARACTER: the unit's family
    bool day0 = false, day1 = false, day2 = false, day3 = false, day4 = false, day5 = false, day6 = false;
    std::string limitedStart1, limitedEnd1, limitedStart2, limitedEnd2, limitedStart3, limitedEnd3;

    struct Window {
        Vel::DateTime start, end;
    };
    std::string id, midMapId; // made of the numbers
    Vel::DateTime start_time, end_time;
    std::array<Window, 3> limited; // when a LIMITED quest is open
    std::array<bool, 7> daily{};   // the weekdays on which it runs, from Sunday

    void afterRead();
    REFLECT(CTQuestData, world, midmap, quest, name, prerequisite, banner, mapId, mapEffectId, info,
        scenarioId, start, end, displayTime, max_play_num, max_npc_support_num, type, value1, day0, day1,
        day2, day3, day4, day5, day6, limitedStart1, limitedEnd1, limitedStart2, limitedEnd2, limitedStart3,
        limitedEnd3)
};

struct CTQuestMission {
    std::string id, name, description;
    std::string type;  // code of what is counted
    int condition = 0; // against `num`: 1 at most, 2 at least, 3 exactly, 4 anything but
    int num = 0;
    REFLECT(CTQuestMission, id, name, description, type, condition, num)
};

// What a number of achieved missions earns in a quest at a difficulty.
struct CTQuestMissionReward {
    struct CTQuestMissionRewardCondition {
        int achieve = 0;
        std::string reward;
    };

    int world = 0, midmap = 0, quest = 0, difficulty = 0;
    int achieve1 = 0, achieve2 = 0, achieve3 = 0, achieve4 = 0, achieve5 = 0;
    std::string reward1, reward2, reward3, reward4, reward5;

    std::string id; // the quest's with the difficulty
    std::vector<CTQuestMissionRewardCondition> rewards;

    void afterRead();
    REFLECT(CTQuestMissionReward, world, midmap, quest, difficulty, achieve1, reward1, achieve2, reward2,
        achieve3, reward3, achieve4, reward4, achieve5, reward5)
};
