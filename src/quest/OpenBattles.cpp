/*
 * Works out which battles of a quest are open to the player, and how many plays remain.
 */
#include "quest/OpenBattles.h"

#include "data/CData.h"
#include "data/Quest.h"
#include "state/CSave.h"

OpenBattles openBattles(const std::vector<std::string>& battleIds, int difficulty, std::string_view focusId) {
    OpenBattles open;
    for (const std::string& id : battleIds) {
        const CTBattleData* battle = CData::I()->getBattleData(id);
        if (!battle) continue;
        // Skipped before its progress is looked at, so a story can't end the list at a higher
        // difficulty.
        if (difficulty != int(QUEST_DIFFICULTY::NORMAL) && !battle->scenarioId.empty()) continue;
        open.battles.push_back(battle);
        if (id == focusId) open.focus = battle;
        const auto progress = CSave::I()->GetQuestBattleProgress(id, difficulty);
        // The battle is already in the list here, so the first one not cleared is the last one
        // shown: with 1 cleared and 2 and 3 not, the list is 1, 2.
        if (!progress || !progress->isClear) break;
    }
    return open;
}

std::optional<int> playsLeft(const std::string& questId) {
    const CTQuestData* quest = CData::I()->GetQuestData(questId);
    if (!quest || quest->max_play_num <= 0) return std::nullopt;
    const auto played = CSave::I()->GetQuestPlayCount(questId);
    return quest->max_play_num - (played ? played->count : 0);
}
