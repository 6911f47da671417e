/*
 * Runs the shop screen from entering to leaving: it asks the server for the shops, lists those on
 * offer and opens the one that is pressed or wanted. shopUI holds the menu panel and shopItemUI
 * the goods panel; opening a shop hides the first, and the way back shows it again.
 * SelectShopBanner is where a press on a row, the screen's parameters and openShop meet.
 */
#include "shop/CShopManager.h"

#include "data/CData.h"
#include "data/DisplayOrder.h"
#include "net/CNetwork.h"
#include "shell/dialogs/Confirm.h"
#include "shell/effects/CAudio.h"
#include "shell/overlay/COverlayManager.h"
#include "shell/overlay/UnderLoading.h"
#include "shell/scenes/CGlobalNavigation.h"
#include "shell/scenes/CInnerManager.h"
#include "shell/scenes/CSceneManager.h"
#include "shop/CShopMenuUI.h"
#include "shop/CitemShopUI.h"
#include "shop/PaymentController.h"
#include "toolkit/CMSG.h"

#include <algorithm>

namespace {

// Those for new players only as long as they are offered and have something left.
std::vector<const CTShop*> offeredShops() {
    std::vector<const CTShop*> shops;
    const auto* const all = CData::I()->GetShopData();
    if (!all) return shops;
    const auto limited = CData::I()->GetLimitedShopData();
    for (const auto& [id, shop] : *all)
        if (shop->limit == 0 || limited.find(id)) shops.push_back(shop);
    std::ranges::sort(shops, inDisplayOrder);
    return shops;
}

// As they stand in the panel.
std::vector<const CTShopItem*> goodsOf(const CTShop& shop) {
    std::vector<const CTShopItem*> goods = CData::I()->getShopItemList(shop.id);
    // displayOrder goes first and seq settles ties, so (1, 7) stands before (2, 3) and (2, 3)
    // before (2, 5).
    std::ranges::sort(
        goods, {}, [](const CTShopItem* each) { return std::pair(each->displayOrder, each->seq); });
    return goods;
}

} // namespace

void CShopManager::created() {
    engine::Newest<CShopManager>::set(*this);
}

// The menu does not switch to the screen that it shows.
void CShopManager::openShop(const std::string& shopId) {
    CShopManager* const screen = I();
    // shopUI is filled when the screen becomes active, so an instance that never got there, such
    // as the shop dialog in a battle, is passed over and the menu is asked to open the shop.
    if (screen && screen->isRunning() && screen->shopUI)
        return screen->SelectShopBanner(CData::I()->GetShopData(shopId));
    CSceneManager::I()->GlobalAction(GLOBAL_ACTION::SHOP, shopId);
}

// --- entering and leaving ---

void CShopManager::onSceneActiveAfter() {
    // The panel is fetched anew, so the remembered list must go too. Otherwise showShops would
    // find the same shops and leave the new panel empty.
    listed_.clear();
    shopUI = GetShopMenuUI();
    shopItemUI = {};
    shopUI->get<CShopMenuUI>()->showShopMenu();
    CGlobalNavigation::I()->StackCallback(then([this] { goBack(); }), CGlobalNavigation::shop);
    // The answer comes later, so the menu is captured to tell whether this visit to the screen
    // still lasts. The list is drawn first, then a wanted shop opens over it.
    CNetwork::I()->GetShopList(underLoading(then([this, menu = shopUI](int) {
        if (!menu) return; // the screen was left meanwhile
        showShops();
        openWantedShops();
    })));
    // A receipt left from an earlier purchase is offered for sending at once; who refuses is taken
    // to the title scene.
    if (PaymentController::hasReceipt())
        offerToSendReceipt(then([] { CSceneManager::I()->showScene("title", nullptr); }));
}

void CShopManager::onSceneDeactiveBefore() {
    CAudio::I()->playVoice("13000010", "shop08");
}

void CShopManager::goBack() {
    const SceneParamsRef params = CInnerManager::I()->GetSceneParams();
    const auto* const before = params ? params->get<SceneParamsRef>("fromParams") : nullptr;
    // Without parameters, or without a "from" among them, this leads to the home page.
    CInnerManager::OpenScreen(params ? params->text("from", "home") : "home", before ? *before : nullptr);
}

void CShopManager::offerToSendReceipt(engine::Callback<void()> refused) {
    confirm(CMSG::T("UNFINISHED_PURCHASE_TITLE"), CMSG::T("UNFINISHED_PURCHASE_MESSAGE"),
        then([] { PaymentController::I()->sendReceipt(); }), std::move(refused));
}

// --- the list of shops ---

void CShopManager::showShops() {
    std::vector<const CTShop*> shops = offeredShops();
    // The pointers are compared in order, so an unchanged list keeps its rows and is not built
    // again.
    if (shops == listed_) return;
    listed_ = std::move(shops);
    engine::Object& place = *shopUI->get<CShopMenuUI>()->ShopMenuContainer; // taller on taller screens
    place.destroyChildren();
    COverlayManager::I()->ShowShopList(
        ShopListNode, listed_, &place, {{730, 740}, {0, -50}, {705, place.rect().h}, {0, 0}});
}

// The inner screen's own shop comes first, then the one of the outer scene. An unknown id gives no
// shop and opens nothing.
void CShopManager::openWantedShops() {
    if (const SceneParamsRef params = CInnerManager::I()->GetSceneParams())
        SelectShopBanner(CData::I()->GetShopData(params->text("shopId")));
    const std::string ofScene = CSceneManager::I()->getSceneParams()->text("shopId");
    if (const CTShop* shop = CData::I()->GetShopData(ofScene)) {
        SelectShopBanner(shop);
        CSceneManager::I()->ResetSceneParams(); // they act once
    }
}

void CShopManager::SelectShopBanner(const CTShop* shop) {
    if (!shop) return;
    switch (shop->type) {
    // The payment must know the shop before its goods can be pressed.
    case SHOP_TYPE::PAID: PaymentController::I()->initShop(shop); return showGoods(*shop, ShopItemNode);
    case SHOP_TYPE::STAMINA: return CSceneManager::I()->showStaminaRecoverDialog();
    case SHOP_TYPE::FRAME: return extendEquipFrames(Shortage::OFFERS_GEMS);
    case SHOP_TYPE::MERCHANT: return showGoods(*shop, ShopExchangeNode);
    }
}

void CShopManager::showGoods(const CTShop& shop, const engine::Template& row) {
    // A goods panel that is still open is filled again. Once the player goes back, the reference
    // is dropped and the next shop gets its panel afresh.
    if (!shopItemUI) shopItemUI = GetItemShopObject();
    const auto back = [this] {
        shopItemUI = {}; // it slides out, and the next shop may open meanwhile
        shopUI->get<CShopMenuUI>()->showShopMenu();
        showShops(); // one of them may have sold its last
    };
    shopItemUI->get<CitemShopUI>()->showShopItemList(row, goodsOf(shop), shop, then(back));
    shopUI->get<CShopMenuUI>()->hideShopMenu();
}
