// The gem shop over a battle, for who needs gems to go on. Closed, it leads back to that offer.
#pragma once

#include "shop/CShopManager.h"

class CShopDialog : public CShopManager {
public:
    void showItemList(const std::string& shopId);
    void buttonNo();
    void endPurchase() override;

    REFLECT(CShopDialog, showItemList, buttonNo)

private:
    const CTShop* shop_ = nullptr;
    engine::Ref<engine::Object> list_;
};
