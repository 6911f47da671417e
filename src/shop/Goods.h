// How the shops tell of what they sell, of what it costs, and of when they close.
#pragma once

#include "data/Shop.h"
#include "engine/draw/Sprite.h"

#include <optional>

namespace engine {
class Object;
}

// Empty for what the tables lack. Paid gems are told from free ones.
std::string goodsName(ITEM_TYPE type, const std::string& id);
inline std::string goodsName(const CTShopItem& goods) {
    return goodsName(goods.itemType, goods.itemId);
}
// The name with the count, or a sentence about the thing.
std::string goodsDescription(const CTShopItem& goods);
std::string countedName(const CTShopItem& goods); // "灯石60個"
engine::SpritePtr goodsIcon(const CTShopItem& goods);

// How many of the units would arrive as fragments, since the player has one already or gets one along with
// them. 0 for other goods.
int surplusUnits(const CTShopItem& goods, int times);

// Packs go to the presents, where they are opened.
bool isPack(const CTShopItem& goods);

// How often the player can still get it: "3", or "無制限".
std::string timesLeft(const CTShopItem& goods);

// The price in yen; none for what is exchanged.
const CTMaterial* yenPrice(const CTShopItem& goods);

// How many gems, coins or items of that kind the player has; none for what is no currency.
std::optional<int> heldCount(ITEM_TYPE type, const std::string& itemId);
inline bool isGem(ITEM_TYPE type) {
    return type == ITEM_TYPE::STONE || type == ITEM_TYPE::PAID_STONE;
}

// "3日", or below a day the hours by a pattern and "時間"; none once the shop has closed.
std::optional<std::string> timeLeft(const std::string& shopId, std::string_view hours);

// A plate with the parts "icon", "num" and "Text": what the player has of the shop's currency. It is hidden
// for a shop that shows none, and empty for what is no currency.
void showCurrency(engine::Object& plate, const CTShop& shop);
