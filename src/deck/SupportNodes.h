// The units and the equipment in the lists that fill the support deck. They mark what is lent already.
#pragma once

#include "deck/CQuestCardNode.h"
#include "shell/lists/EquipNodes.h"

class CSupportCardNode : public CQuestCardNode {
public:
    void UpdateData(const ListItem& item) override;
    REFLECT(CSupportCardNode)
};

class CSupportEquipNode : public CEquipListNode {
public:
    void UpdateData(const ListItem& item) override;
    REFLECT(CSupportEquipNode)
};
