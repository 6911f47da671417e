// Buys from the platform's store, and has the game server deliver what was paid for.
//
// Nothing that was paid for is lost on the way, wherever the way is cut off:
//
//     the store has sold        and delivers it until it is told that the purchase was taken
//     ProcessPurchase           writes the receipt into the preference "Receipt", and only then takes it
//     the server has delivered  the receipt is deleted; until then the shop screen offers to send it again
//
// Nor does it come twice: the server knows each receipt that it has answered.
//
// It outlives the scenes, since a purchase may end in a later one, or in the next run of the app.
#pragma once

#include "data/Shop.h"
#include "engine/Component.h"
#include "engine/device/Device.h"
#include "engine/device/Store.h"
#include "shell/overlay/UnderLoading.h"

class PaymentController : public engine::Component, public engine::StoreListener {
public:
    // The one controller; none before it woke.
    static PaymentController* I();

    // Offers the shop's products. What an earlier run has paid for arrives now.
    void initShop(const CTShop* shop);
    bool IsInitialized() const { return m_StoreController != nullptr; }
    // The shop manager hears of the end, whatever it is.
    void BuyItem(const CTShopItem& goods);

    // Paid for, and not answered by the server yet.
    static bool hasReceipt();
    void sendReceipt() { sendReceipt({}); }

    void created() override;

    // --- what the store tells ---

    void OnInitialized(engine::Store& store) override;
    void OnInitializeFailed(engine::StoreFailure reason) override;
    engine::PurchaseResult ProcessPurchase(const engine::StoreProduct& product) override;
    void OnPurchaseFailed(const engine::StoreProduct& product, engine::PurchaseFailure reason) override;

    REFLECT(PaymentController)

private:
    void sendReceipt(const engine::Device::AttributionEvent& purchase);
    void answered(int result, const engine::Device::AttributionEvent& purchase);
    void endPurchase(const std::string& title, const std::string& message);

    engine::Store* m_StoreController = nullptr;
    std::string m_strRequestKeyString;              // the product that the player is buying; none when empty
    engine::Device::AttributionEvent m_Attribution; // of that purchase
    std::optional<LoadingWait> waitForStore_;
    bool isAnotherPending_ = false; // it waits until the server has answered the receipt before
};
