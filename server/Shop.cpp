/*
 * Sells shop goods for materials, delivers what a store receipt has paid for, and turns gems or
 * items into stamina. Both ways to buy meet in hand, which counts the purchase and delivers goods
 * and bonus; the sale period and the limits are checked in exchange alone. The account keeps
 * "orders", so that a receipt delivers once, and "spent" by month, which checkReceipt adds to and
 * tellSpending reads.
 */
#include "Clock.h"
#include "Operation.h"
#include <utility>

namespace {

void listShops(Call& call) {
    for (auto table : {"shop", "shopItemList"}) call.world.addTable(call.tables, table);
}

// The goods of a shop share its id, so "seq" is needed to tell them apart.
const Json& goodsOf(Call& call, int code) {
    for (const Json& goods : call.world.rows("shopItemList", "id", call.text("id")))
        if (goods["seq"] == call.asked["seq"]) return goods;
    throw Refusal{code};
}

// How often the player has bought it: today, or ever.
Json& boughtCount(Call& call, const Json& goods) {
    // The two tables name their counter differently, so one flag has to choose both table and
    // field. The caller gets a reference into the record, and hand writes the new total through
    // it.
    const bool daily = goods["isDaily"].flag();
    Json& record = call.player.record(
        daily ? "dailyShopCount" : "PlayerShopRecords", {{"shopId", goods["id"]}, {"seq", goods["seq"]}});
    return record[daily ? "count" : "num"];
}

// Packs are opened from the presents.
void deliver(Call& call, const Json& goods, Kind kind, const std::string& id, int64_t count) {
    // Goods without a bonus have a bonus count of 0 and end here, so hand can call this for both
    // parts without asking.
    if (count < 1) return;
    if (kind == Kind::item && call.world.row("item", id)["type"].number() == packItem)
        call.player.addPresent(call.world, kind, id, count, "「" + goods["name"].text() + "」のお届けです");
    else
        call.player.give(call.world, kind, id, count);
}

// Counts the purchase and hands the goods over with their bonus.
void hand(Call& call, const Json& goods, int64_t times) {
    Json& bought = boughtCount(call, goods);
    bought = bought.number() + times;
    deliver(
        call, goods, Kind(goods["itemType"].number()), goods["itemId"].text(), goods["num"].number() * times);
    deliver(call, goods, Kind(goods["bonusItemType"].number()), goods["bonusItemId"].text(),
        goods["bonusNum"].number() * times);
}

// Some shops are there for a player's first hours only.
bool isOnSale(Call& call, const Json& shop) {
    const int64_t hours = shop["limit"].number(), begin = readDate(call.player.profile["startDate"].text());
    // A limit of 0 hours means none. With 24, the shop stays until 86400 seconds after the
    // player's start, that second included.
    return isOpen(shop["start"], shop["end"]) && (!hours || now() <= begin + hours * 3600);
}

void exchange(Call& call) {
    constexpr int closed = -2, noGoods = -3, soldOut = -4, tooLittle = -5;
    auto& goods = goodsOf(call, noGoods);
    auto& shop = call.world.row("shop", goods["id"].text());
    if (!isOnSale(call, shop)) throw Refusal{closed};
    // A request without "num" buys one.
    int64_t times = call.asked.has("num") ? call.number("num") : 1;
    constexpr int64_t mostAtOnce = 10'000; // with any price, the sum is still a number
    // Goods with a platformItemId are sold through a receipt, so they cannot be had for materials
    // here.
    if (times < 1 || times > mostAtOnce || !goods["platformItemId"].text().empty()) throw Refusal{noGoods};
    const int64_t most = goods["maxExchangeNum"].number();
    // A maximum of 0 means no limit. With a maximum of 5 and 3 bought, 2 more pass and 3 more are
    // refused.
    if (most && boughtCount(call, goods).number() + times > most) throw Refusal{soldOut};
    // Payment stands before hand, so a refusal thrown here leaves nothing counted or delivered.
    call.player.payMaterials(goods, times, tooLittle);
    hand(call, goods, times);
    call.player.progress(call.world, "exchange");
}

// The first seven characters of the date text are year, slash and month. Writer and reader of
// "spent" both use this key, so each month has its own sum.
std::string month() {
    return dateText(now()).substr(0, 7);
}

void tellSpending(Call& call) {
    call.reply["amount"] = call.player.account["spent"][month()].number();
}

void registerBirthday(Call& call) {
    constexpr int invalid = -3;
    char text[32];
    std::snprintf(text, sizeof text, "%04d/%02d/%02d 00:00:00", int(call.number("year")),
        int(call.number("month")), int(call.number("day")));
    // Read through a const view, so that looking cannot change the profile.
    const std::string known = std::as_const(call.player.profile)["birthDay"].text();
    if (known == text) return; // the client has not heard of it
    // A birthday can be set once. The date has to come back unchanged after being read and
    // written, which tests for days that do not exist, such as 30 February. A date still to come
    // is refused as well.
    if (!known.empty() || dateText(readDate(text)) != text || readDate(text) > now()) throw Refusal{invalid};
    call.player.profile["birthDay"] = text;
}

// The local store's receipt: {"productId": what was bought, "orderId": once for each purchase}. It has been
// paid already, so it is delivered whatever the limits of the shop say.
void checkReceipt(Call& call) {
    constexpr int invalid = 2;
    Json receipt;
    try {
        receipt = Json::parse(call.text("receipt"));
    } catch (const std::exception&) {
        throw Refusal{invalid};
    }
    const auto found = call.world.rows("shopItemList", "platformItemId", receipt["productId"].text());
    const std::string order = receipt["orderId"].text();
    // An empty product id has to be refused before the search result is used: goods that are not
    // sold through the store have an empty platformItemId and would match it.
    if (receipt["productId"].text().empty() || order.empty() || found.empty()) throw Refusal{invalid};
    const Json& goods = found.front();
    Json& orders = call.player.account["orders"];
    // Returns before the sum and the goods are touched, so a repeated receipt neither counts nor
    // delivers again.
    if (orders.has(order)) { // it was delivered, but the reply was lost
        call.all = true;
        return;
    }
    if (call.isDelivered(order)) throw Refusal{invalid}; // to an earlier account of the device
    orders[order] = true;
    Json& spent = call.player.account["spent"][month()];
    spent = spent.number() + goods["num1"].number();
    hand(call, goods, 1);
}

void recoverStamina(Call& call) {
    std::string item = call.text("itemId");
    int64_t used = call.number("useNum"), most = call.player.profile["maxStamina"].number(), points = 0;
    if (used < 1) throw Refusal{failed};
    // The id "0" stands for paying with gems instead of an item.
    if (item == "0") {
        int64_t price = call.world.parameter("STAMINA_RECOVER_GEM_NUM");
        call.player.pay(Kind::gem, "", used, failed);
        // The division comes first, so only whole portions count: at a price of 10 for 50 points,
        // 25 gems make 2 portions and 100 points.
        points = used / price * call.world.parameter("STAMINA_RECOVER_GEM");
    } else {
        auto& master = call.world.row("item", item);
        if (master["type"].number() != recoveryItem) throw Refusal{failed};
        call.player.pay(Kind::item, item, used, failed);
        // A fixed value1 goes before the percentage in value2. The percentage is rounded down for
        // each item before it is multiplied: with a maximum of 125 and 50 percent, one item gives
        // 62 and two give 124.
        points = used * (master["value1"].number() ? master["value1"].number()
                                                   : most * master["value2"].number() / 100);
    }
    if (points < 1) throw Refusal{failed};
    call.player.addStamina(call.world, points);
}

void recoverArenaStamina(Call& call) {
    std::string item = call.text("itemId");
    int64_t used = call.number("useNum"), points = 0;
    if (used < 1) throw Refusal{failed};
    if (item == "0") {
        call.player.pay(Kind::gem, "", used, failed);
        points = used / call.world.parameter("ARENA_STAMINA_GEM") *
                 call.world.parameter("ARENA_STAMINA_GEM_RECOVER_NUM");
    } else {
        auto& master = call.world.row("item", item);
        if (master["type"].number() != arenaRecoveryItem) throw Refusal{failed};
        call.player.pay(Kind::item, item, used, failed);
        // There is no percentage here as there is for ordinary stamina: an item whose value1 is 0
        // gives no points and is refused below.
        points = used * master["value1"].number();
    }
    if (points < 1) throw Refusal{failed};
    call.player.addArenaStamina(points);
}

} // namespace

const std::vector<Operation> shopOperations = {
    {"Shop/GetShopList", {}, {}, listShops},
    {"Shop/BuyStone", {"id", "seq#"}, {}, exchange, paid},
    {"Shop/ExchangeShopItem", {"id", "seq#", "num+"}, {}, exchange, paid},
    {"Shop/CheckPurchaseLimit", {}, {}, tellSpending},
    {"Player/SetBirthDay", {"year#", "month#", "day#"}, {}, registerBirthday},
    {"Payment/checkReceiptAndroid", {"receipt"}, {}, checkReceipt},
    {"Player/RecoverStamina", {"itemId", "useNum+"}, {}, recoverStamina, paid},
    {"Player/RecoverArenaStamina", {"itemId", "useNum+"}, {}, recoverArenaStamina, paid},
};
