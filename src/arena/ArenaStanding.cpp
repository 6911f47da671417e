/*
 * Turns the saved record of one arena into texts and bars for several screens. The constructor
 * looks up the arena, the player's record in it and the ranking data, and the show methods write
 * these into a template the caller passes. rank() and defences() cope with missing data, but the
 * show methods read the record unchecked, and the floor and period need the arena as well, so
 * callers test the object first.
 */
#include "arena/ArenaStanding.h"

#include "data/CData.h"
#include "data/Period.h"
#include "state/CSave.h"
#include "toolkit/DataStore.h"
#include "toolkit/Format.h"
#include "toolkit/Parts.h"

#include <algorithm>

namespace {

constexpr float FLOOR_BAR = 133;
constexpr const char* BANNER_WITHOUT_RANKING = "20180608_01";

} // namespace

std::string rankingBanner() {
    const std::string& id = CData::I()->getRankingArenaId();
    return id.empty() ? BANNER_WITHOUT_RANKING : id;
}

// The members are initialised in the order of their declaration, so arena has to stay declared
// before record, which reads its id.
ArenaStanding::ArenaStanding(CTArenaData::Type type)
    : arena(CData::I()->getArenaDataInType(type)),
      record(arena ? CSave::I()->getArenaDetail(arena->id) : nullptr),
      ranking(CSave::I()->getArenaRankingData()) {}

std::string ArenaStanding::rank() const {
    const int place = ranking ? ranking->Int("rank") : 0;
    return place == 0 ? "--" : Vel::grouped(place);
}

std::string ArenaStanding::defences() const {
    // "--" means no record at all, "--/--" a record without any defence fought yet.
    if (!record) return "--";
    if (record->defenceBattleCount == 0) return "--/--";
    return std::to_string(record->defenceCount) + "/" + std::to_string(record->defenceBattleCount);
}

// --- the floor ---

void ArenaStanding::showFloor(const engine::Object& frame) const {
    parts::write(frame, "nowStage/floor", std::to_string(record->step));
    parts::setWidth(frame, "nowStage/bar", floorRate() * FLOOR_BAR);
}

// How much of the way to the next floor is done.
float ArenaStanding::floorRate() const {
    // At the top floor there is no next threshold to measure against, so the bar is full.
    if (record->step >= arena->max_height) return 1;
    const int from = CData::I()->getArenaFloorExp(1, record->step);
    const int to = CData::I()->getArenaFloorExp(1, record->step + 1);
    // Thresholds that don't rise would make the division below meaningless. With 100 and 300 as
    // thresholds, 150 points give 50 / 200 = 0.25, and the bar becomes 0.25 * 133 = 33.25 wide.
    if (to <= from) return 1;
    return std::clamp(float(record->point_all - from) / float(to - from), 0.0f, 1.0f);
}

// --- points ---

void ArenaStanding::showPoints(const engine::Object& frame) const {
    parts::write(frame, "nowPoint/floor", Vel::grouped(record->point_all));
    parts::write(frame, "nowPoint/totalPoint", Vel::grouped(record->point));
    parts::write(frame, "nowPoint/periodText", period());
}

// The first period shows only the day on which it began.
std::string ArenaStanding::period() const {
    const Vel::DateTime first = dateOrNow(arena->startdate), last = dateOrNow(arena->enddate);
    const auto begin = [&](int period) {
        return first + std::chrono::days(period * arena->reward_period_cycle);
    };
    const bool isFirst = record->period < 1;
    const Vel::DateTime start = isFirst ? first : begin(record->period);
    // With a cycle of 7 days, period 2 runs from day 14 to day 21 after the start, cut off at the
    // end of the arena. In the first period both dates are the start date, unless the arena ends
    // earlier.
    const Vel::DateTime end = std::min(last, isFirst ? first : begin(record->period + 1));
    return "(" + Vel::formatDate(start, "MM/dd") + "～" + Vel::formatDate(end, "MM/dd") + ")";
}

// --- wins in a row ---

void ArenaStanding::showStreak(const engine::Object& place) const {
    const int wins = record->win_sequence;
    const std::vector<int>& bonuses = CData::I()->getArenaWinSequence();
    parts::show(place, "ribon", wins >= 1);
    parts::show(place, "balloon", wins >= 1 && !bonuses.empty());
    parts::write(place, "ribon/ribonNum", std::to_string(wins));
    parts::write(place, "ribon/ribonText", wins == 1 ? "勝中" : "連勝中");
    if (wins < 1 || bonuses.empty()) return;
    // The table is indexed by the number of wins, and its last entry holds for all longer streaks.
    // With 6 entries, 2 wins show entry 3, while 5 wins or more show entry 5.
    const size_t next = std::min(size_t(wins) + 1, bonuses.size() - 1);
    parts::write(place, "balloon/bonus", "+" + std::to_string(bonuses[next]) + "%");
}
