// Shows what is exchanged for things that the player has.
#pragma once

#include "data/Shop.h"
#include "shell/lists/IListNode.h"
#include "toolkit/action/Action.h"

class CShopExchangeNode : public Vel::BaseBehaviour, public IListNode {
public:
    void UpdateData(const ListItem& item) override;
    void ExchangeItem();

    REFLECT(CShopExchangeNode, ExchangeItem)

private:
    void showPrices();

    std::shared_ptr<const CTShopItem> m_Data;
};
