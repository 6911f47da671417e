// The shops and their goods.
#pragma once

#include "data/Enums.h"
#include "data/Material.h"
#include "toolkit/DateTime.h"

#include <optional>

enum class SHOP_TYPE { PAID = 1, STAMINA, FRAME, MERCHANT };

struct CTShop {
    std::string id;
    SHOP_TYPE type{};
    std::string bannerId, name, description;
    std::string start, end;
    bool displayTime = false;
    int displayOrder = 0;
    bool displayCurrency = false; // the header shows a balance
    int currency = 0;             // of this ITEM_TYPE
    std::string currencyId;
    int limit = 0; // hours from the player's start in which it is offered; 0 for always
    Vel::DateTime start_time, end_time;
    void afterRead();
    REFLECT(CTShop, id, type, bannerId, name, description, start, end, displayTime, displayOrder,
        displayCurrency, currency, currencyId, limit)
};

// When a shop for new players closes for this one. None for other shops.
std::optional<Vel::DateTime> newcomerEnd(const CTShop& shop);

// `material` is the price. For real money num1 is the price in yen.
struct CTShopItem : MaterialColumns {
    std::string id; // the shop's
    int seq = 0;    // names the goods within the shop
    std::string name;
    ITEM_TYPE itemType{};
    std::string itemId;
    int num = 0;
    std::string icon;
    ITEM_TYPE bonusItemType{};
    std::string bonusItemId;
    int bonusNum = 0;
    std::string paymentId;
    bool isDaily = false;   // counted anew each day
    int maxExchangeNum = 0; // how often it can be bought; 0 for no limit
    int displayOrder = 0;
    std::string platformItemId; // of the app store
    std::string adjustId;       // event token of a purchase
    REFLECT(CTShopItem, id, seq, name, itemType, itemId, num, icon, bonusItemType, bonusItemId, bonusNum,
        paymentId, isDaily, maxExchangeNum, displayOrder, platformItemId, adjustId)
};

// How often the player has bought it: today where that is counted by days, or else ever.
int boughtCount(const CTShopItem& goods);
