/*
 * Fills the ranking board in two steps: the player's own place and points come at once from the
 * saved record, the rows only when the server has answered. The result code is ignored, so after a
 * failed request the list is built from whatever CData holds.
 */
#include "event/CEventRankingController.h"

#include "data/CData.h"
#include "event/CEventManager.h"
#include "event/EventPicture.h"
#include "net/CNetwork.h"
#include "shell/overlay/UnderLoading.h"
#include "state/CSave.h"
#include "toolkit/Format.h"
#include "toolkit/Parts.h"

void CEventRankingController::start() {
    CNetwork::I()->EventRanking(CEventManager::getEventId(), underLoading(then([this](int) {
        if (isRunning()) UpdateList();
    })));
    RankingView();
}

void CEventRankingController::RankingView() {
    const std::string eventId = CEventManager::getEventId();
    const auto record = CSave::I()->GetPlayerEventData(eventId);
    if (!record) return;
    // A rank of 0 means no place yet and is written as "--位".
    const std::string rank = record->rank == 0 ? "--" : std::to_string(record->rank);
    parts::write(object(), "Ranking/frame/nowRanking/ranking", rank + "位");
    parts::write(object(), "Ranking/frame/nowPoint/point", Vel::grouped(record->point));
    parts::setPicture(object(), "Top", eventPicture(eventId, "top"));
}

void CEventRankingController::UpdateList() {
    listView->resetListView();
    listView->setListItemTemplate(eventRankingNodeTemplate);
    // Taken by reference, because the list is given the row's address; a copy would be gone after
    // each pass.
    for (const CEventRanking& row : CData::I()->GetEventRanking(CEventManager::getEventId()))
        listView->AddListItemData(&row);
}
