/*
 * Turns table rows and the player's save into the texts, pictures and counts that a shop shows.
 * Nothing is kept between calls, so a result holds for the moment of the call. Where there is no
 * answer, the result is an empty value rather than an error: showCurrency empties its plate when
 * heldCount gives none.
 */
#include "shop/Goods.h"

#include "data/CData.h"
#include "data/Equip.h"
#include "data/Item.h"
#include "data/Unit.h"
#include "net/CResource.h"
#include "state/CSave.h"
#include "toolkit/Clock.h"
#include "toolkit/Format.h"
#include "toolkit/Parts.h"

#include <algorithm>

std::string goodsName(ITEM_TYPE type, const std::string& id) {
    return (type == ITEM_TYPE::PAID_STONE ? "有償" : "") + nameOf(type, id);
}

std::string countedName(const CTShopItem& goods) {
    const std::string name = goodsName(goods);
    return name.empty() ? name : name + std::to_string(goods.num) + "個";
}

std::string goodsDescription(const CTShopItem& goods) {
    if (goods.itemType == ITEM_TYPE::EQUIPMENT) {
        const CTEquip* const equip = CData::I()->getEquipData(goods.itemId);
        return equip ? equip->desc : "";
    }
    // Units are described in the item table under their own id, so they share the lookup with
    // items; gems, coins and the rest have only their counted name.
    if (goods.itemType != ITEM_TYPE::ITEM && goods.itemType != ITEM_TYPE::UNIT) return countedName(goods);
    const CTItem* const item = CData::I()->GetItemData(goods.itemId);
    return item ? item->description : "";
}

engine::SpritePtr goodsIcon(const CTShopItem& goods) {
    if (!goods.icon.empty()) return CResource::I()->getShopItemIcon(goods.icon);
    return CResource::I()->getReceivedIcon(goods.itemId, goods.itemType);
}

int surplusUnits(const CTShopItem& goods, int times) {
    const CData& data = *CData::I();
    const CTCharacter* const unit =
        goods.itemType == ITEM_TYPE::UNIT ? data.getCharacterData(goods.itemId) : nullptr;
    if (!unit) return 0;
    // Goes by cId2 and not by the card's tid, so another card with the same cId2 counts as owned.
    // Three times one unit leave a surplus of 2 without it and 3 with it.
    const bool isOwned = std::ranges::any_of(CSave::I()->getCardList().list,
        [&](const auto& card) { return data.GetCid2ByCharacterTid(card->tid) == unit->cId2; });
    return goods.num * times - (isOwned ? 0 : 1);
}

bool isPack(const CTShopItem& goods) {
    const CTItem* const item =
        goods.itemType == ITEM_TYPE::ITEM ? CData::I()->GetItemData(goods.itemId) : nullptr;
    return item && item->type == ITEM_EFFECT_TYPE::ITEM_PACK;
}

// What was paid for comes also beyond the limit.
std::string timesLeft(const CTShopItem& goods) {
    // A limit of 0 means none. With a limit of 5, three bought leave "2" and six leave "0".
    if (goods.maxExchangeNum == 0) return "無制限";
    return std::to_string(std::max(0, goods.maxExchangeNum - boughtCount(goods)));
}

const CTMaterial* yenPrice(const CTShopItem& goods) {
    // The result points into the goods' own list and is valid only as long as that is.
    const auto price = std::ranges::find(goods.material, int(ITEM_TYPE::REAL_MONEY), &CTMaterial::type);
    return price == goods.material.end() ? nullptr : &*price;
}

std::optional<int> heldCount(ITEM_TYPE type, const std::string& itemId) {
    const CSave& save = *CSave::I();
    switch (type) {
    case ITEM_TYPE::STONE: return save.getRuby();
    case ITEM_TYPE::PAID_STONE: return save.getPruby();
    case ITEM_TYPE::MONEY: return save.getMoney();
    case ITEM_TYPE::ITEM: return save.GetHasItemNum(itemId);
    default: return {};
    }
}

std::optional<std::string> timeLeft(const std::string& shopId, std::string_view hours) {
    using namespace std::chrono;
    constexpr int MOST_DAYS = 1000;
    const CTShop* const shop = CData::I()->GetShopData(shopId);
    if (!shop) return {};
    const auto left = std::min(shop->end_time, newcomerEnd(*shop).value_or(shop->end_time)) - Vel::C::Now();
    if (left < milliseconds(0)) return {};
    // Rounded down: 2 days and 5 hours give 2 days, 5 hours and 40 minutes give 5 hours, and the
    // last hour gives 0. Exactly 1000 days still read as a number.
    const auto wholeDays = floor<days>(left).count();
    if (wholeDays > MOST_DAYS) return "無制限";
    if (wholeDays > 0) return std::to_string(wholeDays) + "日";
    return Vel::formatNumber(int(floor<std::chrono::hours>(left).count()), hours) + "時間";
}

void showCurrency(engine::Object& plate, const CTShop& shop) {
    plate.setActive(shop.displayCurrency);
    const auto type = ITEM_TYPE(shop.currency);
    const auto held = heldCount(type, shop.currencyId);
    std::string name = held ? goodsName(type, shop.currencyId) : "";
    // heldCount always answers for items, so an item without a name in the tables keeps its count
    // and gets a general name.
    if (name.empty() && type == ITEM_TYPE::ITEM) name = "イベントメダル";
    parts::setPicture(plate, "icon", held ? CResource::I()->getReceivedIcon(shop.currencyId, type) : nullptr);
    parts::write(plate, "num", held ? Vel::grouped(*held) : "");
    parts::write(plate, "Text", name);
}
