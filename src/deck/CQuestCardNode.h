// A unit in the list that opens before a battle. Its line tells what its kind begins with, whatever its
// level.
#pragma once

#include "shell/lists/CardNodes.h"

class CQuestCardNode : public CCardListNode {
public:
    void UpdateData(const ListItem& item) override;
    REFLECT(CQuestCardNode)
};
