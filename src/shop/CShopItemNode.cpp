/*
 * Fills a row of a shop that sells for yen, with the contents, the price and any bonus, and starts
 * the purchase when the row is pressed. UpdateData keeps the goods that SelectItem hands to
 * CShopManager.
 */
#include "shop/CShopItemNode.h"

#include "data/CData.h"
#include "data/Item.h"
#include "shop/CShopManager.h"
#include "shop/Goods.h"
#include "toolkit/CMSG.h"
#include "toolkit/Format.h"
#include "toolkit/Parts.h"

namespace {

std::string bonusText(const CTShopItem& goods) {
    constexpr const char* bonusItemNameFormat = "(+{0}個)";
    std::string name;
    if (goods.bonusItemType == ITEM_TYPE::UNIT) { // goes by the name of its fragments
        const CTItem* const fragments = CData::I()->GetItemData(goods.bonusItemId);
        name = fragments ? fragments->name : "";
    } else {
        name = goodsName(goods.bonusItemType, goods.bonusItemId);
    }
    // A bonus of 3 pieces named X gives "(+X3個)". An empty name means that there is nothing to
    // announce, and the whole bracket is left out.
    return name.empty() ? "" : CMSG::F(bonusItemNameFormat, name + std::to_string(goods.bonusNum));
}

std::string contentText(const CTShopItem& goods) {
    // A pack is told by its description, other goods by name and count; the bonus follows in both
    // cases.
    return (isPack(goods) ? goodsDescription(goods) : countedName(goods)) + bonusText(goods);
}

} // namespace

void CShopItemNode::UpdateData(const ListItem& item) {
    m_Data = item.as<const CTShopItem>();
    if (!m_Data) return;
    // Goods may come without a yen price; the row then shows dashes for it and leaves the
    // description empty.
    const CTMaterial* const price = yenPrice(*m_Data);
    parts::setPicture(object(), "ItemImage", goodsIcon(*m_Data));
    parts::write(object(), "name", m_Data->name);
    parts::write(object(), "desc", price ? contentText(*m_Data) : "");
    parts::write(object(), "price", price ? "￥" + Vel::grouped(price->num) : "--");
    parts::write(object(), "num", timesLeft(*m_Data));
    if (const auto left = timeLeft(m_Data->id, "00")) parts::write(object(), "limit", *left);
}

void CShopItemNode::SelectItem() {
    if (CShopManager* shops = CShopManager::I()) shops->ConfirmBuyItem(m_Data.get());
}
