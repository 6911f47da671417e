// The panel with the goods of one shop, below its name and what the player has of its currency.
#pragma once

#include "data/Shop.h"
#include "engine/scene/Template.h"
#include "shell/lists/ListItem.h"
#include "shell/overlay/CCommonAction.h"
#include "shell/overlay/Panel.h"

inline constexpr Panel GetItemShopObject{"shop/goods"};

class CitemShopUI : public CCommonAction {
public:
    // Slides in as a level of the title bar, whose back button slides it out again and calls back.
    void showShopItemList(const engine::Template& row, const ListItems& shopList, const CTShop& shop,
        engine::Callback<void()> callback);
    // Shows what has changed.
    void UpdateListView();

    REFLECT(CitemShopUI)

private:
    void goBack(const engine::Callback<void()>& callback);

    engine::Ref<engine::Object> listObject;
    const CTShop* shop_ = nullptr; // the one that is open
};
