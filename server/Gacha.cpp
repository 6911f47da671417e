/*
 * Draws from gachas and runs the scratch sheets that some draws bring. A draw picks its row by the
 * number of earlier draws, takes the price, then draws contents by weight and gives them to the
 * player one by one. Rows with a scratchId also add scratches to a sheet; scratch spends them cell
 * by cell, and renewSheet turns the page once isOver says so. The counts of draws live in
 * PlayerGachaList, the sheets in PlayerScratchList.
 */
#include "Clock.h"
#include "Operation.h"
#include "Tutorial.h"
#include <algorithm>

namespace {

// Only those that one can draw from now.
void listGachas(Call& call) {
    Json open;
    open["gachaInfo"] = Json::array();
    for (auto& gacha : call.world.table("gachaInfo"))
        if (isOpen(gacha["start"], gacha["end"])) open["gachaInfo"].add(gacha);
    call.tables["gachaInfo"] = open.write();
    // These go whole, rows of closed gachas included.
    for (auto table : {"gachaData", "scratchInfo"}) call.world.addTable(call.tables, table);
}

// The draw's row: a step-up gacha moves on with every draw, up to its last step.
const Json& drawRow(Call& call, const Json& info, int64_t type, int64_t drawn) {
    const Json* chosen = nullptr;
    // The first row of the type is taken whatever its sub; in a step-up gacha later rows replace
    // it while their sub is not above drawn. With subs 0, 1 and 2, the first draw gets 0, the
    // second 1, and the sixth still 2. This needs the rows in ascending order of sub.
    for (const Json& row : call.world.rows("gachaData", "id", info["id"].text()))
        if (row["type"].number() == type &&
            (!chosen || (info["stepup"].flag() && row["sub"].number() <= drawn)))
            chosen = &row;
    return chosen ? *chosen : throw Refusal{failed};
}

void payDraw(Call& call, const Json& row) {
    enum { stone = 1, paidStone, freeStone, friendPoint, money, item };
    int64_t price = row["price"].number();
    switch (row["currencyType"].number()) {
    case stone: return call.player.pay(Kind::gem, "", price, failed);
    case paidStone: return call.player.pay(Kind::paidGem, "", price, failed);
    case money: return call.player.pay(Kind::money, "", price, failed);
    case item: return call.player.pay(Kind::item, row["itemId"].text(), price, failed);
    default: {
        // Whatever has no case above, freeStone included, is paid from fruby.
        auto purse = row["currencyType"].number() == friendPoint ? "friendPoint" : "fruby";
        int64_t left = call.player.profile[purse].number() - price;
        if (left < 0) throw Refusal{failed};
        call.player.profile[purse] = left;
    }
    }
}

// Draws one content of a box by weight.
std::string drawFrom(Call& call, const std::string& box) {
    auto contents = call.world.rows("gachaContents", "id", box);
    int64_t sum = 0;
    for (const Json& content : contents) sum += content["probability"].number();
    // A box that is unknown, empty or without weights is refused before a lot is drawn.
    if (!sum) throw Refusal{failed};
    // With the weights 70, 25 and 5 a lot of 80 falls to 10, then to -15, and so gets the second
    // content.
    int64_t lot = call.world.chance(sum);
    for (const Json& content : contents)
        if ((lot -= content["probability"].number()) < 0) return content["contentId"].text();
    return "";
}

// Gives what was drawn. A unit that the player has already comes as fragments of its family.
Json receive(Call& call, const std::string& id) {
    enum { unit = 1, equipment, item };
    Json got;
    got["contentId"] = id;
    auto& drawn = call.world.row("character", id);
    std::string family = drawn["cId2"].text();
    if (drawn.isObject()) {
        // Must be asked before give, after which the family would be the player's in any case.
        const bool owned = call.player.hasFamily(call.world, family);
        got["type"] = owned ? item : unit;
        got["isNew"] = !owned;
        // The reply names the family, while give still gets the unit's own id.
        if (owned) got["contentId"] = family;
        call.player.give(call.world, Kind::unit, id, 1);
    } else if (call.world.row("equip", id).isObject()) {
        got["type"] = equipment;
        got["isNew"] = !call.player.find("EquipList", {{"tid", id}});
        call.player.give(call.world, Kind::equipment, id, 1);
    } else {
        got["type"] = item;
        got["isNew"] = false;
        call.player.give(call.world, Kind::item, id, 1);
    }
    return got;
}

constexpr const char* COMPANIONS = "1002"; // the box of units that no newcomer has

void draw(Call& call) {
    auto& info = call.world.row("gachaInfo", call.text("gachaId"));
    if (!isOpen(info["start"], info["end"])) throw Refusal{failed};
    Json& record =
        call.player.record("PlayerGachaList", {{"gachaId", info["id"]}, {"type", call.number("type")}});
    // A lesson's draw costs nothing, isn't counted and takes all its contents from COMPANIONS.
    const bool isLesson = isDrawLesson(call);
    int64_t drawn = record["numberOfPurchases"].number();
    auto& row = drawRow(call, info, call.number("type"), drawn);
    if (!isLesson) {
        // A discount row is free as long as this gacha and type have no counted draw.
        if (!row["discount"].flag() || drawn) payDraw(call, row);
        record["numberOfPurchases"] = drawn + 1;
    }
    Json got, next;
    for (int64_t i = 0; i < row["count"].number(); i++) {
        // In a draw of ten with a fixedBoxId, nine come from boxId and the tenth from the fixed
        // box.
        bool last = i + 1 == row["count"].number() && !row["fixedBoxId"].text().empty();
        const std::string box = isLesson ? COMPANIONS : row[last ? "fixedBoxId" : "boxId"].text();
        // As each content is given before the next is drawn, a unit that comes twice in one draw
        // is new only the first time.
        Json result = receive(call, drawFrom(call, box));
        result["id"] = info["id"];
        got["gachaResult"].add(result);
    }
    // Reads the count after this draw, so the client learns the price and box of the next step.
    auto& after = drawRow(call, info, call.number("type"), record["numberOfPurchases"].number());
    Json step;
    step["gachaId"] = info["id"];
    for (auto field : {"merit", "price", "boxId"}) step[field] = after[field].text();
    next["nextGachaData"].add(step);
    call.reply["gotList"] = got.write();
    call.reply["nextGachaData"] = next.write();
    if (row["scratchId"].text() != "0" && !row["scratchId"].text().empty()) {
        Json& sheet = call.player.record("PlayerScratchList", {{"scratchId", row["scratchId"]}});
        if (!sheet.has("id")) sheet["id"] = call.player.newId();
        sheet["page"] = std::max<int64_t>(1, sheet["page"].number());
        // The limit is set before it is checked, so the draw that opens the chance time already
        // earns two scratches. chanceTime is in minutes.
        if (row["isChance"].flag())
            sheet["chanceTimeLimit"] = dateText(now() + row["chanceTime"].number() * 60);
        const bool isChanceTime = now() < readDate(sheet["chanceTimeLimit"].text());
        sheet["scratchCount"] = sheet["scratchCount"].number() + (isChanceTime ? 2 : 1);
    }
    // Progress counts contents, not draws: a draw of ten adds ten.
    call.player.progress(call.world, "gacha", row["count"].number());
    finishDrawLesson(call);
}

Json& sheetOf(Call& call) {
    Json* sheet = call.player.find("PlayerScratchList", {{"scratchId", call.asked["scratchId"]}});
    return sheet ? *sheet : throw Refusal{failed};
}

// A sheet is over with its jackpot, or when every cell is open.
bool isOver(Call& call, const Json& sheet) {
    int open = 0;
    // Cells are numbered from 1. The field id plus the number holds the seq of the prize shown
    // there, opened plus the number whether it was scratched.
    for (int i = 1; i <= 10; i++) {
        if (!sheet["opened" + std::to_string(i)].flag()) continue;
        open++;
        for (const Json& prize : call.world.rows("scratchInfo", "id", sheet["scratchId"].text()))
            if (prize["seq"] == sheet["id" + std::to_string(i)] && prize["jackpot"].flag()) return true;
    }
    return open == 10;
}

// The sheets go on without end; the prizes of the last page are there for all later ones too.
int64_t pageOfPrizes(Call& call, const Json& sheet) {
    int64_t last = 1;
    for (const Json& prize : call.world.rows("scratchInfo", "id", sheet["scratchId"].text()))
        last = std::max(last, prize["page"].number());
    // With prizes on pages 1 to 3, a sheet on page 5 uses those of page 3.
    return std::min(sheet["page"].number(), last);
}

// A scratched cell shows one of the sheet's prizes that are not open yet.
void scratch(Call& call) {
    Json& sheet = sheetOf(call);
    int64_t place = call.number("place");
    std::string cell = std::to_string(place);
    // All refusals come before anything is spent or given.
    if (place < 1 || place > 10 || sheet["opened" + cell].flag() || sheet["scratchCount"].number() < 1 ||
        isOver(call, sheet))
        throw Refusal{failed};
    const int64_t page = pageOfPrizes(call, sheet);
    std::vector<const Json*> left;
    for (const Json& prize : call.world.rows("scratchInfo", "id", call.text("scratchId"))) {
        bool open = false;
        // A prize whose seq is in some cell has been won on this page and can't come again before
        // renewSheet.
        for (int i = 1; i <= 10; i++) open |= sheet["id" + std::to_string(i)] == prize["seq"];
        if (!open && prize["page"].number() == page) left.push_back(&prize);
    }
    if (left.empty()) throw Refusal{failed};
    // The prize is decided only at this moment, and those left all have the same chance.
    auto& prize = *left[call.world.chance(int64_t(left.size()))];
    sheet["id" + cell] = prize["seq"];
    sheet["opened" + cell] = true;
    sheet["scratchCount"] = sheet["scratchCount"].number() - 1;
    // The table's type is used as a Kind directly, so its numbers must match that enum.
    call.player.give(call.world, Kind(prize["type"].number()), prize["itemId"].text(), prize["num"].number());
}

void renewSheet(Call& call) {
    Json& sheet = sheetOf(call);
    if (!isOver(call, sheet)) throw Refusal{failed};
    for (int i = 1; i <= 10; i++) {
        // 0 stands for no prize. As scratch compares these ids with each seq, a prize with the seq
        // 0 could not be won on a renewed sheet.
        sheet["id" + std::to_string(i)] = 0;
        sheet["opened" + std::to_string(i)] = false;
    }
    // scratchCount is left alone, so unused scratches carry over to the next page.
    sheet["page"] = sheet["page"].number() + 1;
}

} // namespace

// A repeated request with the same requestId gets the kept reply of the paid operations, so a lost
// reply neither costs twice nor changes what was drawn.
const std::vector<Operation> gachaOperations = {
    {"Shop/GetGachaData", {}, {"PlayerGachaList", "PlayerScratchList"}, listGachas},
    {"Shop/Lot", {"gachaId", "type#"}, {}, draw, paid},
    {"Shop/PlayScratch", {"scratchId", "place#"}, {}, scratch, paid},
    {"Shop/RenewScratch", {"scratchId"}, {}, renewSheet, paid},
};
