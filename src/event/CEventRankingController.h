// The board of an event: the player's own place above those of the leading players.
#pragma once

#include "engine/scene/Template.h"
#include "shell/lists/CListView.h"
#include "shell/overlay/Panel.h"

inline constexpr Panel GetEventSelectRanking{"event/ranking", Panel::MAIN, Panel::ACTIVE};

class CEventRankingController : public engine::Component {
public:
    engine::Template eventRankingNodeTemplate;
    engine::Ref<CListView> listView;

    void start() override;

    REFLECT(CEventRankingController, eventRankingNodeTemplate, listView)

private:
    void RankingView();
    void UpdateList();
};
