// Buying for real money. Who is under 20 may spend only so much a month.
#include "data/CData.h"
#include "net/CNetwork.h"
#include "net/NetResult.h"
#include "shell/dialogs/Confirm.h"
#include "shell/overlay/UnderLoading.h"
#include "shop/CAgeConfirmDialog.h"
#include "shop/CShopManager.h"
#include "shop/CitemShopUI.h"
#include "shop/Goods.h"
#include "shop/PaymentController.h"
#include "state/CSave.h"
#include "toolkit/CMSG.h"
#include "toolkit/Clock.h"
#include "toolkit/Format.h"

namespace {

void tellRegistered(int result) {
    if (result == NET_OK) return notice("登録完了", "生年月日を登録しました");
    if (result == NET_WRONG_DATE)
        return notice(
            "入力内容に誤りがあります", "生年月日が正しく入力されていません\r\n再度入力してください");
    notice("通信エラー",
        "通信に失敗しました\r\n<size=25>しばらくお待ちいただいてから再度入力してください</size>\r\n"
        "通信が不安定な場合、通信環境の良いところで、\r\n再度お試しください");
}

} // namespace

void CShopManager::ConfirmBuyItem(const CTShopItem* goods) {
    if (!goods || paymentFlg) return;
    if (CData::isSoldOut(*goods))
        return notice("購入エラー", "購入回数上限に達しているため\r\n購入できません");
    if (!yenPrice(*goods)) return;

    const auto birthDay = CSave::I()->GetBirthDay();
    // Asking ends this attempt: after the registration the player has to choose the goods again.
    if (!birthDay) return askBirthDay();
    // No limit for that age means no request: the purchase goes straight on.
    if (const auto limit = monthlyLimit(ageOf(*birthDay, Vel::C::Now())))
        checkLimit(*goods, *limit);
    else
        _confirmPurchase(*goods);
}

void CShopManager::askBirthDay() {
    auto* const dialog = Popup::open<CAgeConfirmDialog>(AgeConfirmPopup);
    if (!dialog) return;
    dialog->SetDecideCallback(then([this](int year, int month, int day) {
        CNetwork::I()->SetBirthDay(year, month, day, underLoading(then(tellRegistered)));
    }));
}

void CShopManager::checkLimit(const CTShopItem& goods, int limit) {
    // Blocks a second purchase while the answer is awaited. The answer lowers it first, since each
    // way out must free the screen and _confirmPurchase returns at once while it is set.
    paymentFlg = true;
    CNetwork::I()->CheckPurchaseLimit(underLoading(then([this, &goods, limit](int result, int spent) {
        paymentFlg = false;
        if (!isRunning()) return; // the screen was left meanwhile
        if (result != NET_OK)
            return notice(CMSG::T("NETWORK_ERROR_TITLE"),
                CMSG::T("NETWORK_ERROR_MESSAGE", "purchase_" + std::to_string(result)));
        // With a limit of 5000 and 4200 spent, 800 are left: goods for 800 pass, goods for 980 are
        // refused and the message names the 800. Spending above the limit leaves 0.
        const int left = std::max(0, limit - spent);
        if (left >= goods.num1) return _confirmPurchase(goods);
        notice("購入上限エラー", "一ヶ月の購入上限を超えるるため購入できません\r\n今月はあと￥" +
                                     Vel::grouped(left) + "まで購入できます");
    })));
}

// One that still waits for the server comes first: its receipt has to be kept.
void CShopManager::_confirmPurchase(const CTShopItem& goods) {
    if (paymentFlg) return;
    if (PaymentController::hasReceipt()) return offerToSendReceipt({});
    // Raised before the call: BuyItem may fail at once and so reach endPurchase, which lowers it.
    // Raised afterwards it would stay up and block further purchases.
    paymentFlg = true;
    PaymentController::I()->BuyItem(goods);
}

// The payment controller calls this when a purchase ends, failed or not, and also when the store
// could not be opened; the list may be closed by then.
void CShopManager::endPurchase() {
    paymentFlg = false;
    if (shopItemUI) shopItemUI->get<CitemShopUI>()->UpdateListView();
}
