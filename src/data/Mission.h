// The missions and the login bonuses.
#pragma once

#include "data/Enums.h"
#include "toolkit/DateTime.h"

enum class MISSION_TYPE { ALL, DAILY, WEEKLY, NORMAL };
enum class LOGIN_BONUS_TYPE { CONTINUOUS = 1, LIMITED };

struct CTMissionCategory {
    std::string id, name;
    MISSION_TYPE type{};
    bool displayTime = false;
    int displayOrder = 0;
    std::string start, end;
    Vel::DateTime start_time, end_time;
    void afterRead();
    REFLECT(CTMissionCategory, id, name, type, displayTime, displayOrder, start, end)
};

struct CTMission {
    std::string id, name, description, categoryId;
    bool isStack = false; // of those that count the same, only the next one shows
    std::string missionType, param;
    int conditionNum = 0;
    ITEM_TYPE itemType{};
    std::string itemId;
    std::string itemNum; // shown as it is
    std::string action;  // names a GLOBAL_ACTION; empty for none
    std::string actionParam;
    REFLECT(CTMission, id, name, description, categoryId, isStack, missionType, param, conditionNum, itemType,
        itemId, itemNum, action, actionParam)
};

struct CTLoginBonus {
    std::string id, name;
    bool isEffect = false;
    std::string resourceId;
    LOGIN_BONUS_TYPE type{};
    int dayNum = 0;
    REFLECT(CTLoginBonus, id, name, isEffect, resourceId, type, dayNum)
};

struct CTLoginBonusItem {
    std::string id; // of the login bonus
    int day = 0;    // from 1
    ITEM_TYPE type{};
    std::string itemId;
    int num = 0;
    REFLECT(CTLoginBonusItem, id, day, type, itemId, num)
};
