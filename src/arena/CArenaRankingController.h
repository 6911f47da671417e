// The board of the ranking arena: the player's own place above those of the leading players.
#pragma once

#include "engine/scene/Template.h"
#include "shell/lists/CListView.h"
#include "shell/overlay/Panel.h"

inline constexpr Panel GetArenaRanking{"arena/ranking", Panel::MAIN, Panel::ACTIVE};

class CArenaRankingController : public engine::Component {
public:
    engine::Template arenaRankingNodeTemplate;
    engine::Ref<CListView> listView;

    void start() override;

    REFLECT(CArenaRankingController, arenaRankingNodeTemplate, listView)

private:
    void RankingView();
    void UpdateView();
};
