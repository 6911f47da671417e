// The steps of a reward track in the list of an arena's rewards.
#pragma once

#include "engine/Component.h"
#include "shell/lists/IListNode.h"

// One that a number of points reaches.
class CArenaRewardNode : public engine::Component, public IListNode {
public:
    void UpdateData(const ListItem& item) override;
    REFLECT(CArenaRewardNode)
};

// One for places in the ranking, with the points that the last of them has now.
class CRankingArenaRewardNode : public engine::Component, public IListNode {
public:
    void UpdateData(const ListItem& item) override;
    REFLECT(CRankingArenaRewardNode)
};
