// Exchanging what the player has.
#include "data/CData.h"
#include "data/Item.h"
#include "net/CNetwork.h"
#include "net/NetResult.h"
#include "shell/dialogs/Confirm.h"
#include "shell/overlay/COverlayManager.h"
#include "shell/overlay/UnderLoading.h"
#include "shell/scenes/CSceneManager.h"
#include "shop/CShopExchangeDialog.h"
#include "shop/CShopManager.h"
#include "shop/CitemShopUI.h"
#include "shop/Goods.h"
#include "toolkit/CMSG.h"

namespace {

// A surplus equal to the count means that the player had the unit before. Three units for a player
// without it give a surplus of 2, so the second line is added; for one who has it the surplus is 3
// and the whole message changes.
std::string receivedMessage(const CTShopItem& goods, int count, int surplus) {
    const std::string name = goodsName(goods);
    if (name.empty()) return "";
    if (surplus > 0 && surplus == count) return name + "はすでに仲間なので、\r\n記憶になりました";
    const char* const key = isPack(goods) ? "EXCHANGE_FINISH_MESSAGE_PRESENT" : "EXCHANGE_FINISH_MESSAGE";
    return CMSG::T(key, name, count) + (surplus > 0 ? "\r\n二人目からは記憶になりました" : "");
}

void tellReceived(const CTShopItem& goods, int count, int surplus) {
    const CTItem* const item =
        goods.itemType == ITEM_TYPE::ITEM ? CData::I()->GetItemData(goods.itemId) : nullptr;
    // Fragments come in two ways: as surplus units, or as an item of that type. The help about
    // them waits until the dialog has closed.
    const bool hasFragments = surplus > 0 || (item && item->type == ITEM_EFFECT_TYPE::FRAGMENT);
    const auto closed = [hasFragments](int) {
        if (hasFragments)
            CSceneManager::I()->ShowFunctionalTutorialHelp(FUNCTIONAL_TUTORIAL_FLAG::FRAGMENT_GET, false);
    };
    CSceneManager::I()->showSingleDialog(
        CMSG::T("EXCHANGE_FINISH_TITLE"), receivedMessage(goods, count, surplus), {engine::nobody, closed});
}

// Results with a text of their own come first; whatever else went wrong reads as a network error.
void tellFailure(int result) {
    constexpr int UNLISTED = -17; // whatever it was
    const auto tell = [](const char* title, const std::string& message) { notice(CMSG::T(title), message); };
    switch (result) {
    case NET_EXCHANGE_CLOSED:
        return tell("COMMON_NOT_IN_PERIOD_TITLE", CMSG::T("COMMON_NOT_IN_PERIOD_MESSAGE"));
    case NET_GOODS_NOT_FOUND: return tell("EXCHANGE_ERROR_TITLE", CMSG::T("EXCHANGE_ITEM_NOT_FOUND"));
    case NET_GOODS_SOLD_OUT: return tell("EXCHANGE_ERROR_TITLE", CMSG::T("EXCHANGE_LIMIT_OVER"));
    case NET_TOO_FEW_ITEMS: return tell("EXCHANGE_ERROR_TITLE", CMSG::T("EXCHANGE_ITEM_NOT_ENOUGH"));
    default: tell("NETWORK_ERROR_TITLE", CMSG::T("NETWORK_ERROR_MESSAGE", UNLISTED));
    }
}

} // namespace

void CShopManager::ShowExchangePopup(const CTShopItem& shopItem) {
    exchangePop = Popup::open<CShopExchangeDialog>(ShopExchangePopup);
    if (exchangePop) exchangePop->SetExchangeInfo(shopItem, 1);
}

void CShopManager::HideExchangePop() {
    if (exchangePop) exchangePop->close();
}

void CShopManager::Exchange(const CTShopItem& shopItem, int set) {
    HideExchangePop();
    const int surplus = surplusUnits(shopItem, set); // afterwards the player has the unit in any case
    // Holds copies, since the answer comes after the popup with the goods has been told to close.
    // The count in the message is the number in a set times the sets: 5 in a set and 3 sets make
    // 15.
    const auto exchanged = [this, shopItem, set, surplus](int result) {
        result == NET_OK ? tellReceived(shopItem, shopItem.num * set, surplus) : tellFailure(result);
        showExchanged();
    };
    CNetwork::I()->ExchangeShopItem(shopItem, set, underLoading(then(exchanged)));
}

// Runs after a failure too, so the list and the header show the present state whatever the answer
// was.
void CShopManager::showExchanged() {
    if (shopItemUI) shopItemUI->get<CitemShopUI>()->UpdateListView();
    COverlayManager::I()->UpdateHomeHeader();
}
