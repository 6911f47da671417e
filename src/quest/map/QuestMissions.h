// How many missions of a quest the player has achieved, over all of its battles at a difficulty.
#pragma once

#include <string_view>

struct QuestMissions {
    int achieved = 0;
    int all = 0;

    // From 0 to 1; 0 for a quest without missions.
    float share() const { return all ? float(achieved) / float(all) : 0; }

    static QuestMissions of(std::string_view questId, int difficulty);
};
