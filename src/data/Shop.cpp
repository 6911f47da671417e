#include "data/Shop.h"

#include "data/CData.h"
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

bool CData::isSoldOut(const CTShopItem& goods) {
    return goods.maxExchangeNum > 0 && boughtCount(goods) >= goods.maxExchangeNum;
}

Table<std::string, CTShop> CData::GetLimitedShopData() const {
    Table<std::string, CTShop> shops;
    const auto start = CSave::I() ? CSave::I()->GetStartDate() : std::nullopt;
    if (!start || !m_shopList) return shops;
    const auto played = Vel::C::Now() - std::chrono::floor<std::chrono::seconds>(*start);
    for (const auto& [id, shop] : *m_shopList.index) {
        const auto& goods = getShopItemList(id);
        if (shop->limit != 0 && played <= std::chrono::hours(shop->limit) &&
            !std::ranges::all_of(goods, [](const CTShopItem* each) { return isSoldOut(*each); }))
            shops.add(id, shop);
    }
    return shops;
}
