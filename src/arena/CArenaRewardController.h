// The rewards of the arenas: what points bring, and places in the ranking. Those that the player has got are
// marked.
#pragma once

#include "data/Arena.h"
#include "engine/scene/Template.h"
#include "shell/lists/CListView.h"
#include "shell/overlay/Panel.h"

inline constexpr Panel GetArenaReward{"arena/reward", Panel::MAIN, Panel::ACTIVE};

class CArenaRewardController : public engine::Component {
public:
    enum RewardType { CLEAR, PERIOD, RANK }; // all points, those of this period, the final place
    REFLECT_NESTED_ENUM(RewardType, CLEAR, PERIOD, RANK)

    void changeTabTo(CTArenaData::Type next);
    void changeRewardTypeTo(RewardType next);

    bool buttonRankingFlag = false; // begins with those of the ranking
    engine::Template rewardListNodeTemplate, rankingRewardNodeTemplate;
    engine::Ref<CListView> listView;

    void start() override;
    REFLECT(CArenaRewardController, rewardListNodeTemplate, rankingRewardNodeTemplate, listView, changeTabTo,
        changeRewardTypeTo)

private:
    void UpdateView();
    void showTotal();
    const CTStepReward* track() const;

    CTArenaData::Type m_NowTab = CTArenaData::Type::PERMANENT;
    RewardType m_RewardType = CLEAR;
};

// The screen that begins with the rewards of the ranking; none without its template.
inline engine::Object* openRankingReward() {
    engine::Object* const screen = GetArenaReward();
    if (screen) screen->get<CArenaRewardController>()->buttonRankingFlag = true;
    return screen;
}
