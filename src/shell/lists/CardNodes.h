// The units in the grids.
#pragma once

#include "shell/lists/IconNode.h"

// Where a deck is put together: marks who stands in it, and tells the value that the list is sorted by.
class CCardListNode : public IconNode {
public:
    void UpdateData(const ListItem& item) override;
    REFLECT(CCardListNode)

protected:
    void showDetail() override;
};

// Where units grow: also those that the player can't use yet, which are grey, and marks who is ready for the
// next step.
class CSimpleCardNode : public IconNode {
public:
    void UpdateData(const ListItem& item) override;
    REFLECT(CSimpleCardNode)
};
