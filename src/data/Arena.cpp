/*
 * Answers questions about arenas, floors, step rewards and ranking boards from the shared tables,
 * and stores what arena and ranking replies bring. Floor rows lie under "track_floor" keys, and
 * the two floor sums walk them upward from floor 1. The setters overwrite the earlier reply, and
 * the getters hand out pointers or references into the tables instead of copies.
 */
#include "data/Arena.h"

#include "data/CData.h"
#include "data/MasterTables.h"
#include "engine/Numbers.h"
#include "toolkit/DataStore.h"
#include "toolkit/RecordMapper.h"

const CTArenaData* CData::getArenaData(std::string_view id) const {
    return tables_->m_ArenaData.find(id);
}
const CTStepReward* CData::getStepReward(std::string_view id) const {
    return tables_->m_StepRewardData.find(id);
}
const std::vector<int>& CData::getArenaBasePoint() const {
    return tables_->m_ArenaBasePointList;
}
const std::vector<int>& CData::getArenaWinSequence() const {
    return tables_->m_ArenaWinSequenceList;
}
const std::vector<int>& CData::getArenaTicketBonus() const {
    return tables_->m_ArenaTicketBonusList;
}
const std::vector<int>& CData::getArenaRankPointList() const {
    return tables_->m_ArenaBorderPointList;
}
const std::string& CData::getRankingArenaId() const {
    return tables_->m_RankingArenaId;
}
int CData::getArenaCategory() const {
    return tables_->m_ArenaCategory;
}
const std::vector<CArenaRanking>* CData::getRankingData() const {
    return tables_->m_ArenaRanking ? &*tables_->m_ArenaRanking : nullptr;
}

// Takes the first arena of the type in table order, so further ones of that type stay unseen.
const CTArenaData* CData::getArenaDataInType(CTArenaData::Type type) const {
    return tables_->m_ArenaData.first([&](const CTArenaData& arena) { return arena.type == type; });
}

// --- floors ---

namespace {

constexpr int TOP_FLOOR = 99999;

// Must match the key that CTArenaFloorExp::afterRead builds: track 2, floor 15 gives "2_15".
std::string floorKey(int track, int floor) {
    return std::to_string(track) + "_" + std::to_string(floor);
}

} // namespace

// With floors of 100 and 200 points, 99 points give floor 1, 100 give floor 2, and 300 give floor
// 3, which has no row. The 64-bit sum can't overflow on the way.
int CData::getArenaFloorLevel(int track, int points) const {
    int64_t passed = 0;
    for (int floor = 1; floor <= TOP_FLOOR; ++floor) {
        const CTArenaFloorExp* row = tables_->m_ArenaFloorExp.find(floorKey(track, floor));
        if (!row || points < (passed += row->exp)) return floor;
    }
    return TOP_FLOOR + 1;
}

int CData::getArenaFloorExp(int track, int floor) const {
    int sum = 0;
    // A floor below 1 counts as 1. The sum ends at the first gap, so with floors of 100 and 200
    // points, floor 2 and floor 5 both give 300.
    for (int each = 1; each <= std::clamp(floor, 1, TOP_FLOOR); ++each) {
        const CTArenaFloorExp* row = tables_->m_ArenaFloorExp.find(floorKey(track, each));
        if (!row) break;
        sum += row->exp;
    }
    return sum;
}

// --- what replies bring ---

void CData::setArenaDetail(const Vel::DataStore& reply) {
    // A missing key gives an empty list. An entry that is no number becomes 0 instead of being
    // dropped, so the later ones keep their places.
    const auto numbers = [&](std::string_view key) {
        std::vector<int> list;
        for (const Vel::Value& value : reply.List<Vel::Value>(key).value_or(Vel::Value::List()))
            list.push_back(engine::parseNumber<int>(value.text()).value_or(0));
        return list;
    };
    tables_->m_ArenaBasePointList = numbers("basePoint");
    tables_->m_ArenaWinSequenceList = numbers("ArenaWinSeq");
    tables_->m_ArenaTicketBonusList = numbers("ArenaTicketBonus");
    tables_->m_ArenaBorderPointList = numbers("borderPoint");
    tables_->m_RankingArenaId = reply.String("RankingArenaId");
    tables_->m_ArenaCategory = reply.Int("category");
}

void CData::setArenaRanking(const std::string& json) {
    // Moving a vector leaves its elements where they are, so pointers to old rows hold as long as
    // the retired list keeps them.
    tables_->retire(std::make_shared<decltype(tables_->m_ArenaRanking)>(std::move(tables_->m_ArenaRanking)));
    // Set before reading, so that a text that can't be read leaves an empty board and
    // getRankingData no longer returns null.
    tables_->m_ArenaRanking.emplace();
    engine::guarded("arena_ranking", [&] {
        if (auto rows = Vel::readRows<CArenaRanking>(json, "arena_ranking"))
            tables_->m_ArenaRanking = std::move(*rows);
    });
}

void CData::SetEventRanking(const std::string& json) {
    tables_->retire(std::make_shared<decltype(tables_->m_eventRanking)>(std::move(tables_->m_eventRanking)));
    tables_->m_eventRanking.clear();
    engine::guarded("event_ranking", [&] {
        // One reply may mix several events; their rows are sorted into one list per event, in the
        // order of the reply.
        for (CEventRanking& row :
            Vel::readRows<CEventRanking>(json, "event_ranking").value_or(std::vector<CEventRanking>()))
            tables_->m_eventRanking[row.eventId].push_back(std::move(row));
    });
}

const std::vector<CEventRanking>& CData::GetEventRanking(std::string_view eventId) const {
    // The result is a reference, so an unknown event needs an empty list that outlives the call.
    static const std::vector<CEventRanking> none;
    const auto* rows = tables_->m_eventRanking.find(eventId);
    return rows ? *rows : none;
}
