// The arenas at a glance, with the ways into them. After a lost battle it leads straight on to that arena's
// deck.
#pragma once

#include "arena/CArenaManager.h"
#include "shell/overlay/Panel.h"
#include "toolkit/DataRef.h"

inline constexpr Panel GetArenaTop{"arena/top", Panel::MAIN, Panel::ACTIVE};

class CArenaTopController : public engine::Component {
public:
    void resetView();

    void buttonPermanent();
    void buttonRanking(); // without a ranking arena, the result of the last one
    void buttonRankingDetail();
    void buttonArenaResult();
    void buttonReward();
    void buttonRankingReward();
    void buttonDeckEdit(); // the defence deck

    void start() override { resetView(); }

    REFLECT(CArenaTopController, buttonPermanent, buttonRanking, buttonRankingDetail, buttonArenaResult,
        buttonReward, buttonRankingReward, buttonDeckEdit)

private:
    void returnToLostArena();
    void resetPermanentView();
    void resetRankingView();
    void resetDefenceStatus();

    void openDeck(const CTArenaData* arena);
    void open(engine::Object* screen, CGlobalNavigation::TITLE title);
};
