/*
 * Answers what the shops offer and how much of it the player has bought. Shops and goods come from
 * the master tables, the counts and the player's start from the save. The two meet in isSoldOut,
 * by which the list of newcomer shops drops those with nothing left to buy. Without a save nothing
 * counts as bought, and no newcomer shop is listed.
 */
#include "data/Shop.h"

#include "data/CData.h"
#include "data/MasterTables.h"
#include "data/Period.h"
#include "state/CSave.h"
#include "toolkit/Clock.h"

#include <algorithm>

void CTShop::afterRead() {
    start_time = dateOrNow(start);
    end_time = dateOrNow(end);
}

int boughtCount(const CTShopItem& goods) {
    const CSave* save = CSave::I();
    if (!save) return 0;
    if (goods.isDaily) {
        const auto today = save->GetDailyShopRecord(goods.id, goods.seq);
        return today ? today->count : 0;
    }
    const auto ever = save->GetShopRecord(goods.id, goods.seq);
    return ever ? ever->num : 0;
}

const Table<std::string, CTShop>* CData::GetShopData() const {
    return tables_->m_shopList.get();
}
const CTShop* CData::GetShopData(std::string_view id) const {
    return tables_->m_shopList.find(id);
}
const Rows<CTShopItem>& CData::getShopItemList(std::string_view shopId) const {
    return tables_->m_shopItemList.find(shopId);
}

bool CData::isSoldOut(const CTShopItem& goods) {
    return goods.maxExchangeNum > 0 && boughtCount(goods) >= goods.maxExchangeNum;
}

std::optional<Vel::DateTime> newcomerEnd(const CTShop& shop) {
    const auto start = CSave::I() ? CSave::I()->GetStartDate() : std::nullopt;
    if (shop.limit == 0 || !start) return {};
    // The start is cut to whole seconds, so a limit of 24 ends one day after that second.
    return std::chrono::floor<std::chrono::seconds>(*start) + std::chrono::hours(shop.limit);
}

Table<std::string, CTShop> CData::GetLimitedShopData() const {
    Table<std::string, CTShop> shops;
    if (!tables_->m_shopList) return shops;
    for (const auto& [id, shop] : *tables_->m_shopList.index) {
        const auto& goods = getShopItemList(id);
        const auto end = newcomerEnd(*shop);
        // The last moment still counts. A shop without goods is left out too, as all_of holds for
        // an empty list.
        if (end && Vel::C::Now() <= *end &&
            !std::ranges::all_of(goods, [](const CTShopItem* each) { return isSoldOut(*each); }))
            shops.add(id, shop);
    }
    return shops;
}
