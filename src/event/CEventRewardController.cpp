/*
 * Lists an event's rewards, either for points or for places in the ranking, with one view for
 * both. The chosen type decides the titles, the total, the row template and the reward track, and
 * UpdateView() builds all of it anew after a change. Rows of both kinds are filled from the same
 * step type.
 */
#include "event/CEventRewardController.h"

#include "arena/StepRewards.h"
#include "data/CData.h"
#include "data/Event.h"
#include "event/CEventManager.h"
#include "event/EventPicture.h"
#include "state/CSave.h"
#include "toolkit/Format.h"
#include "toolkit/Parts.h"

void CEventRewardController::start() {
    parts::setPicture(object(), "Top", eventPicture(CEventManager::getEventId(), "top"));
    UpdateView();
}

void CEventRewardController::changeRewardTypeTo(RewardType next) {
    // A call for the type already shown, or for one whose toggle is off, changes nothing. The type
    // is also the index, so the toggles must be listed as CLEAR, then RANK.
    if (next == m_RewardType || !rewardTypes[next]->isOn()) return;
    m_RewardType = next;
    UpdateView();
}

void CEventRewardController::UpdateView() {
    const std::string eventId = CEventManager::getEventId();
    const bool isRank = m_RewardType == RANK;
    parts::write(object(), "TitleRibon/Text", isRank ? "イベント　順位報酬一覧" : "イベント　達成報酬一覧");
    parts::write(object(), "TotalPointFrame/Text", isRank ? "現在の順位" : "累計数");
    if (const auto record = CSave::I()->GetPlayerEventData(eventId)) {
        const std::string rank = record->rank == 0 ? "--" : std::to_string(record->rank);
        parts::write(object(), "TotalPointFrame/total", isRank ? rank + "位" : Vel::grouped(record->point));
    }

    // Emptied before the track is looked up, so an unknown event or a missing track leaves an
    // empty list and not the rows of the other type.
    listView->resetListView();
    listView->setListItemTemplate(isRank ? rankingRewardNodeTemplate : rewardListNodeTemplate);
    const CTEvent* const event = CData::I()->getEventData(eventId);
    const CTStepReward* const track =
        event ? CData::I()->getStepReward(isRank ? event->rankingReward : event->achiveReward) : nullptr;
    if (track)
        for (const CTStepRewardChild* step : track->list) listView->AddListItemData(step);
}

// --- the rows ---

void CEventRewardNode::UpdateData(const ListItem& item) {
    const auto step = item.as<const CTStepRewardChild>();
    if (!step) return;
    parts::write(object(), "needPoint", Vel::grouped(step->min));
    // The mark is set both ways, so it doesn't depend on what the row showed before.
    parts::show(object(), "clear", isReceived(*step));
    showRewards(object(), *step);
}

void CEventRankingRewardNode::UpdateData(const ListItem& item) {
    const auto step = item.as<const CTStepRewardChild>();
    if (!step) return;
    parts::write(object(), "rank", rankRange(*step));
    showRewards(object(), *step);
}
