/*
 * Completes the player's smaller records after they are read and answers what the screens ask of
 * them. The afterRead methods derive dates, lists and id parts from the raw fields, and the Update
 * methods stamp daily counts with the current day. The queries depend on both: quest lookups
 * compare the derived id parts, presents are sorted by the derived date, and counts of a past day
 * are held back. Lists are handed out as copies that share their records with the save.
 */
#include "state/PlayerRecords.h"

#include "data/CData.h"
#include "data/Item.h"
#include "data/Period.h"
#include "data/QuestId.h"
#include "state/CSave.h"
#include "toolkit/Clock.h"

#include <algorithm>

namespace {

// Cuts the time of day off, so that two moments of one day compare as equal.
Vel::DateTime today() {
    return std::chrono::floor<std::chrono::days>(Vel::C::Now());
}

// The counts of a day end with it, though the server says so only with its next reply.
template <class Row>
Row ofToday(const Row& counts) {
    // A missing record and one of an earlier day both come back as null, so callers read null as
    // nothing done today. The record itself stays in the list.
    return counts && counts->day == today() ? counts : nullptr;
}

} // namespace

void CSavePlayerPlayCount::Update() {
    day = today();
}

void CSavePlayerDailyShop::Update() {
    day = today();
}

std::string CSavePlayerQuestBattle::questId() const {
    return questWorldId({world, midmap, quest});
}

void CSavePlayerQuestBattle::afterRead() {
    // Appends, so this must run once for a record. If the lists arrive empty, index 0 holds frame1
    // and index 3 holds frame4.
    cardIds.insert(cardIds.end(), {frame1, frame2, frame3, frame4});
    equipIds.insert(equipIds.end(), {equipFrame1, equipFrame2, equipFrame3, equipFrame4});
    const std::vector<int> parts = splitQuestWorldId(battleId);
    // An id that does not split into four parts leaves all of them at 0, and questId() is then
    // built from zeros.
    if (parts.size() != 4) return;
    world = parts[0];
    midmap = parts[1];
    quest = parts[2];
    battle = parts[3];
}

void CSavePlayerScratch::afterRead() {
    ChanceTimeLimit = dateOrNow(chanceTimeLimit);
    // The index is one less than the number in the field names: items[0] is id1 with opened1,
    // items[9] is id10 with opened10.
    items = {{id1, opened1}, {id2, opened2}, {id3, opened3}, {id4, opened4}, {id5, opened5}, {id6, opened6},
        {id7, opened7}, {id8, opened8}, {id9, opened9}, {id10, opened10}};
}

void CSavePresent::afterRead() {
    // The id is looked up among the items only if the present is of that type, as the ids of other
    // types belong elsewhere.
    const CTItem* item = itemType == ITEM_TYPE::ITEM ? CData::I()->GetItemData(itemId) : nullptr;
    isItemPack = item && item->type == ITEM_EFFECT_TYPE::ITEM_PACK;
    getDate = dateOrNow(day);
}

void CSaveFriend::afterRead() {
    LastLogin = dateOrNow(lastLogin);
    LastSupportTime = dateOrNow(lastSupportTime);
}

// --- quests ---

void CSave::SetLastQuestId(const std::string& questId, int difficulty) {
    // A quest without a record at this difficulty leaves the last quest as it was.
    if (GetQuestProgress(questId, difficulty)) m_save.lastQuestId = questId;
}

std::shared_ptr<CSavePlayerQuest> CSave::GetQuestProgress(std::string_view questId, int difficulty) const {
    return m_save.questProgress.find(questId, difficulty);
}

std::shared_ptr<CSavePlayerQuestBattle> CSave::GetQuestBattleProgress(
    std::string_view battleId, int difficulty) const {
    return m_save.questBattleProgress.find(battleId, difficulty);
}

namespace {

// The records that there are of these ids, in the order of the ids.
template <class List>
auto recordsOf(const List& records, const std::vector<std::string>& ids, int difficulty) {
    // Ids without a record are skipped, so the result can be shorter than the ids and an index in
    // one does not fit the other. An id given twice yields its record twice.
    std::vector<typename List::Row> found;
    for (const std::string& id : ids)
        if (auto record = records.find(id, difficulty)) found.push_back(std::move(record));
    return found;
}

template <class Row>
Vel::OrderedMap<int, std::vector<Row>> byDifficulty(const std::vector<Row>& records) {
    Vel::OrderedMap<int, std::vector<Row>> groups;
    // A group comes into being with its first record, so a difficulty without records has none.
    // Records of difficulties 1, 2, 1 give two under 1, in their old order, and one under 2.
    for (const Row& record : records) groups[record->difficulty].push_back(record);
    return groups;
}

} // namespace

CSave::Quests CSave::GetQuestProgressByIds(const std::vector<std::string>& questIds, int difficulty) const {
    return recordsOf(m_save.questProgress, questIds, difficulty);
}

Vel::OrderedMap<int, CSave::Quests> CSave::GetQuestProgressAllByIds(
    const std::vector<std::string>& questIds) const {
    // Goes through the records, not the ids, so their order within a group is that of the stored
    // list.
    return byDifficulty(m_save.questProgress.select(
        [&](const CSavePlayerQuest& record) { return std::ranges::count(questIds, record.questId) > 0; }));
}

CSave::Battles CSave::GetQuestBattleProgressByIds(
    const std::vector<std::string>& battleIds, int difficulty) const {
    return recordsOf(m_save.questBattleProgress, battleIds, difficulty);
}

Vel::OrderedMap<int, CSave::Battles> CSave::GetQuestBattleProgressByQuestId(std::string_view questId) const {
    return byDifficulty(m_save.questBattleProgress.select(
        [&](const CSavePlayerQuestBattle& record) { return record.questId() == questId; }));
}

std::vector<std::shared_ptr<CSavePlayerQuestMission>> CSave::GetQuestMissionProgresById(
    std::string_view questId, int difficulty) const {
    return m_save.questMissionProgress.find(questId, difficulty);
}

std::shared_ptr<CSavePlayerPlayCount> CSave::GetQuestPlayCount(std::string_view questId) const {
    return ofToday(m_save.playerPlayCount.find(questId));
}

std::shared_ptr<CSavePlayerDailyShop> CSave::GetDailyShopRecord(std::string_view shopId, int seq) const {
    return ofToday(m_save.dailyShopRecords.find(shopId, seq));
}

// --- items, missions, login bonuses, presents ---

int CSave::GetHasItemNum(std::string_view itemId) const {
    const auto item = GetItem(itemId);
    return item ? item->num : 0;
}

std::vector<std::shared_ptr<CSaveItem>> CSave::GetItemListByType(ITEM_EFFECT_TYPE type) const {
    return m_save.itemList.select([type](const CSaveItem& held) {
        const CTItem* item = CData::I()->GetItemData(held.itemId);
        // A held item that has no master row is left out.
        return item && item->type == type;
    });
}

std::vector<std::shared_ptr<CSavePlayerMission>> CSave::GetClearedAndNotReceivedMissions() const {
    return m_save.playerMisson.select([](const CSavePlayerMission& mission) {
        // A mission without a master row is left out here, though GetNotReceivedMissions still
        // returns it.
        return mission.isCleared && !mission.isReceived && CData::I()->GetMission(mission.missionId);
    });
}

std::vector<std::shared_ptr<CSavePlayerMission>> CSave::GetNotReceivedMissions() const {
    return m_save.playerMisson.select([](const CSavePlayerMission& mission) { return !mission.isReceived; });
}

std::vector<std::shared_ptr<CSavePlayerLoginBonus>> CSave::GetPlayerLoginBonusList() const {
    auto bonuses = m_save.loginBonusList.list;
    // Sorts a copy by id as text, so "10" comes before "9".
    std::ranges::stable_sort(bonuses, {}, [](const auto& bonus) -> const std::string& { return bonus->id; });
    return bonuses;
}

bool CSave::IsSpAttackCard(std::string_view unitId) const {
    return CData::I()->getSPAttackCharaId(unitId);
}

std::vector<std::shared_ptr<CSavePresent>> CSave::GetPresentList() const {
    auto presents = m_save.presentList.list;
    std::ranges::stable_sort(presents, [](const auto& a, const auto& b) {
        // The dates are swapped between the sides and the ids are not: newer presents come first,
        // and those of one date follow by rising id. The ids compare as text.
        return std::tie(b->getDate, a->presentId) < std::tie(a->getDate, b->presentId);
    });
    return presents;
}
