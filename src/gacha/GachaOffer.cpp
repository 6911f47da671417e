/*
 * Works out what a draw costs now from the tables and the player's record. offerOf picks the row
 * and the price, and the methods of GachaOffer then choose name, icon and balance by the currency
 * of that row. They read draw without a check, so they need an offer that offerOf has made.
 */
#include "gacha/GachaOffer.h"

#include "data/CData.h"
#include "data/Item.h"
#include "net/CResource.h"
#include "state/CSave.h"

namespace {

// Counted for each kind of draw separately; 0 without a record.
int timesDrawn(const std::string& gachaId, GACHA_TYPE type) {
    const auto records = CSave::I()->getPlayerGacha(gachaId);
    const auto* record = records.find(int(type));
    return record ? (*record)->numberOfPurchases : 0;
}

} // namespace

std::optional<GachaOffer> offerOf(const std::string& gachaId, GACHA_TYPE type) {
    const CTGachaInfo* const gacha = CData::I()->getGachaInfo(gachaId);
    if (!gacha) return {};
    const int drawn = timesDrawn(gachaId, type);
    // In a gacha with steps, the number of draws made so far picks the row; otherwise it is always
    // 0. The label counts from 1, so a row with sub 2 reads "ステップ3".
    const CTGachaData* const draw = CData::I()->getGachaData(gachaId, type, gacha->stepup ? drawn : 0);
    if (!draw) return {};
    // Only the first draw of this kind is free: a price of 300 is 0 with no draw made and 300
    // after one.
    const bool isFree = draw->discount && drawn == 0;
    return GachaOffer{draw, isFree ? 0 : draw->price,
        gacha->stepup ? " ステップ" + std::to_string(draw->sub + 1) : std::string()};
}

std::string GachaOffer::currency() const {
    switch (draw->currencyType) {
    case GACHA_CURRENCY_TYPE::STONE: return nameOf(ITEM_TYPE::STONE, "");
    case GACHA_CURRENCY_TYPE::PAID_STONE: return nameOf(ITEM_TYPE::STONE, "") + "(有償)";
    case GACHA_CURRENCY_TYPE::FREE_STONE: return nameOf(ITEM_TYPE::STONE, "") + "(無償)";
    case GACHA_CURRENCY_TYPE::FRIEND_POINT: return "フレンドポイント";
    case GACHA_CURRENCY_TYPE::MONEY: return nameOf(ITEM_TYPE::MONEY, "");
    case GACHA_CURRENCY_TYPE::ITEM: return nameOf(ITEM_TYPE::ITEM, draw->itemId);
    }
    // Reached by a number from the tables that matches no currency.
    return {};
}

engine::SpritePtr GachaOffer::currencyIcon() const {
    CResource& pictures = *CResource::I();
    switch (draw->currencyType) {
    // All three kinds of gems share one icon, which is why currency() adds the kind to the name.
    case GACHA_CURRENCY_TYPE::STONE:
    case GACHA_CURRENCY_TYPE::PAID_STONE:
    case GACHA_CURRENCY_TYPE::FREE_STONE: return pictures.getGemMiniIcon();
    case GACHA_CURRENCY_TYPE::MONEY: return pictures.getManaMiniIcon();
    case GACHA_CURRENCY_TYPE::ITEM: return pictures.getItemIcon(draw->itemId, CResource::min);
    case GACHA_CURRENCY_TYPE::FRIEND_POINT: break;
    }
    return nullptr;
}

int GachaOffer::balance() const {
    const CSave& player = *CSave::I();
    switch (draw->currencyType) {
    case GACHA_CURRENCY_TYPE::STONE: return player.getRuby();
    // Paid gems alone count here, and free ones alone below, so a player with many gems can still
    // be short.
    case GACHA_CURRENCY_TYPE::PAID_STONE: return player.getPruby();
    case GACHA_CURRENCY_TYPE::FREE_STONE: return player.getFruby();
    case GACHA_CURRENCY_TYPE::FRIEND_POINT: return player.getFriendPoint();
    case GACHA_CURRENCY_TYPE::MONEY: return player.getMoney();
    case GACHA_CURRENCY_TYPE::ITEM: return player.GetHasItemNum(draw->itemId);
    }
    return 0;
}

// Must stay in step with LogGacha, which splits the key again: id "12" and kind 3 give "12_3".
std::string redrawKey(const std::string& gachaId, GACHA_TYPE type) {
    return gachaId + "_" + std::to_string(int(type));
}
