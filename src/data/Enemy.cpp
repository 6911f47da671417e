/*
 * Enemy rows are prepared once, when they are read: the id is split into quest numbers, from which
 * the battle id is built. Lookups then compare those ready fields, and the supporters of a battle
 * are made from ally rows found by id.
 */
#include "data/Enemy.h"

#include "data/Battle.h"
#include "data/CData.h"
#include "data/MasterTables.h"
#include "data/Material.h"
#include "data/QuestId.h"
#include "state/CSaveSupport.h"

void CTEnemyData::afterRead() {
    const std::vector<int> numbers = splitQuestWorldId(id);
    // Any other form of id keeps the numbers from the columns and fills no drops here.
    if (numbers.size() == 5 && id.find_first_not_of("0123456789_") == id.npos) {
        world = numbers[0];
        midmap = numbers[1];
        quest = numbers[2];
        battle = numbers[3];
        // A last part of 203 gives difficulty 2, as the division drops the remainder.
        difficulty = numbers[4] / 100;
        drops = filledColumns<CTEnemyDrop>(
            {{reward1, prob1}, {reward2, prob2}, {reward3, prob3}, {reward4, prob4}}, &CTEnemyDrop::rewardId);
    }
    // Must follow the split, so that GetEnemyList matches the numbers that won.
    battleId = questWorldId({world, midmap, quest, battle});
}

const CTEnemyData* CData::getEnemyData(std::string_view id) const {
    return tables_->m_EnemyList.find(id);
}
const Table<std::string, CTEnemyData>* CData::getEnemyList() const {
    return tables_->m_EnemyList.get();
}
const CTAlly* CData::GetAllyData(std::string_view id) const {
    return tables_->m_AllyList.find(id);
}

Rows<CTEnemyData> CData::GetEnemyList(std::string_view battleId, int difficulty) const {
    return tables_->m_EnemyList.select([&](const CTEnemyData& enemy) {
        return enemy.battleId == battleId && enemy.difficulty == difficulty;
    });
}

std::vector<std::shared_ptr<CSaveSupportUnit>> CData::GetSupportNpcList(const CTBattleDetail& detail) const {
    std::vector<std::shared_ptr<CSaveSupportUnit>> supporters;
    if (detail.support_type != QUEST_SUPPORT_TYPE::NPC && detail.support_type != QUEST_SUPPORT_TYPE::ALL)
        return supporters;
    // Ids without an ally row are skipped, so the list can be shorter than the ids.
    for (const std::string& id : detail.GetSupportIds())
        if (const CTAlly* ally = GetAllyData(id)) supporters.push_back(CSaveSupportUnit::CreateNPCData(ally));
    return supporters;
}
