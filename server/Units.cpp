/*
 * Lets players improve their units: more experience, a higher rarity, luck or mystery, a new unit,
 * and the choice of a favorite. Each paid operation finds the card and its table row, refuses what
 * can't be done, pays, and only then changes the card or gives the unit. Limits come from the
 * unit's row, and levels are never stored, but worked out from the card's experience.
 */
#include "Progress.h"
#include <algorithm>

namespace {

void reinforce(Call& call) {
    constexpr int tooLittleOd = -3;
    Json& card = call.player.card(call.text("cardId"));
    auto& unit = call.unitOf(card);
    const int64_t before = call.world.unitLevel(unit, card["exp"].number());
    // Beyond the highest level nothing is added, nor paid.
    const int64_t added =
        std::min(call.number("addExp"), call.world.mostExperience(unit) - card["exp"].number());
    // At the highest level the room left is 0, so this refuses. With 900 of 1000 experience and
    // 250 asked for, 100 are added and 100 od paid.
    if (added < 1) throw Refusal{failed};
    call.player.pay(Kind::od, "", added, tooLittleOd);
    card["exp"] = card["exp"].number() + added;
    call.player.progress(call.world, "reinforce");
    // The reply tells the levels gained, not the experience, so `before` must be taken before the
    // card changes.
    call.reply["addNum"] = call.world.unitLevel(unit, card["exp"].number()) - before;
}

void evolve(Call& call) {
    Json& card = call.player.card(call.text("cardId"));
    auto& unit = call.unitOf(card);
    if (call.world.unitLevel(unit, card["exp"].number()) < unit["__max_level"].number())
        throw Refusal{failed};
    // The family's rows hold a step for each rarity. The one that starts at the unit's present
    // rarity and leads somewhere is taken, and the return keeps a second from being paid.
    for (const Json& step : call.world.rows("characterEvolution", "id", unit["cId2"].text())) {
        if (step["rarity"] != unit["rarity"] || step["afterEvoId"].text().empty()) continue;
        call.player.pay(Kind::item, unit["fragmentId"].text(), step["num"].number(), failed);
        call.player.payMaterials(step, 1, failed, Kind::item);
        call.player.pay(Kind::money, "", step["money"].number(), failed);
        card["tid"] = step["afterEvoId"];
        // `unit` is still the row from before the evolution, so the row is looked up again, after
        // tid has changed. The experience stays as it was.
        card["mystery"] = call.unitOf(card)["mystery"];
        return;
    }
    throw Refusal{failed};
}

void releaseUnit(Call& call) {
    // The character asked for only names the family: the unit given is the one with the rarity of
    // the family's default step.
    std::string family = call.world.row("character", call.text("characterId"))["cId2"].text();
    if (call.player.hasFamily(call.world, family)) throw Refusal{failed};
    for (const Json& step : call.world.rows("characterEvolution", "id", family)) {
        if (!step["defaultFlg"].flag()) continue;
        call.player.pay(Kind::item, step["fragmentId"].text(), step["releaseNum"].number(), failed);
        for (const Json& unit : call.world.rows("character", "cId2", family))
            if (unit["rarity"] == step["rarity"]) {
                call.reply["newCard"] = call.player.give(call.world, Kind::unit, unit["id"].text(), 1);
                return;
            }
    }
    throw Refusal{failed};
}

void chooseFavorite(Call& call) {
    call.player.profile["favorite"] = call.player.card(call.text("cardId"))["id"];
}

void raiseLuck(Call& call) {
    Json& card = call.player.card(call.text("cardId"));
    auto& unit = call.unitOf(card);
    int64_t luck = card["additionalLuck"].number();
    // The price depends on the highest rarity, and a price of 0 refuses. Luck may grow by
    // __max_luck less __luck: with 99 and 10, a card at 88 can still rise to 89, but no further.
    int64_t price = call.world.parameter("LUCK_GROWTH_" + unit["max_rarity"].text());
    if (unit["rarity"] != unit["max_rarity"] || !price ||
        luck >= unit["__max_luck"].number() - unit["__luck"].number())
        throw Refusal{failed};
    call.player.pay(Kind::item, unit["fragmentId"].text(), price, failed);
    card["additionalLuck"] = luck + 1;
}

// The experience with which the unit's mystery has its highest level.
int64_t mostMysteryExperience(Call& call, const Json& unit) {
    int64_t sum = 0;
    // A row's exp leads from its level to the next, so the row of the highest level is left out.
    // With 100, 200 and 300 for levels 1 to 3 and a highest level of 3, the sum is 300.
    for (const Json& row : call.world.rows("mystery_mastery", "id", unit["mystery_exp_table_id"].text()))
        if (row["level"].number() < unit["max_mystery_level"].number()) sum += row["exp"].number();
    return sum;
}

// Great successes give half as much again, the greatest twice as much.
void raiseMystery(Call& call) {
    Json& card = call.player.card(call.text("cardId"));
    auto& unit = call.unitOf(card);
    int64_t fragments = call.number("useNum"), books = call.number("useBookNum"), experience = 0;
    const int64_t most = mostMysteryExperience(call, unit);
    requireFunction(call, "MYSTERY");
    if (fragments + books < 1 || card["mysteryExp"].number() >= most) throw Refusal{failed};
    call.player.pay(Kind::item, unit["fragmentId"].text(), fragments, failed);
    experience += fragments * call.world.row("item", unit["fragmentId"].text())["value1"].number();
    if (books)
        for (const Json& book : call.world.rows("item", "type", std::to_string(bookItem)))
            if (book["value1"] == unit["rarity2"]) {
                // Books fit by rarity, and the break keeps a second fitting row from being paid
                // for as well.
                call.player.pay(Kind::item, book["id"].text(), books, failed);
                experience += books * book["value2"].number();
                break;
            }
    // Of the numbers 0 to 99, 0 to 2 give the greatest success, 3 to 14 a great one, and the rest
    // a plain one.
    int64_t chance = call.world.chance(100), success = chance < 3 ? 3 : chance < 15 ? 2 : 1;
    // Multiplying before halving keeps the half in whole numbers: 25 experience with success 2
    // gives 75 / 2 = 37. What would go beyond the highest level is cut off.
    card["mysteryExp"] = std::min(most, card["mysteryExp"].number() + experience * (success + 1) / 2);
    call.reply["success"] = success;
}

} // namespace

const std::vector<Operation> unitOperations = {
    {"Deck/Reinforce", {"cardId", "addExp+"}, {"CardList", "od"}, reinforce, paid},
    {"Deck/Evolution", {"cardId"}, {}, evolve, paid},
    {"Deck/ReleaseUnit", {"characterId"}, {}, releaseUnit, paid},
    {"Deck/ChangeFavorite", {"cardId"}, {}, chooseFavorite},
    {"Deck/LuckLevelUp", {"cardId"}, {}, raiseLuck, paid},
    {"Deck/MysteryLevelUp", {"cardId", "useNum+", "useBookNum+"}, {"CardList"}, raiseMystery, paid},
};
