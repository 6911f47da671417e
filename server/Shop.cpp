#include "Clock.h"
#include "Rewards.h"

namespace {

void listShops(Call& call) {
    for (auto table : {"shop", "shopItemList"}) call.world.addTable(call.tables, table);
}

const Json& goodsOf(Call& call, int code) {
    for (auto goods : call.world.rows("shopItemList", "id", call.text("id")))
        if ((*goods)["seq"] == call.asked["seq"]) return *goods;
    throw Refusal{code};
}

// Counts the purchase and hands the goods over with their bonus.
void hand(Call& call, const Json& goods, int64_t times, int code) {
    bool daily = goods["isDaily"].flag();
    Json& record = call.player.record(
        daily ? "dailyShopCount" : "PlayerShopRecords", {{"shopId", goods["id"]}, {"seq", goods["seq"]}});
    auto counter = daily ? "count" : "num";
    int64_t bought = record[counter].number() + times, most = goods["maxExchangeNum"].number();
    if (most && bought > most) throw Refusal{code};
    record[counter] = bought;
    call.player.give(
        call.world, Kind(goods["itemType"].number()), goods["itemId"].text(), goods["num"].number() * times);
    if (goods["bonusNum"].number())
        call.player.give(call.world, Kind(goods["bonusItemType"].number()), goods["bonusItemId"].text(),
            goods["bonusNum"].number() * times);
}

// Some shops are there for a player's first hours only.
bool isOnSale(Call& call, const Json& shop) {
    const int64_t hours = shop["limit"].number(), begin = readDate(call.player.profile["startDate"].text());
    return isOpen(shop["start"], shop["end"]) && (!hours || now() <= begin + hours * 3600);
}

void exchange(Call& call) {
    constexpr int closed = -2, noGoods = -3, soldOut = -4, tooLittle = -5;
    auto& goods = goodsOf(call, noGoods);
    auto& shop = call.world.row("shop", goods["id"].text());
    if (!isOnSale(call, shop)) throw Refusal{closed};
    int64_t times = call.asked.has("num") ? call.number("num") : 1;
    if (times < 1 || !goods["platformItemId"].text().empty()) throw Refusal{noGoods};
    call.player.payMaterials(goods, times, tooLittle);
    hand(call, goods, times, soldOut);
    call.player.progress(call.world, "exchange");
}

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
    if (call.player.profile.has("birthDay") || dateText(readDate(text)) != text || readDate(text) > now())
        throw Refusal{invalid};
    call.player.profile["birthDay"] = text;
}

// The local store's receipt: {"productId": what was bought, "orderId": once for each purchase}.
void checkReceipt(Call& call) {
    constexpr int invalid = 2;
    Json receipt;
    try {
        receipt = Json::parse(call.text("receipt"));
    } catch (const std::exception&) {
        throw Refusal{invalid};
    }
    auto goods = call.world.rows("shopItemList", "platformItemId", receipt["productId"].text());
    Json& known = call.player.account["orders"][receipt["orderId"].text()];
    if (receipt["productId"].text().empty() || receipt["orderId"].text().empty() || goods.empty())
        throw Refusal{invalid};
    call.all = known.flag(); // it was delivered, but the reply was lost
    if (call.all) return;
    known = true;
    Json& spent = call.player.account["spent"][month()];
    spent = spent.number() + (*goods[0])["num1"].number();
    hand(call, *goods[0], 1, invalid);
}

void recoverStamina(Call& call) {
    std::string item = call.text("itemId");
    int64_t used = call.number("useNum"), most = call.player.profile["maxStamina"].number(), points = 0;
    if (used < 1) throw Refusal{failed};
    if (item == "0") {
        int64_t price = call.world.parameter("STAMINA_RECOVER_GEM_NUM");
        call.player.pay(Kind::gem, "", used, failed);
        points = used / price * call.world.parameter("STAMINA_RECOVER_GEM");
    } else {
        auto& master = call.world.row("item", item);
        if (master["type"].number() != 2) throw Refusal{failed};
        call.player.pay(Kind::item, item, used, failed);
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
        if (master["type"].number() != 5) throw Refusal{failed};
        call.player.pay(Kind::item, item, used, failed);
        points = used * master["value1"].number();
    }
    if (points < 1) throw Refusal{failed};
    call.player.addArenaStamina(points);
}

} // namespace

const std::vector<Operation> shopOperations = {
    {"Shop/GetShopList", {}, {}, listShops},
    {"Shop/BuyStone", {"id", "seq#"}, {}, exchange, paid},
    {"Shop/ExchangeShopItem", {"id", "seq#", "num#"}, {}, exchange, paid},
    {"Shop/CheckPurchaseLimit", {}, {}, tellSpending},
    {"Player/SetBirthDay", {"year#", "month#", "day#"}, {}, registerBirthday},
    {"Payment/checkReceiptAndroid", {"receipt"}, {}, checkReceipt},
    {"Player/RecoverStamina", {"itemId", "useNum#"}, {}, recoverStamina, paid},
    {"Player/RecoverArenaStamina", {"itemId", "useNum#"}, {}, recoverArenaStamina, paid},
};
