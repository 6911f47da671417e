// A piece that may go into an evolution: what it is worth, and what keeps it.
#pragma once

#include "shell/lists/IListNode.h"
#include "toolkit/action/Action.h"

struct CSaveEquip;

class CEquipMaterialNode : public Vel::BaseBehaviour, public IListNode {
public:
    void UpdateData(const ListItem& item) override;
    void SelectEquip(); // its button
    REFLECT(CEquipMaterialNode, SelectEquip)

private:
    std::shared_ptr<CSaveEquip> m_equip;
};
