/*
 * Takes a purchase through the store and then the game server, each answering by a callback.
 * initShop has to succeed before BuyItem can reach the store; ProcessPurchase keeps the receipt
 * and sends it, and answered settles it. One receipt is held at a time, in the preference, and a
 * further one stays with the store until that is settled. The product id noted by BuyItem tells a
 * purchase of this moment from one left over. Failures and settled purchases alike end in
 * endPurchase, which frees the shop screen.
 */
#include "shop/PaymentController.h"

#include "data/CData.h"
#include "engine/Json.h"
#include "engine/OnlyOne.h"
#include "engine/file/Preferences.h"
#include "net/CNetwork.h"
#include "net/NetResult.h"
#include "shell/dialogs/Confirm.h"
#include "shell/overlay/COverlayManager.h"
#include "shop/CShopManager.h"
#include "state/CSave.h"

namespace Preferences = engine::Preferences;
using engine::PurchaseFailure;
using engine::PurchaseResult;
using engine::StoreFailure;

namespace {

constexpr const char* RECEIPT = "Receipt";

std::string messageOf(StoreFailure reason) {
    switch (reason) {
    case StoreFailure::PurchasingUnavailable: return "ストア情報の初期化に失敗しました";
    case StoreFailure::NoProductsAvailable: return "ストア情報の初期化に失敗しました\n・存在しない商品IDです";
    case StoreFailure::AppNotKnown: return "存在しないアプリです.";
    }
    return {};
}

std::string messageOf(PurchaseFailure reason) {
    switch (reason) {
    case PurchaseFailure::PurchasingUnavailable: return "システムの購入機能を利用できません";
    case PurchaseFailure::ExistingPurchasePending: return "すでに購入処理中です";
    case PurchaseFailure::ProductUnavailable: return "存在しない商品IDです";
    case PurchaseFailure::SignatureInvalid: return "購入レシートのシグネチャ検証に失敗しました";
    case PurchaseFailure::UserCancelled: return "購入をキャンセルしました";
    case PurchaseFailure::PaymentDeclined: return "支払いに問題が発生しました";
    case PurchaseFailure::DuplicateTransaction: return "購入処理が複製されました";
    case PurchaseFailure::Unknown: return "購入の処理に失敗しました";
    }
    return {};
}

// What the server checks; empty for an unreadable receipt.
std::string payloadOf(const engine::StoreProduct& product) {
    std::string payload;
    engine::guarded("receipt", [&] { payload = engine::Json::parse(product.receipt)["Payload"].asText(); });
    return payload;
}

// The store keeps the purchase while the disk refuses.
PurchaseResult keepReceipt(const std::string& payload) {
    Preferences::setText(RECEIPT, payload);
    return Preferences::save() ? PurchaseResult::Complete : PurchaseResult::Pending;
}

} // namespace

PaymentController* PaymentController::I() {
    return engine::OnlyOne<PaymentController>::get();
}

void PaymentController::created() {
    engine::OnlyOne<PaymentController>::claim(*this);
}

// --- the store ---

void PaymentController::initShop(const CTShop* shop) {
    if (!shop) return;
    std::vector<std::string> products;
    for (const CTShopItem* goods : CData::I()->getShopItemList(shop->id))
        if (!goods->platformItemId.empty()) products.push_back(goods->platformItemId);
    // Put up before the call, so that an answer given within it finds the wait to take down.
    waitForStore_.emplace();
    engine::Store::initialize(std::move(products), this);
}

void PaymentController::OnInitialized(engine::Store& store) {
    m_StoreController = &store;
    waitForStore_.reset();
}

void PaymentController::OnInitializeFailed(StoreFailure reason) {
    endPurchase("エラー", messageOf(reason));
}

void PaymentController::BuyItem(const CTShopItem& goods) {
    // Each refusal goes through endPurchase, because the shop manager has blocked further
    // purchases before calling and is released by it.
    if (!IsInitialized()) return endPurchase("エラー", "ストア情報の初期化に失敗しました");
    const engine::StoreProduct* const product = m_StoreController->product(goods.platformItemId);
    if (!product || !product->available) return endPurchase("エラー", "購入予定の商品が存在しませんでした");

    // Noted before buying: ProcessPurchase takes a delivery without a noted product for a
    // left-over one and would send it without its attribution.
    m_strRequestKeyString = product->id;
    m_Attribution = {goods.adjustId, double(goods.num1), "JPY"};
    waitForStore_.emplace();
    m_StoreController->buy(*product, CSave::I()->getUUId());
}

void PaymentController::OnPurchaseFailed(const engine::StoreProduct&, PurchaseFailure reason) {
    endPurchase("購入失敗", messageOf(reason));
}

// What is left pending is delivered again when a shop is opened later.
PurchaseResult PaymentController::ProcessPurchase(const engine::StoreProduct& product) {
    const std::string payload = payloadOf(product), stored = Preferences::getText(RECEIPT);
    const auto leavePending = [this](const char* message) {
        endPurchase("購入失敗", message);
        return PurchaseResult::Pending;
    };
    if (payload.empty()) return leavePending("購入レシートが存在しません");
    // Already stored, so it is only confirmed to the store again; nothing is sent from here.
    if (payload == stored) return keepReceipt(payload); // the app was killed before it could say so
    // There is room for one receipt. Storing this one would overwrite a receipt that the server
    // has not answered yet.
    if (!stored.empty()) {
        isAnotherPending_ = true;
        return PurchaseResult::Pending;
    }
    const bool isLeftOver = m_strRequestKeyString.empty();
    if (!isLeftOver && product.id != m_strRequestKeyString) return leavePending("認識できない商品です");

    const PurchaseResult result = keepReceipt(payload);
    // A left-over purchase gets an empty event, whose empty token keeps answered from tracking it.
    sendReceipt(isLeftOver ? engine::Device::AttributionEvent() : m_Attribution);
    m_strRequestKeyString.clear();
    waitForStore_.reset();
    return result;
}

// --- the server ---

bool PaymentController::hasReceipt() {
    return !Preferences::getText(RECEIPT).empty();
}

// Reads the stored receipt, so a first sending and a repeated one are the same. The event travels
// in the callback, because the next BuyItem overwrites the member.
void PaymentController::sendReceipt(const engine::Device::AttributionEvent& purchase) {
    CNetwork::I()->purchaseReciept(Preferences::getText(RECEIPT),
        underLoading(then([this, purchase](int result) { answered(result, purchase); })));
}

void PaymentController::answered(int result, const engine::Device::AttributionEvent& purchase) {
    if (result == NET_OK) { // and the request has deleted the receipt
        if (!purchase.token.empty()) engine::Device::track(purchase);
        endPurchase("アイテム購入", "アイテムを購入しました");
    } else if (result == NET_RECEIPT_REJECTED) {
        Preferences::remove(RECEIPT);
        endPurchase("不正なデータ", "データが不正だっため、購入を中止しました");
    } else {
        // The receipt stays, so hasReceipt holds the next purchase back until it is sent again;
        // the store is not asked for another.
        return endPurchase("アイテム購入", "購入に失敗しました");
    }
    // On a full disk the store would deliver the same one for ever.
    if (Preferences::save() && std::exchange(isAnotherPending_, false)) m_StoreController->deliverPending();
}

void PaymentController::endPurchase(const std::string& title, const std::string& message) {
    m_strRequestKeyString.clear();
    waitForStore_.reset();
    notice(title, message);
    if (COverlayManager* overlay = COverlayManager::I()) overlay->UpdateHomeHeader();
    if (CShopManager* shops = CShopManager::I()) shops->endPurchase();
}
