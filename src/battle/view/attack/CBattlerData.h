// A fighter as the views show it during an action: its hit points run, while the unit's have changed already.
#pragma once

#include "data/Enums.h"

#include <string>
#include <string_view>
#include <vector>

class Combatant;

struct CBattlerData {
    struct CStatusChange {
        std::string name;
        int from = 0, to = 0;
        float time = 0, T = 0; // seconds gone, and in all
    };

    std::string characterId, resourceId, unitName;
    int maxhp = 0, hp = 0, atk = 0, def = 0, mdef = 0, level = 0;
    Element element{};
    EQUIP_TYPE weapon{};
    Combatant* unitData = nullptr;
    std::vector<CStatusChange> statusChangeList;

    explicit CBattlerData(Combatant& unit);

    // "hp" is the only value that runs.
    void UpdateStatusTo(std::string_view name, int to, float seconds);
    int getParam(std::string_view name) const;
    void changeParam(std::string_view name, int to);

    void UpdateStatus(); // every frame
};
