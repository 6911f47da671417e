/*
 * Shows the goods of one shop in a dialog and refreshes them after a purchase. Closing it removes
 * the dialog and brings back the battle's offer to continue.
 */
#include "shop/CShopDialog.h"

#include "battle/CBattleInnerManager.h"
#include "data/CData.h"
#include "shell/overlay/COverlayManager.h"
#include "shell/scenes/CSceneManager.h"
#include "shop/Goods.h"
#include "shop/PaymentController.h"
#include "toolkit/Parts.h"

void CShopDialog::showItemList(const std::string& shopId) {
    const CTShop* const shop = CData::I()->GetShopData(shopId);
    if (!shop) return;
    shop_ = shop;
    parts::write(object(), "Dialog/Title", shop->name);
    showCurrency(*object().find("Dialog/base"), *shop);

    switch (shop->type) {
    // Stamina and equipment frames have no goods to list, so these cases leave before list_ is
    // set.
    case SHOP_TYPE::STAMINA: return CSceneManager::I()->showStaminaRecoverDialog();
    case SHOP_TYPE::FRAME: return extendEquipFrames(Shortage::FAILS);
    case SHOP_TYPE::PAID: PaymentController::I()->initShop(shop); break;
    case SHOP_TYPE::MERCHANT: break;
    }
    // A shop that displays its currency gets a list 760 high instead of 900, and one placed
    // differently.
    const auto place = shop->displayCurrency
                           ? COverlayManager::STListViewStruct{{740, 760}, {0, -5}, {668, 820}, {0, -5}}
                           : COverlayManager::STListViewStruct{{740, 900}, {0, 10}, {668, 860}, {0, 10}};
    COverlayManager& overlay = *COverlayManager::I();
    list_ = overlay.createListViewObject(place, object().find("Dialog/List"));
    overlay.SetListViewItems(list_.get(), ShopItemNode, CData::I()->getShopItemList(shopId));
}

void CShopDialog::endPurchase() {
    CShopManager::endPurchase();
    // list_ is set later than shop_, so past this test shop_ can be used. Both the currency and
    // the rows may have changed with the purchase.
    if (!list_) return;
    showCurrency(*object().find("Dialog/base"), *shop_);
    COverlayManager::I()->UpdateListView(list_.get(), false);
}

void CShopDialog::buttonNo() {
    object().destroy();
    CBattleInnerManager::I()->continueHeal.showContinueHealPopup();
}
