// The last fights in both arenas: the player's own, and those against the defence deck. Above them stands how
// the player is doing there.
#pragma once

#include "arena/ArenaStanding.h"
#include "engine/scene/Template.h"
#include "engine/ui/Toggle.h"
#include "shell/lists/CListView.h"
#include "shell/overlay/Panel.h"

inline constexpr Panel GetArenaResultDefence{"arena/records", Panel::MAIN, Panel::ACTIVE};

class CArenaResultController : public engine::Component {
public:
    enum TAB { PERMANENT, PERMANENT_DEFENCE, RANKING, RANKING_DEFENCE };
    REFLECT_NESTED_ENUM(TAB, PERMANENT, PERMANENT_DEFENCE, RANKING, RANKING_DEFENCE)
    void changeTabTo(TAB next);
    void buttonRankingDetail();

    engine::Template arenaRecordTemplate;
    engine::Ref<CListView> listView;
    std::vector<engine::Ref<engine::Toggle>> tabButtons; // by TAB

    void start() override { resetView(); }

    REFLECT(
        CArenaResultController, arenaRecordTemplate, listView, tabButtons, changeTabTo, buttonRankingDetail)

private:
    using Records = std::vector<Vel::DataRef>;

    void resetView();
    void showRecords(const Records& records);
    void showPermanent(const ArenaStanding& standing, const Records& records);
    void showPermanentDefence(const ArenaStanding& standing, const Records& records);
    void showRanking(const ArenaStanding& standing);

    TAB m_NowTab = PERMANENT;
    int asked_ = 0; // counts the requests: a late answer may belong to a tab that was left
};
