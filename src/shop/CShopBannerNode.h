// Shows a shop in the list of shops.
#pragma once

#include "data/Shop.h"
#include "shell/lists/IListNode.h"
#include "toolkit/action/Action.h"

class CShopBannerNode : public Vel::BaseBehaviour, public IListNode {
public:
    void UpdateData(const ListItem& item) override;
    void SelectShop();

    REFLECT(CShopBannerNode, SelectShop)

private:
    std::shared_ptr<const CTShop> m_Data;
};
