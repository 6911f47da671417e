/*
 * Lists the steps of one reward track, chosen by two settings: the arena and the type of reward.
 * Each change of either redraws the whole screen, from the tabs and titles to the player's total
 * and the list. The values of RewardType also serve as indices into the titles and the tracks, so
 * their order must match those arrays.
 */
#include "arena/CArenaRewardController.h"

#include "arena/ArenaStanding.h"
#include "data/CData.h"
#include "engine/ui/Button.h"
#include "toolkit/Format.h"
#include "toolkit/Parts.h"

void CArenaRewardController::start() {
    // openRankingReward sets the flag on the new screen, so it has to be set before start runs.
    // Setting it later has no effect.
    if (buttonRankingFlag) m_NowTab = CTArenaData::Type::RANKING;
    object()
        .find("RankingResult")
        ->get<engine::Button>()
        ->setInteractable(CData::I()->getArenaDataInType(CTArenaData::Type::RANKING));
    UpdateView();
}

void CArenaRewardController::changeTabTo(CTArenaData::Type next) {
    if (next == m_NowTab) return;
    m_NowTab = next;
    m_RewardType = CLEAR; // the other types differ between the arenas
    UpdateView();
}

void CArenaRewardController::changeRewardTypeTo(RewardType next) {
    if (next == m_RewardType) return;
    m_RewardType = next;
    UpdateView();
}

void CArenaRewardController::UpdateView() {
    const bool isRanking = m_NowTab == CTArenaData::Type::RANKING;
    parts::show(object(), "ground/rays", isRanking);
    parts::show(object(), "PermanentResult/on", !isRanking);
    parts::show(object(), "RankingResult/on", isRanking);
    parts::show(object(), "ClearRewardButton/on", m_RewardType == CLEAR);
    // Rewards by period are offered only for the permanent arena and those by rank only for the
    // ranking arena, while CLEAR exists in both.
    parts::show(object(), "PeriodRewardButton", !isRanking);
    parts::show(object(), "PeriodRewardButton/on", m_RewardType == PERIOD);
    parts::show(object(), "RankRewardButton", isRanking);
    parts::show(object(), "RankRewardButton/on", m_RewardType == RANK);
    parts::write(object(), "TitleRibon/Text",
        (isRanking ? "ランキング闘技場　" : "常設闘技場　") +
            std::string(m_RewardType == RANK ? "順位報酬一覧" : "達成報酬一覧"));
    showTotal();

    listView->resetListView();
    // The template has to fit the type: ranks need the node that shows a range of places and the
    // points at its border.
    listView->setListItemTemplate(m_RewardType == RANK ? rankingRewardNodeTemplate : rewardListNodeTemplate);
    if (const CTStepReward* const steps = track())
        for (const CTStepRewardChild* step : steps->list) listView->AddListItemData(step);
}

void CArenaRewardController::showTotal() {
    constexpr const char* TITLES[] = {"累計ポイント", "期間累計ポイント", "現在の順位"};
    parts::write(object(), "TotalPointFrame/Text", TITLES[m_RewardType]);
    const ArenaStanding standing(m_NowTab);
    std::string total = standing.rank() + "位";
    // Only the record is checked here, and not the whole standing: points can be shown before the
    // ranking data has come. CLEAR takes all points, PERIOD those of this period.
    if (m_RewardType != RANK)
        total = !standing.record ? "--pt"
                                 : Vel::grouped(m_RewardType == CLEAR ? standing.record->point_all
                                                                      : standing.record->point) +
                                       "pt";
    parts::write(object(), "TotalPointFrame/total", total);
}

// None for an arena that has no such rewards.
const CTStepReward* CArenaRewardController::track() const {
    const CTArenaData* const arena = CData::I()->getArenaDataInType(m_NowTab);
    if (!arena) return nullptr;
    // In the order of RewardType: CLEAR, PERIOD, RANK.
    const std::string* const tracks[] = {&arena->reward_reach, &arena->reward_period, &arena->reward_ranking};
    return CData::I()->getStepReward(*tracks[m_RewardType]);
}
