/*
 * Fills a row of an exchange shop with the goods, their prices and what is left of them, and opens
 * the exchange dialog when the row is pressed. UpdateData keeps the goods for ExchangeItem, which
 * does nothing while there are none.
 */
#include "shop/CShopExchangeNode.h"

#include "data/CData.h"
#include "engine/ui/Button.h"
#include "net/CResource.h"
#include "shop/CShopManager.h"
#include "shop/Goods.h"
#include "toolkit/Format.h"
#include "toolkit/Parts.h"

void CShopExchangeNode::UpdateData(const ListItem& item) {
    m_Data = item.as<const CTShopItem>();
    if (!m_Data) return;
    object().setName(m_Data->name);
    parts::setPicture(object(), "ItemImage", goodsIcon(*m_Data));
    parts::write(object(), "name", goodsName(*m_Data));
    parts::write(object(), "desc", goodsDescription(*m_Data));
    parts::write(object(), "num", std::to_string(m_Data->num));
    showPrices();

    // Sold out goods stay in the list, but their button is disabled and says so.
    const bool isSoldOut = CData::isSoldOut(*m_Data);
    object().find("Exchange")->get<engine::Button>()->setInteractable(!isSoldOut);
    parts::write(object(), "Exchange/text", isSoldOut ? "売り切れ" : "交換する");
    parts::write(object(), "Left/text", timesLeft(*m_Data));
    if (const auto left = timeLeft(m_Data->id, "0")) parts::write(object(), "limit", *left);
}

void CShopExchangeNode::showPrices() {
    const auto slots = object().find("Items")->children();
    // The row has a fixed set of slots: with two prices and four slots, 0 and 1 are filled while 2
    // and 3 are hidden. Prices beyond the last slot are not shown. The active state is set either
    // way, so that a slot hidden for earlier goods comes back.
    for (size_t i = 0; i < slots.size(); ++i) {
        const bool isFilled = i < m_Data->material.size();
        slots[i]->setActive(isFilled);
        if (!isFilled) continue;
        const CTMaterial& price = m_Data->material[i];
        parts::setPicture(
            *slots[i], "image", CResource::I()->getReceivedIcon(price.itemId, ITEM_TYPE(price.type)));
        parts::write(*slots[i], "num", Vel::grouped(price.num));
    }
}

void CShopExchangeNode::ExchangeItem() {
    if (CShopManager* shops = CShopManager::I(); shops && m_Data) shops->ShowExchangePopup(*m_Data);
}
