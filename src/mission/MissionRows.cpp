/*
 * Picks a category's missions out of the master data by the player's records, and orders them for
 * the screen or for a joint claim. Both ways start from the same filter, so a mission without a
 * record, or with its reward received, is in neither result.
 */
#include "mission/MissionRows.h"

#include "data/CData.h"
#include "data/Mission.h"
#include "engine/Numbers.h"
#include "state/CSave.h"

#include <algorithm>

namespace {

using Missions = std::vector<const CTMission*>;

// Those that the player has to do, or has done without their reward yet.
Missions missionsOf(std::string_view categoryId, bool isCleared) {
    Missions missions;
    for (const CTMission* mission : CData::I()->GetMissionList(categoryId)) {
        const auto record = CSave::I()->GetPlayerMission(mission->id);
        if (record && !record->isReceived && record->isCleared == isCleared) missions.push_back(mission);
    }
    return missions;
}

// A category id that is no number sorts as 0. Types compare as text, conditionNum as a number, so
// 5 comes before 10.
auto displayOrder(const CTMission* mission) {
    return std::tuple(engine::parseNumber<int>(mission->categoryId).value_or(0),
        std::string_view(mission->missionType), mission->conditionNum);
}

// Brings those of a type together, where the first of them stands.
Missions groupedByType(const Missions& missions) {
    Missions grouped;
    for (const CTMission* mission : missions) {
        // The search runs from the back, and base() points just behind the element found. So A1,
        // B1, A2 becomes A1, A2, B1.
        const auto last = std::ranges::find(
            grouped.rbegin(), grouped.rend(), mission->missionType, &CTMission::missionType);
        grouped.insert(last == grouped.rend() ? grouped.end() : last.base(), mission);
    }
    return grouped;
}

// Later steps of a chain wait until the first one is done.
Missions withoutLaterSteps(const Missions& missions) {
    // Needs sorted input: of a stacked type with goals 10, 20 and 30, the first one met is kept,
    // here 10.
    Missions shown;
    for (const CTMission* mission : missions)
        if (!mission->isStack ||
            std::ranges::find(shown, mission->missionType, &CTMission::missionType) == shown.end())
            shown.push_back(mission);
    return shown;
}

} // namespace

MissionRows missionRows(std::string_view categoryId) {
    Missions cleared = missionsOf(categoryId, true), open = missionsOf(categoryId, false);
    std::ranges::stable_sort(cleared, {}, displayOrder);
    std::ranges::stable_sort(open, {}, displayOrder);
    Missions rows = groupedByType(cleared);
    std::ranges::copy(groupedByType(withoutLaterSteps(open)), std::back_inserter(rows));
    // Grouping drops nothing, so this count is also the index of the first row still to be done.
    return {std::move(rows), int(cleared.size())};
}

std::vector<std::string> receivableMissions(std::string_view categoryId) {
    Missions cleared = missionsOf(categoryId, true);
    std::ranges::stable_sort(cleared, {}, [](const CTMission* mission) {
        return std::tuple(std::string_view(mission->missionType), mission->conditionNum);
    });
    // The minimum keeps resize from growing a short list with null pointers, which the loop below
    // would read: 3 stay 3, and 14 become 10.
    cleared.resize(std::min<size_t>(cleared.size(), MOST_RECEIVED_AT_ONCE));
    std::vector<std::string> ids;
    for (const CTMission* mission : cleared) ids.push_back(mission->id);
    return ids;
}
