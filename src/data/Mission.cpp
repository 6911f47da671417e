#include "data/Mission.h"

#include "data/CData.h"
#include "data/Period.h"

void CTMissionCategory::afterRead() {
    start_time = dateOrNow(start);
    end_time = dateOrNow(end);
}

Rows<CTMission> CData::GetMissionList(std::string_view categoryId) const {
    const CTMissionCategory* category = GetMissionCategory(categoryId);
    const bool all = category && category->type == MISSION_TYPE::ALL;
    return m_Mission.select(
        [&](const CTMission& mission) { return all || mission.categoryId == categoryId; });
}

const CTLoginBonusItem* CData::GetLoginBonusItem(std::string_view id, int day) const {
    const auto& items = GetLoginBonusItemList(id);
    return day >= 1 && size_t(day) <= items.size() ? items[size_t(day - 1)] : nullptr;
}
