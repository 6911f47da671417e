// What an event gives: for points that are reached, and for the place in its ranking at the end.
#pragma once

#include "engine/scene/Template.h"
#include "engine/ui/Toggle.h"
#include "shell/lists/CListView.h"
#include "shell/overlay/Panel.h"

inline constexpr Panel GetEventReward{"event/reward", Panel::MAIN, Panel::ACTIVE};

class CEventRewardController : public engine::Component {
public:
    enum RewardType { CLEAR, RANK };
    REFLECT_NESTED_ENUM(RewardType, CLEAR, RANK)
    void changeRewardTypeTo(RewardType next);

    engine::Template rewardListNodeTemplate, rankingRewardNodeTemplate;
    engine::Ref<CListView> listView;
    std::vector<engine::Ref<engine::Toggle>> rewardTypes; // by RewardType

    void start() override;

    REFLECT(CEventRewardController, rewardListNodeTemplate, rankingRewardNodeTemplate, listView, rewardTypes,
        changeRewardTypeTo)

private:
    void UpdateView();

    RewardType m_RewardType = CLEAR;
};

// A number of points to reach.
class CEventRewardNode : public engine::Component, public IListNode {
public:
    void UpdateData(const ListItem& item) override;
    REFLECT(CEventRewardNode)
};

// Places in the ranking.
class CEventRankingRewardNode : public engine::Component, public IListNode {
public:
    void UpdateData(const ListItem& item) override;
    REFLECT(CEventRankingRewardNode)
};
