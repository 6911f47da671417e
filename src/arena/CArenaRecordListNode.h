// A fight in the arena: against whom, how it ended, and what it brought.
#pragma once

#include "engine/Object.h"
#include "shell/lists/IListNode.h"

class CArenaRecordListNode : public engine::Component, public IListNode {
public:
    void UpdateData(const ListItem& item) override;

    REFLECT(CArenaRecordListNode)
};
