// A unit in the list that opens before a battle. Its line tells the values that such a unit begins with, and
// not those that it has at its level.
#pragma once

#include "shell/lists/CardNodes.h"

class CQuestCardNode : public CCardListNode {
public:
    void UpdateData(const ListItem& item) override;
    REFLECT(CQuestCardNode)
};
