// The shop screen: the list of shops, and what the player does in them.
//
//   CShopManager.cpp  entering and leaving, the list of shops, opening one of them
//   EquipFrames.cpp   room for more equipment, which is sold without a panel of its own
//   Purchase.cpp      buying for real money, with its limits by age
//   Exchange.cpp      exchanging what the player has
//
// Parameters: "shopId" is the shop to open, also as one of the outer scene; "from" is the screen to go back
// to, else the home page, and "fromParams" are its own.
#pragma once

#include "data/Shop.h"
#include "engine/Newest.h"
#include "engine/scene/Template.h"
#include "shell/scenes/IInnerManagerReciever.h"
#include "toolkit/action/Action.h"

class CShopExchangeDialog;

class CShopManager : public Vel::Action, public IInnerManagerReciever {
public:
    // The newest one; in a battle its shop dialog. None elsewhere.
    static CShopManager* I() { return engine::Newest<CShopManager>::get(); }
    // Opens a shop from any screen of the menu, this one too.
    static void openShop(const std::string& shopId);

    void SelectShopBanner(const CTShop* shop);

    // --- for real money ---

    // The first step of a purchase.
    void ConfirmBuyItem(const CTShopItem* goods);
    // The purchase is over, however it went: the next one can begin.
    virtual void endPurchase();

    // --- in exchange ---

    void ShowExchangePopup(const CTShopItem& shopItem);
    void HideExchangePop();
    void Exchange(const CTShopItem& shopItem, int set); // so many times

    engine::Template ShopListNode, ShopItemNode, ShopExchangeNode, ShopExchangePopup, AgeConfirmPopup;

    void created() override;
    void onSceneActiveBefore() override { paymentFlg = false; }
    void onSceneActiveAfter() override;
    void onSceneDeactiveBefore() override;

    REFLECT(CShopManager, ShopListNode, ShopItemNode, ShopExchangeNode, ShopExchangePopup, AgeConfirmPopup)

protected:
    // The offer of gems to who lacks some leads to the gem shop on this screen.
    enum class Shortage { OFFERS_GEMS, FAILS };
    void extendEquipFrames(Shortage shortage);

private:
    void goBack();
    void offerToSendReceipt(engine::Callback<void()> refused);
    void showShops();
    void openWantedShops();
    void showGoods(const CTShop& shop, const engine::Template& row);

    void tellExtended(int result, int before, Shortage shortage);
    void offerGems();

    void askBirthDay();
    void checkLimit(const CTShopItem& goods, int limit);
    void _confirmPurchase(const CTShopItem& goods);

    void showExchanged();

    bool paymentFlg = false; // a purchase is under way
    engine::Ref<engine::Object> shopUI, shopItemUI;
    std::vector<const CTShop*> listed_;
    engine::Ref<CShopExchangeDialog> exchangePop;
};
