// Three rivals for the chosen arena, from a weak one to a strong one, and the way into the fight with one of
// them.
#pragma once

#include "data/Arena.h"
#include "shell/overlay/Panel.h"
#include "shell/scenes/CGlobalNavigation.h"
#include "toolkit/DataStore.h"

inline constexpr Panel GetArenaSelectPermanent{"arena/select_permanent", Panel::MAIN, Panel::ACTIVE};
inline constexpr Panel GetArenaSelectRanking{"arena/select_ranking", Panel::MAIN, Panel::ACTIVE};

class CArenaSelectTargetController : public engine::Component {
public:
    void resetView(); // with other rivals
    void reloadTarget() { resetView(); }

    void buttonArenaChallengeRights(int slot); // asks how many rights the fight may cost

    void buttonRankingDetail();
    void buttonResult();
    void buttonReward();
    void buttonRankingReward();

    void start() override { resetView(); }
    void destroyed() override { releaseIcons(); }

    REFLECT(CArenaSelectTargetController, reloadTarget, buttonArenaChallengeRights, buttonRankingDetail,
        buttonResult, buttonReward, buttonRankingReward)

private:
    void PermanentView();
    void RankingView();
    void RivalsView();
    void showLeader(const engine::Object& place, const Vel::DataStore& rival);
    void releaseIcons();

    void buttonSelectBattle(int slot, int rights);
    void IntoArenaBattle(int rights, int slot, const CTArenaData& arena, const Vel::DataStore& rival);
    void open(engine::Object* screen, CGlobalNavigation::TITLE title);

    std::vector<std::string> usingCharaIcon; // those that the rivals' pictures keep in the icon cache
    std::vector<Vel::DataRef> m_Rivals;
};
