// Shows what is sold for real money.
#pragma once

#include "data/Shop.h"
#include "shell/lists/IListNode.h"
#include "toolkit/action/Action.h"

class CShopItemNode : public Vel::BaseBehaviour, public IListNode {
public:
    void UpdateData(const ListItem& item) override;
    void SelectItem();

    REFLECT(CShopItemNode, SelectItem)

private:
    std::shared_ptr<const CTShopItem> m_Data;
};
