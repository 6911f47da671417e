/*
 * Completes quest rows after their columns are read: ids are joined from numbers, dates parsed and
 * numbered columns gathered. The look-ups then find rows by those ids, or filter the quest table
 * by type, mid map and opening window. Each filtering pass reads the clock once, so all quests in
 * a result are judged by the same moment. The last part turns a quest's end into the text for the
 * time that remains.
 */
#include "data/Quest.h"

#include "data/CData.h"
#include "data/MasterTables.h"
#include "data/Material.h"
#include "data/Period.h"
#include "data/QuestId.h"
#include "toolkit/Clock.h"
#include "toolkit/RecordMapper.h"

using namespace std::chrono;

void CTMidMapData::afterRead() {
    // CTQuestData::midMapId is built by the same call from the same two numbers; the two must stay
    // alike for quests to find their mid map.
    id = questWorldId({world, midmap});
}

void CTInMidMapSubData::afterRead() {
    // The pointers lead into `quests`, so that vector must not grow or be reordered afterwards.
    // Clearing first keeps a repeated call from leaving old pointers behind.
    questDictionary.clear();
    for (const CTInQuestData& quest : quests) questDictionary.add(quest.id, &quest);
}

void CTInMidMap::afterRead() {
    // Moving a vector keeps its elements where they are, so the pointers in questDictionary stay
    // good. Text that cannot be read leaves the layout as it was.
    if (auto read = Vel::readRecord<CTInMidMapSubData>(json)) layout = std::move(*read);
    json.clear();
}

void CTQuestData::afterRead() {
    id = questWorldId({world, midmap, quest});
    midMapId = questWorldId({world, midmap});
    start_time = dateOrNow(start);
    end_time = dateOrNow(end);
    // When both texts of a pair are no dates, start and end fall on the moment of reading, and
    // IsInWindow finds no time between them.
    limited = {Window{dateOrNow(limitedStart1), dateOrNow(limitedEnd1)},
        Window{dateOrNow(limitedStart2), dateOrNow(limitedEnd2)},
        Window{dateOrNow(limitedStart3), dateOrNow(limitedEnd3)}};
    daily = {day0, day1, day2, day3, day4, day5, day6};
}

void CTQuestMissionReward::afterRead() {
    id = questWorldId({world, midmap, quest}) + "_" + std::to_string(difficulty);
    rewards = filledColumns<CTQuestMissionRewardCondition>(
        {{achieve1, reward1}, {achieve2, reward2}, {achieve3, reward3}, {achieve4, reward4},
            {achieve5, reward5}},
        &CTQuestMissionRewardCondition::achieve);
    // filledColumns has dropped only the zeros. Of achieve values 1, 3, -1, 0, 0 it leaves 1, 3,
    // -1, and this step leaves 1 and 3.
    std::erase_if(rewards, [](const auto& condition) { return condition.achieve < 0; });
}

// --- look-ups ---

const CTMidMapData* CData::GetMidMapData(std::string_view id) const {
    return tables_->m_MidMapList.find(id);
}
const CTQuestData* CData::GetQuestData(std::string_view questId) const {
    return tables_->m_QuestList.find(questId);
}
const CTQuestMission* CData::GetQuestMission(std::string_view id) const {
    return tables_->m_QuestMissionList.find(id);
}

const Table<std::string, CTMidMapData>& CData::GetMidMapData() const {
    // The caller gets a reference and no null, so a table that is not loaded needs an empty one
    // that outlives the call.
    static const Table<std::string, CTMidMapData> none;
    return tables_->m_MidMapList ? *tables_->m_MidMapList.index : none;
}

const CTInMidMapSubData* CData::getInMidMapData(std::string_view midmapId) const {
    const CTInMidMap* row = tables_->m_InMidMapList.find(midmapId);
    // Points into the row itself, so it lives only as long as the row does.
    return row ? &row->layout : nullptr;
}

std::optional<std::string> CData::GetQuestMidmapId(std::string_view questId) const {
    const CTQuestData* quest = GetQuestData(questId);
    if (!quest) return std::nullopt;
    return quest->midMapId;
}

int CData::GetQuestType(std::string_view questId) const {
    const CTQuestData* quest = GetQuestData(questId);
    // 0 for an unknown quest is also the value of a row whose type was never set.
    return quest ? int(quest->type) : 0;
}

const CTQuestMissionReward* CData::GetQuestMissionReward(std::string_view questId, int difficulty) const {
    // Must be joined just as CTQuestMissionReward::afterRead joins its id: quest id, underscore,
    // difficulty.
    return tables_->m_QuestMissionRewardList.find(std::string(questId) + "_" + std::to_string(difficulty));
}

// --- what is open ---

namespace {

// Asks the clock once, for all quests that it is then asked about.
class Open {
public:
    bool operator()(const CTQuestData& quest) const {
        return IsInWindow(quest.start_time, quest.end_time, now_);
    }

    // The window of a limited quest that is open; none when none is.
    const CTQuestData::Window* window(const CTQuestData& quest) const {
        // Where windows overlap, the first in column order wins, and with it the end that is
        // shown.
        for (const auto& window : quest.limited)
            if (IsInWindow(window.start, window.end, now_)) return &window;
        return nullptr;
    }

private:
    // Fixed when the object is made, so an Open is for one pass and not for keeping.
    std::int64_t now_ = Vel::C::UnixTime();
};

Table<std::string, CTQuestData> byId(const Rows<CTQuestData>& quests) {
    Table<std::string, CTQuestData> table;
    // The new table borrows the store's row pointers; it neither copies nor owns the rows.
    for (const CTQuestData* quest : quests) table.add(quest->id, quest);
    return table;
}

} // namespace

Table<std::string, CTQuestData> CData::GetQuestData(bool alsoClosed) const {
    const Open open;
    return byId(
        tables_->m_QuestList.select([&](const CTQuestData& quest) { return alsoClosed || open(quest); }));
}

Table<std::string, CTQuestData> CData::GetQuestDataByMidmapId(std::string_view midmapId) const {
    const Open open;
    return byId(tables_->m_QuestList.select(
        [&](const CTQuestData& quest) { return quest.midMapId == midmapId && open(quest); }));
}

Rows<CTQuestData> CData::GetQuestData(QUEST_TYPE type, int day) const {
    const Open open;
    // -1 stands for any day. Other values outside 0 to 6 must leave here, before `daily` is
    // indexed with them.
    if (day < -1 || day > 6) return {};
    return tables_->m_QuestList.select([&](const CTQuestData& quest) {
        return quest.type == type && (day == -1 || quest.daily[size_t(day)]) && open(quest);
    });
}

Rows<CTQuestData> CData::GetDailyQuestData(int day) const {
    // GetQuestData would take -1 as any day; here it means no quests.
    return day == -1 ? Rows<CTQuestData>() : GetQuestData(QUEST_TYPE::DAILY, day);
}

Rows<CTQuestData> CData::GetCurrentLimitedQuestData() const {
    const Open open;
    // Only the three limited windows decide here; start_time and end_time are not asked.
    return tables_->m_QuestList.select(
        [&](const CTQuestData& quest) { return quest.type == QUEST_TYPE::LIMITED && open.window(quest); });
}

// --- how long a quest runs ---

namespace {

std::optional<Vel::DateTime> endOf(const CTQuestData& quest) {
    switch (quest.type) {
    case QUEST_TYPE::LIMITED: {
        // The temporary Open may go at once, because the window it returns belongs to the quest.
        const CTQuestData::Window* window = Open().window(quest);
        return window ? std::optional(window->end) : std::nullopt;
    }
    // The coming midnight by the clock of Now(): at 15:30 on the 5th this is 00:00 on the 6th.
    case QUEST_TYPE::DAILY: return floor<days>(Vel::C::Now()) + days(1);
    default: return quest.displayTime ? std::optional(quest.end_time) : std::nullopt;
    }
}

} // namespace

std::optional<std::string> CData::GetQuestTimeString(std::string_view questId) const {
    const CTQuestData* quest = GetQuestData(questId);
    const auto end = quest ? endOf(*quest) : std::nullopt;
    // No text for an unknown quest, a limited one without an open window, or one of another type,
    // daily aside, that does not display its time.
    if (!end) return std::nullopt;

    const seconds left = Vel::C::CompareSecondUnixToTimeSpan(Vel::C::Date2UnixTime(*end), Vel::C::UnixTime());
    const auto count = [](auto part) { return std::to_string(part.count()); };
    if (left >= days(7)) return Vel::formatDate(*end, "yyyy/MM/dd HH:mm") + "まで";
    if (left >= days(1)) {
        // duration_cast cuts off fractions. With 106,800 seconds left, `whole` is 1 day and the
        // remaining 20,400 seconds make 5 hours: "あと1日5時間".
        const days whole = duration_cast<days>(left);
        return "あと" + count(whole) + "日" + count(duration_cast<hours>(left - whole)) + "時間";
    }
    // Cut off as well, so 7,199 seconds show as 1 hour, and 3,599 fall to the next line as 59
    // minutes.
    if (left >= hours(1)) return "あと" + count(duration_cast<hours>(left)) + "時間";
    if (left >= minutes(1)) return "あと" + count(duration_cast<minutes>(left)) + "分";
    return "あと" + count(left) + "秒";
}
