// A player on the board of the ranking arena or of an event.
#pragma once

#include "engine/Object.h"
#include "shell/lists/IListNode.h"

class CRankingListNode : public engine::Component, public IListNode {
public:
    void UpdateData(const ListItem& item) override;

    REFLECT(CRankingListNode)

private:
    template <class Player>
    void show(const Player* player);
};
