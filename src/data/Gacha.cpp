/*
 * Finds gachas, their draws and contents, and the prizes of scratch sheets in the shared tables.
 * The draws of a gacha lie in one group, from which the two getGachaData methods pick a single
 * step or sort everything by type.
 */
#include "data/Gacha.h"

#include "data/CData.h"
#include "data/MasterTables.h"
#include "data/Period.h"

#include <algorithm>

void CTGachaInfo::afterRead() {
    start_time = dateOrNow(start);
    end_time = dateOrNow(end);
}

const Table<std::string, CTGachaInfo>* CData::getGachaInfo() const {
    return tables_->m_GachaInfo.get();
}
const CTGachaInfo* CData::getGachaInfo(std::string_view id) const {
    return tables_->m_GachaInfo.find(id);
}
const Groups<std::string, CTScratchInfo>* CData::getScratchInfo() const {
    return tables_->m_ScratchInfo.get();
}
const Rows<CTScratchInfo>& CData::getScratchInfo(std::string_view id) const {
    return tables_->m_ScratchInfo.find(id);
}

const CTGachaData* CData::getGachaData(std::string_view id, GACHA_TYPE type, int step) const {
    const auto& draws = tables_->m_GacahData.find(id);
    const auto steps = int(std::ranges::count(draws, type, &CTGachaData::type));
    // Steps count from 0, so after the last one its draw stays in force: with 3 steps, step 5
    // becomes 2. Without a draw of this type the wanted step is -1, which fits no step.
    const int wanted = std::min(step, steps - 1);
    return firstOf(draws, [&](const CTGachaData& draw) { return draw.type == type && draw.sub == wanted; });
}

Groups<GACHA_TYPE, CTGachaData> CData::getGachaData(std::string_view id) const {
    Groups<GACHA_TYPE, CTGachaData> byType;
    const auto& draws = tables_->m_GacahData.find(id);
    if (draws.empty()) return byType;
    // The groups are made first because the loop below fills existing ones and passes over draws
    // of other types.
    for (const GACHA_TYPE type : {GACHA_TYPE::SINGLE, GACHA_TYPE::MULTIPLE10, GACHA_TYPE::MULTIPLE5})
        byType[type];
    for (const CTGachaData* draw : draws)
        if (auto* group = byType.find(draw->type)) group->push_back(draw);
    return byType;
}

Rows<CTGachaContent> CData::getGachaContents(std::string_view id) const {
    return tables_->m_GacahContents.select([&](const CTGachaContent& content) { return content.id == id; });
}
