/*
 * Answers look-ups of missions, their categories and login bonuses from the held tables, with null
 * for an unknown id and an empty list for a bonus without items.
 */
#include "data/Mission.h"

#include "data/CData.h"
#include "data/MasterTables.h"
#include "data/Period.h"

void CTMissionCategory::afterRead() {
    // Text that is no date becomes the moment of reading the row, not that of a later look-up.
    start_time = dateOrNow(start);
    end_time = dateOrNow(end);
}

const Table<std::string, CTMissionCategory>* CData::GetMissionCategory() const {
    return tables_->m_MissionCategory.get();
}
const CTMissionCategory* CData::GetMissionCategory(std::string_view id) const {
    return tables_->m_MissionCategory.find(id);
}
const Table<std::string, CTMission>* CData::GetMission() const {
    return tables_->m_Mission.get();
}
const CTMission* CData::GetMission(std::string_view id) const {
    return tables_->m_Mission.find(id);
}
const CTLoginBonus* CData::GetLoginBonus(std::string_view id) const {
    return tables_->m_loginBonus.find(id);
}
const Rows<CTLoginBonusItem>& CData::GetLoginBonusItemList(std::string_view id) const {
    return tables_->m_loginBonusItem.find(id);
}

Rows<CTMission> CData::GetMissionList(std::string_view categoryId) const {
    const CTMissionCategory* category = GetMissionCategory(categoryId);
    // With an unknown category this is false, and only missions that name the id themselves pass.
    const bool all = category && category->type == MISSION_TYPE::ALL;
    return tables_->m_Mission.select(
        [&](const CTMission& mission) { return all || mission.categoryId == categoryId; });
}

const CTLoginBonusItem* CData::GetLoginBonusItem(std::string_view id, int day) const {
    const auto& items = GetLoginBonusItemList(id);
    // Goes by position in the group, not by the row's `day`: day 1 is index 0, and of 7 items day
    // 8 gives null.
    return day >= 1 && size_t(day) <= items.size() ? items[size_t(day - 1)] : nullptr;
}
