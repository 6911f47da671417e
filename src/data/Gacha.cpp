#include "data/Gacha.h"

#include "data/CData.h"
#include "data/Period.h"

#include <algorithm>

void CTGachaInfo::afterRead() {
    start_time = dateOrNow(start);
    end_time = dateOrNow(end);
}

const CTGachaData* CData::getGachaData(std::string_view id, GACHA_TYPE type, int step) const {
    const auto& draws = m_GacahData.find(id);
    const auto steps = int(std::ranges::count(draws, type, &CTGachaData::type));
    const int wanted = std::min(step, steps - 1);
    return firstOf(draws, [&](const CTGachaData& draw) { return draw.type == type && draw.sub == wanted; });
}

Groups<GACHA_TYPE, CTGachaData> CData::getGachaData(std::string_view id) const {
    Groups<GACHA_TYPE, CTGachaData> byType;
    const auto& draws = m_GacahData.find(id);
    if (draws.empty()) return byType;
    for (const GACHA_TYPE type : {GACHA_TYPE::SINGLE, GACHA_TYPE::MULTIPLE10, GACHA_TYPE::MULTIPLE5})
        byType[type];
    for (const CTGachaData* draw : draws)
        if (auto* group = byType.find(draw->type)) group->push_back(draw);
    return byType;
}

Rows<CTGachaContent> CData::getGachaContents(std::string_view id) const {
    return m_GacahContents.select([&](const CTGachaContent& content) { return content.id == id; });
}
