// The equipment in the grids.
#pragma once

#include "shell/lists/IconNode.h"

class EquipNode : public IconNode {
protected:
    void showDetail() override; // the screen opens it, and so learns of a changed lock
};

// Where a deck is put together: marks what it wears, and tells the value that the list is sorted by.
class CEquipListNode : public EquipNode {
public:
    void UpdateData(const ListItem& item) override;
    REFLECT(CEquipListNode)
};

// Where equipment grows and is sold: tells how far each piece has grown.
class CSimpleEquipNode : public EquipNode {
public:
    void UpdateData(const ListItem& item) override;
    REFLECT(CSimpleEquipNode)
};
