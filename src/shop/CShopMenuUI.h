// The first panel of the shop: the list of shops, and the legal notice.
#pragma once

#include "shell/overlay/Panel.h"
#include "toolkit/action/Action.h"

inline constexpr Panel GetShopMenuUI{"shop/menu"};

class CShopMenuUI : public Vel::Action {
public:
    void showShopMenu() { object().setActive(true); }
    void hideShopMenu() { object().setActive(false); }
    void ShowCommercialLaw();

    engine::Ref<engine::Object> ShopMenuContainer; // holds the list
    REFLECT(CShopMenuUI, ShopMenuContainer, ShowCommercialLaw)
};
