/*
 * Asks the server for the ranking and fills the screen from the stored data once the reply is
 * there. The player's own figures and the list are filled independently, so the board can appear
 * even when the standing is incomplete.
 */
#include "arena/CArenaRankingController.h"

#include "arena/ArenaStanding.h"
#include "data/CData.h"
#include "net/CNetwork.h"
#include "shell/overlay/UnderLoading.h"
#include "toolkit/Format.h"
#include "toolkit/Parts.h"

void CArenaRankingController::start() {
    CNetwork::I()->ArenaRanking(underLoading(then([this](int, const Vel::DataRef&) {
        // The reply may arrive after the screen has closed.
        if (!isRunning()) return;
        RankingView();
        UpdateView();
    })));
}

void CArenaRankingController::RankingView() {
    const ArenaStanding standing(CTArenaData::Type::RANKING);
    if (!standing) return;
    const engine::Object& frame = *object().find("RankingArena/frame");
    parts::write(frame, "nowRanking/ranking", standing.rank() + "位");
    parts::write(frame, "nowPoint/point", Vel::grouped(standing.record->point_all) + "pt");
    parts::write(frame, "nowTotalWin/win", Vel::grouped(standing.record->win_count));
}

void CArenaRankingController::UpdateView() {
    listView->resetListView();
    listView->setListItemTemplate(arenaRankingNodeTemplate);
    // Without a board the list stays empty. The rows are passed by address, so the list relies on
    // the board staying where it is in CData.
    if (const auto* board = CData::I()->getRankingData())
        for (const CArenaRanking& row : *board) listView->AddListItemData(&row);
}
