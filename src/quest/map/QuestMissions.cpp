/*
 * Counts a quest's missions at one difficulty, three for each battle whose mission1 is filled, and
 * those the save marks as achieved.
 */
#include "quest/map/QuestMissions.h"

#include "data/Battle.h"
#include "data/CData.h"
#include "state/CSave.h"

QuestMissions QuestMissions::of(std::string_view questId, int difficulty) {
    std::vector<std::string> battles; // those with missions
    for (const CTBattleDetail* battle : CData::I()->GetBattleDetailListByQuestID(questId, difficulty))
        if (!battle->mission1.empty()) battles.push_back(battle->battleId);

    QuestMissions missions{.all = 3 * int(battles.size())};
    // Two battles with 3 and 1 achieved give 4 of 6.
    for (const auto& battle : CSave::I()->GetQuestBattleProgressByIds(battles, difficulty))
        missions.achieved += battle->mission1 + battle->mission2 + battle->mission3;
    return missions;
}
