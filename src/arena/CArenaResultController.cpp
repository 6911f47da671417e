/*
 * Shows the fight log of one arena and side at a time, with a header that sums it up. Each change
 * of tab clears the screen and asks for a log; the answer is turned to the player's point of view
 * if it is about defences, then listed and counted. The tab decides the arena, the log and the
 * header, so the order of the TAB values matters throughout.
 */
#include "arena/CArenaResultController.h"

#include "arena/CArenaManager.h"
#include "arena/CArenaRankingController.h"
#include "engine/ui/Button.h"
#include "net/CNetwork.h"
#include "net/CResource.h"
#include "toolkit/Format.h"
#include "toolkit/Parts.h"

#include <algorithm>

using engine::Object;

namespace {

constexpr int ATTACKS = 1, DEFENCES = 2; // the logs of an arena
// Indexed by TAB. Both ranking tabs share one header, which resetView therefore hides twice
// without harm.
constexpr const char* HEADERS[] = {"PermantArenaFrame", "DefenceFrame", "RankingArena", "RankingArena"};

bool isWon(const Vel::DataRef& record) {
    return record->String("win") == "1";
}

// The attacker wrote the record. The player wants to know how the defence fared, and against whom; in the
// ranking arena the attacker stands where the rival does.
void turnRound(Vel::DataStore& record, bool withNames) {
    // This changes the record itself and not a copy, so it may run only once for each record: a
    // second pass would turn "0" back into "1".
    if (record.contains("win")) record["win"] = record.String("win") == "1" ? "0" : "1";
    if (!withNames) return;
    for (const char* field : {"Icon", "Name", "Rank"}) {
        const std::string my = std::string("my") + field, rival = std::string("rival") + field;
        // The player's fields are overwritten only where the record has both sides; otherwise the
        // rival's field stays as it came.
        if (record.contains(my) && record.contains(rival)) record[rival] = record.at(my);
    }
}

int countWins(const std::vector<Vel::DataRef>& records) {
    return int(std::ranges::count_if(records, isWon));
}

std::string percentage(int wins, size_t total) {
    // The casts keep the fraction, which whole numbers would lose: 3 wins of 8 give 37.5 and not
    // 0. An empty log has no rate.
    return total == 0 ? "--" : Vel::formatNumber(float(wins) / float(total) * 100, "F2");
}

} // namespace

void CArenaResultController::changeTabTo(TAB next) {
    // A toggle that is being switched off may call this too, so only the one that is on counts.
    if (next == m_NowTab || !tabButtons[next]->isOn()) return;
    m_NowTab = next;
    resetView();
}

void CArenaResultController::buttonRankingDetail() {
    CArenaManager::StackCallback(
        object(), GetArenaRanking(), then([this] { resetView(); }), CGlobalNavigation::ranking);
}

void CArenaResultController::resetView() {
    for (const char* header : HEADERS) parts::show(object(), header, false);
    listView->resetListView();
    listView->setListItemTemplate(arenaRecordTemplate);
    for (const TAB tab : {RANKING, RANKING_DEFENCE})
        tabButtons[tab]->setInteractable(CArenaManager::getRankingArena());

    // Relies on both ranking tabs coming last in TAB.
    const CTArenaData* const arena =
        m_NowTab >= RANKING ? CArenaManager::getRankingArena() : CArenaManager::getPermanentArena();
    const bool isDefence = m_NowTab == PERMANENT_DEFENCE || m_NowTab == RANKING_DEFENCE;
    // Raised before the check for an arena, so that an answer still under way is dropped even if
    // the new tab has nothing to ask for. If request 4 is pending and the tab changes, asked_
    // becomes 5 and answer 4 is ignored.
    const int asked = ++asked_;
    if (!arena) return;
    const auto answered = [this, asked, isDefence](const Vel::Value& log) {
        if (!isRunning() || asked != asked_) return;
        Records records;
        const auto* const rows = log.as<Vel::Value::List>();
        // An answer that is not a list gives no records, and rows of another type are skipped. The
        // header is shown all the same.
        for (const Vel::Value& row : rows ? *rows : Vel::Value::List())
            if (const auto* record = row.as<Vel::DataRef>()) records.push_back(*record);
        // m_NowTab is still the tab that was asked for, since changing it would have raised
        // asked_. Turning round has to come before showRecords, which lists the records and counts
        // the wins.
        if (isDefence)
            for (const Vel::DataRef& record : records) turnRound(*record, m_NowTab == PERMANENT_DEFENCE);
        showRecords(records);
    };
    CNetwork::I()->ArenaLog(arena->id, isDefence ? DEFENCES : ATTACKS, then(answered));
}

// --- what it shows ---

void CArenaResultController::showRecords(const Records& records) {
    for (const Vel::DataRef& record : records) listView->AddListItemData(record);
    parts::show(object(), HEADERS[m_NowTab], true);
    const ArenaStanding standing(
        m_NowTab >= RANKING ? CTArenaData::Type::RANKING : CTArenaData::Type::PERMANENT);
    // The ranking header is filled even without a standing, because it then shows the greyed
    // banner.
    if (m_NowTab >= RANKING) return showRanking(standing);
    if (!standing) return;
    if (m_NowTab == PERMANENT)
        showPermanent(standing, records);
    else
        showPermanentDefence(standing, records);
}

void CArenaResultController::showPermanent(const ArenaStanding& standing, const Records& records) {
    const Object& frame = *object().find("PermantArenaFrame");
    standing.showFloor(frame);
    standing.showPoints(frame);
    const int wins = countWins(records);
    parts::write(frame, "nowRanking/floor", Vel::grouped(wins));
    parts::write(frame, "nowRanking/percent", percentage(wins, records.size()));
}

void CArenaResultController::showPermanentDefence(const ArenaStanding& standing, const Records& records) {
    const Object& frame = *object().find("DefenceFrame");
    standing.showFloor(frame);
    const CSaveArenaDetail& record = *standing.record;
    // The records are turned round by now, so a win here is a defence that held.
    const int yesterday = record.yesterdayDefenceCount, wins = countWins(records);
    parts::write(frame, "nowDefence/Today", standing.defences());
    parts::write(frame, "nowDefence/Yesterday", yesterday > 0 ? Vel::grouped(yesterday) : "--/--");
    parts::write(frame, "nowTotal/total", wins > 0 ? Vel::grouped(wins) : "--");
    parts::write(frame, "nowTotal/SuccessRate", percentage(wins, records.size()));
}

// Without a full standing the details button is locked, the banner gets its "_g" variant, and the
// texts stay as they are.
void CArenaResultController::showRanking(const ArenaStanding& standing) {
    const Object& frame = *object().find("RankingArena/frame");
    const bool isOpen = bool(standing);
    frame.find("nowRanking/DetailsButton")->get<engine::Button>()->setInteractable(isOpen);
    parts::setPicture(
        frame, "Title", CResource::I()->getQuestBannerSprite(rankingBanner() + (isOpen ? "" : "_g")));
    if (!isOpen) return;
    parts::write(frame, "nowRanking/floor", standing.rank());
    parts::write(frame, "nowStage/floor", std::to_string(standing.record->step));
    standing.showPoints(frame);
}
