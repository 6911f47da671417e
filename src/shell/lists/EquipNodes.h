// The equipment in the grids.
#pragma once

#include "shell/lists/IconNode.h"

// Where a deck is put together: marks what it wears, and tells the value that the list is sorted by.
class CEquipListNode : public IconNode {
public:
    void UpdateData(const ListItem& item) override;
    REFLECT(CEquipListNode)

protected:
    void showDetail() override;
};

// Where equipment grows and is sold.
class CSimpleEquipNode : public IconNode {
public:
    void UpdateData(const ListItem& item) override;
    REFLECT(CSimpleEquipNode)
};
