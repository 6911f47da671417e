/*
 * Fills a row of the shop list from its shop and reports a press on it to the newest CShopManager.
 * UpdateData keeps the shop that SelectShop passes on.
 */
#include "shop/CShopBannerNode.h"

#include "net/CResource.h"
#include "shop/CShopManager.h"
#include "toolkit/Parts.h"

void CShopBannerNode::UpdateData(const ListItem& item) {
    m_Data = item.as<const CTShop>();
    // An entry without a shop gets dashes and no picture; a press on it passes null, which
    // SelectShopBanner ignores.
    if (!m_Data) {
        parts::setPicture(object(), "Banner", nullptr);
        return parts::write(object(), "Text", "--");
    }
    object().setName(m_Data->name);
    CResource& resource = *CResource::I();
    parts::setPicture(object(), "Banner",
        m_Data->limit != 0 ? resource.getLimitedShopBannerSprite(m_Data->bannerId)
                           : resource.getShopBannerSprite(m_Data->bannerId));
    parts::write(object(), "Text", m_Data->description);
    parts::show(object(), "Banner/back", m_Data->displayTime);
    parts::write(
        object(), "Banner/back/TimeLimit", Vel::formatDate(m_Data->end_time, "yyyy年M月d日HH:mmまで"));
}

void CShopBannerNode::SelectShop() {
    if (CShopManager* shops = CShopManager::I()) shops->SelectShopBanner(m_Data.get());
}
