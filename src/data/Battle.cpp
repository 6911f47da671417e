/*
 * Completes battle rows after they are read and looks them up. The afterRead methods join the
 * number columns into ids, and the look-ups rely on those: by key for a single row, by comparing
 * questId or battleId across the whole table for a list. Win and lose conditions are parsed once
 * here, from words to a condition list.
 */
#include "data/Battle.h"

#include "data/CData.h"
#include "data/MasterTables.h"
#include "data/Material.h"
#include "data/Period.h"
#include "data/QuestId.h"

void CTBattleData::afterRead() {
    // The three ids share their leading numbers: all four name the battle, the first three its
    // quest, the first two its midmap.
    id = questWorldId({world, midmap, quest, battle});
    questId = questWorldId({world, midmap, quest});
    midmapId = questWorldId({world, midmap});
    start_time = dateOrNow(start);
    end_time = dateOrNow(end);
}

void CTBattleDetail::afterRead() {
    battleId = questWorldId({world, midmap, quest, battle});
    questId = questWorldId({world, midmap, quest});
    // GetBattleDetail with a difficulty builds the same key, battle id, "_" and difficulty, so the
    // two must change together.
    id = battleId + "_" + std::to_string(difficulty);
    drops = filledColumns<CTBattleRewardCondition>(
        {{drop1, prob1}, {drop2, prob2}, {drop3, prob3}, {drop4, prob4}}, &CTBattleRewardCondition::drop);
}

// Keeps the column order but closes gaps: "a", "", "c" gives "a", "c", so a position no longer
// tells the column.
std::vector<std::string> CTBattleDetail::GetSupportIds() const {
    std::vector<std::string> ids{support1, support2, support3};
    std::erase(ids, "");
    return ids;
}

// The words c_dead_unit and o_dead_unit differ from their members' names, so a word can't be
// derived from its member; a new member needs its own entry.
const ConditionWords<CTWinloseCondition::C> CTWinloseCondition::DICT{
    {"turn", C::TURN},
    {"c_eliminate", C::C_ELIMINATE},
    {"c_dead_unit", C::C_DEAD},
    {"c_unit_num", C::C_UNIT_NUM},
    {"c_tile_x", C::C_TILE_X},
    {"c_tile_y", C::C_TILE_Y},
    {"o_eliminate", C::O_ELIMINATE},
    {"o_dead_unit", C::O_DEAD},
    {"o_unit_num", C::O_UNIT_NUM},
    {"o_tile_x", C::O_TILE_X},
    {"o_tile_y", C::O_TILE_Y},
};

void CTWinloseCondition::afterRead() {
    // Blanks go before parsing, since the parser gets this same text and ToString joins with its
    // own.
    std::erase(code, ' ');
    condition = CTSkillCondition::_p(code);
}

void CTHoliday::afterRead() {
    datetime = dateOrNow(date);
}

// --- look-ups ---

const CTBattleData* CData::getBattleData(std::string_view battleId) const {
    return tables_->m_BattleDataList.find(battleId);
}
const CTReward* CData::getRewardData(std::string_view id) const {
    return tables_->m_RewardData.find(id);
}
const Table<std::string, CTReward>* CData::getRewardList() const {
    return tables_->m_RewardData.get();
}
const CTWinloseCondition* CData::getWinloseCondition(std::string_view id) const {
    return tables_->m_WinloseCondition.find(id);
}

Rows<CTBattleData> CData::GetBattleDataByQuestId(std::string_view questId) const {
    return tables_->m_BattleDataList.select(
        [&](const CTBattleData& battle) { return battle.questId == questId; });
}

// Gives the battle's rows of every difficulty; the overload below picks one.
Rows<CTBattleDetail> CData::GetBattleDetail(std::string_view battleId) const {
    return tables_->m_BattleDetailList.select(
        [&](const CTBattleDetail& detail) { return detail.battleId == battleId; });
}

const CTBattleDetail* CData::GetBattleDetail(std::string_view battleId, int difficulty) const {
    return tables_->m_BattleDetailList.find(std::string(battleId) + "_" + std::to_string(difficulty));
}

Rows<CTBattleDetail> CData::GetBattleDetailListByQuestID(std::string_view questId, int difficulty) const {
    return tables_->m_BattleDetailList.select([&](const CTBattleDetail& detail) {
        return detail.questId == questId && detail.difficulty == difficulty;
    });
}

float CData::getExpBattleRate(int levelDistance) const {
    if (!tables_->m_ExpBattleRate || tables_->m_ExpBattleRate.index->empty()) return 0;
    // The first match wins, so the rows must run from the highest level down. With levels 10, 5
    // and 0, a distance of 7 passes over 10 and takes 5; a distance of -3 matches none and takes
    // the last row.
    const CTExpBattleRate* step = tables_->m_ExpBattleRate.first(
        [&](const CTExpBattleRate& each) { return each.level <= levelDistance; });
    return (step ? step : tables_->m_ExpBattleRate.index->last())->value;
}
