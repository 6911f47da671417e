/*
 * Fills one panel with a shop's goods, slides it in once and leads it out again. The first call
 * makes the list, later ones replace it. UpdateListView redraws from the shop kept by pointer,
 * which must therefore outlive the panel.
 */
#include "shop/CitemShopUI.h"

#include "shell/overlay/COverlayManager.h"
#include "shell/scenes/CGlobalNavigation.h"
#include "shop/Goods.h"
#include "toolkit/Parts.h"

void CitemShopUI::showShopItemList(const engine::Template& row, const ListItems& shopList, const CTShop& shop,
    engine::Callback<void()> callback) {
    parts::show(object(), "ribbon", true);
    parts::write(object(), "ribbon/Text", shop.name);
    shop_ = &shop;
    showCurrency(*object().find("base"), shop);

    const bool isOpen = bool(listObject);
    if (isOpen) listObject->destroy();
    COverlayManager& overlay = *COverlayManager::I();
    engine::Object& place = *object().find("container"); // taller on taller screens
    listObject =
        overlay.createListViewObject({{700, 680}, {-10, -50}, {700, place.rect().h}, {0, 70}}, &place);
    overlay.SetListViewItems(listObject.get(), row, shopList);
    // A panel that is already open keeps its level and its first callback; a second level would
    // take two presses to leave.
    if (isOpen) return;
    CGlobalNavigation::I()->StackCallback(
        then([this, callback] { goBack(callback); }), CGlobalNavigation::item_shop);
    Show(RIGHT);
}

void CitemShopUI::goBack(const engine::Callback<void()>& callback) {
    Hide(LEFT, then([this] { object().destroyLater(); }));
    callback();
}

void CitemShopUI::UpdateListView() {
    if (!listObject) return;
    showCurrency(*object().find("base"), *shop_);
    COverlayManager::I()->UpdateListView(listObject.get(), false);
}
