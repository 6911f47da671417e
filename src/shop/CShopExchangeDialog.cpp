/*
 * Shows one kind of goods with its price for a chosen number of exchanges, and passes the exchange
 * on to CShopManager. SetExchangeInfo is the centre: it stores goods and count, works out what is
 * payable and redraws everything. The slider leads back into it through OnSliderValueChange, and
 * the plus and minus buttons work by moving the slider. Exchange uses the goods and count stored
 * last, or offers the way to the gem shop when they can't be paid.
 */
#include "shop/CShopExchangeDialog.h"

#include "data/CData.h"
#include "net/CResource.h"
#include "shell/dialogs/Confirm.h"
#include "shell/scenes/CSceneManager.h"
#include "shop/CShopManager.h"
#include "shop/Goods.h"
#include "toolkit/CMSG.h"
#include "toolkit/Format.h"
#include "toolkit/Parts.h"

#include <algorithm>
#include <limits>

namespace {

constexpr engine::Color PLAIN = engine::Color::rgb(0x3a2418), SHORT = engine::Color::rgb(0x98384a);
constexpr int MOST_AT_ONCE = 99;

// How often the player can pay all of the prices.
int timesPayable(const CTShopItem& goods) {
    int times = std::numeric_limits<int>::max();
    for (const CTMaterial& price : goods.material)
        if (price.num > 0)
            times = std::min(times, heldCount(ITEM_TYPE(price.type), price.itemId).value_or(0) / price.num);
    return times;
}

} // namespace

void CShopExchangeDialog::SetExchangeInfo(const CTShopItem& item, int exchangeNum) {
    // Everything below relies on a first price, so goods without one are ignored and the dialog
    // stays as it was.
    if (item.material.empty()) return;
    m_item = item;
    lastNum = exchangeNum;
    const CTMaterial& material = m_item.material.front();
    const auto type = ITEM_TYPE(material.type);
    const int price = material.num, held = heldCount(type, material.itemId).value_or(0);
    const int bought = boughtCount(m_item), most = m_item.maxExchangeNum, left = most - bought;
    const int payable = timesPayable(m_item);
    // lastNum and exchangePoss must be set before the show methods run, as these read them from
    // the members.
    exchangePoss = payable >= exchangeNum;

    showGoods();
    showPrice(price, held);
    // A maxExchangeNum of 0 means no limit, so such goods never count as finished.
    showNotice(most > 0 && left < 1);
    parts::write(*Info, "LeftNum", timesLeft(m_item));

    const bool canChoose =
        bought < 1 ? exchangePoss : most == 0 || (exchangePoss && bought + exchangeNum <= most);
    // Just the first price is looked at here, the same one by which offerGems picks its text.
    const bool lacksGems = isGem(type) && held < price * exchangeNum;
    ExchangeButton->setInteractable(exchangePoss || lacksGems); // who lacks gems is offered some
    PlusButton->setInteractable(canChoose);
    MinusButton->setInteractable(canChoose);
    Slider->setInteractable(canChoose);
    ExchangeNumText->text = std::to_string(exchangeNum);
    ExchangeNumText->object().setActive(canChoose);

    // Last of all: when this lowers the count, everything is shown anew.
    Slider->setRange(1, float(std::max(1, std::min(most > 0 ? left : MOST_AT_ONCE, payable))));
}

void CShopExchangeDialog::showGoods() {
    CTShopItem goods = m_item;
    goods.icon.clear(); // here the thing itself is seen
    parts::setPicture(*Info, "ItemIcon", goodsIcon(goods));
    parts::write(*Info, "ItemName", goodsName(goods));
    parts::write(*Info, "ItemDetail", isGem(goods.itemType) ? "" : goodsDescription(goods));
    parts::write(*Info, "ItemNum", goods.num < 10000 ? "x" + std::to_string(goods.num) : "x9999+");
    if (const auto time = timeLeft(goods.id, "00")) parts::write(*Info, "ExchangeableDate", *time);
}

void CShopExchangeDialog::showPrice(int price, int held) {
    const CTMaterial& material = m_item.material.front();
    const auto icon = CResource::I()->getReceivedIcon(material.itemId, ITEM_TYPE(material.type));
    parts::setPicture(*UnitPrice, "UnitPriceIcon", icon);
    parts::write(*UnitPrice, "UnitPrice", Vel::grouped(price));
    parts::setPicture(*PossessionNum, "PriceIcon", icon);
    parts::write(*PossessionNum, "PreNum", Vel::grouped(held));
    // With 250 held, a price of 100 and 3 exchanges this is -50, which is shown as 50 in the
    // colour for a shortage.
    const int left = held - price * lastNum; // of this price; the others may be short all the same
    auto& after = *PossessionNum->find("PostNum")->get<engine::Text>();
    after.text = Vel::grouped(std::abs(left)); // or what is missing
    after.color = left < 0 ? SHORT : PLAIN;
}

// One at a time.
void CShopExchangeDialog::showNotice(bool isFinished) {
    const bool isShort = !exchangePoss && !isFinished, isPossible = !isFinished && !isShort;
    // When every unit received would be surplus, the player has the unit already: 3 exchanges of 1
    // unit with a surplus of 3. A surplus of 2 means that the first one still joins and the rest
    // become memories.
    const int surplus = surplusUnits(m_item, lastNum);
    Notice_Finished->setActive(isFinished);
    Notice_Shortage->setActive(isShort);
    Notice_Present->setActive(isPossible && isPack(m_item));
    Notice_Fragments->object().setActive(isPossible && surplus > 0);
    Notice_Fragments->text =
        surplus == m_item.num * lastNum ? "すでに仲間なので、記憶になります" : "二人目からは記憶になります";
    Notice_Exchange->setActive(isPossible && !isPack(m_item) && surplus == 0);
}

void CShopExchangeDialog::OnSliderValueChange(float value) {
    // The copy keeps the argument apart from m_item, which SetExchangeInfo overwrites. The count
    // is cut to a whole number.
    if (value > 0) SetExchangeInfo(CTShopItem(m_item), int(value));
}

void CShopExchangeDialog::Exchange() {
    if (isClosing()) return;
    if (!exchangePoss) return offerGems();
    if (CShopManager* shops = CShopManager::I()) shops->Exchange(m_item, lastNum);
}

void CShopExchangeDialog::offerGems() {
    const auto toShop = [] {
        CSceneManager::I()->showScene("main_inner", sceneParams({{"startActiveName", std::string("shop")},
                                                        {"shopId", std::string(CData::DEFAULT_SHOP_ID)}}));
    };
    const bool isPaid = ITEM_TYPE(m_item.material.front().type) == ITEM_TYPE::PAID_STONE;
    const std::string kind = isPaid ? "PAID_GEM_SHORTAGE_" : "GEM_SHORTAGE_"; // there may be free ones
    // Agreeing leads to the scene with the default shop, refusing closes this dialog too.
    confirm(CMSG::T(kind + "TITLE"), CMSG::T(kind + "TEXT"), then(toShop), then([this] { close(); }));
}
