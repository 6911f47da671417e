// Which missions a category shows, and in which order.
#pragma once

#include <string>
#include <string_view>
#include <vector>

struct CTMission;

struct MissionRows {
    // Those that wait for their reward first, then what is still to be done. Of a chain only the next step
    // shows.
    std::vector<const CTMission*> rows;
    int cleared = 0; // that wait for their reward
};
MissionRows missionRows(std::string_view categoryId);

// What "receive all" asks for: the first missions of a category that wait for their reward.
constexpr int MOST_RECEIVED_AT_ONCE = 10;
std::vector<std::string> receivableMissions(std::string_view categoryId);
