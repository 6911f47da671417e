/*
 * Strengthens a player's cards and equipment at a price, and turns equipment and shards into items
 * and money. A row of growthOperations ties a request path to its handler, which finds the card or
 * piece in call.player, reads its fixed figures from call.world by its tid, and writes the change
 * into the player's own data. A request that breaks a rule leaves by a thrown Refusal. Handlers
 * work on references into the player's lists, so a reference must not be kept across a removal
 * from the same list.
 */
#include "Operation.h"
#include "Secret.h"
#include <algorithm>
#include <random>
#include <set>

namespace {

constexpr int failed = -1;

// The row belongs to the world and is picked by the card's tid at the moment of the call. A
// reference taken earlier still shows the old form once the tid changes.
const Json& unitOf(Call& call, const Json& card) {
    return call.world.row("character", card["tid"].text());
}
const Json& equipmentOf(Call& call, const Json& piece) {
    return call.world.row("equip", piece["tid"].text());
}

// Od buys experience one for one: an addExp of 500 costs 500 od. The level is worked out from exp,
// so it is read before and after, and addNum replies with the levels gained, not the experience.
void reinforce(Call& call) {
    constexpr int tooLittleOd = -3;
    Json& card = call.player.card(call.text("cardId"));
    auto& unit = unitOf(call, card);
    int64_t before = call.world.unitLevel(unit, card["exp"].number()), added = call.number("addExp");
    if (added < 1 || before >= unit["__max_level"].number()) throw Refusal{failed};
    call.player.pay(Kind::od, "", added, tooLittleOd);
    card["exp"] = card["exp"].number() + added;
    call.player.progress(call.world, "reinforce");
    call.reply["addNum"] = call.world.unitLevel(unit, card["exp"].number()) - before;
}

// Moves the card to its next form by rewriting the tid in place. Its id and exp stay, so the
// CardSkillList rows that name the id still belong to it.
void evolve(Call& call) {
    Json& card = call.player.card(call.text("cardId"));
    auto& unit = unitOf(call, card);
    for (auto step : call.world.rows("characterEvolution", "id", unit["cId2"].text())) {
        // Json compares the kind as well as the value, so the number 3 and the text "3" are
        // different rarities. An empty afterEvoId means there is no next form.
        if ((*step)["rarity"] != unit["rarity"] || (*step)["afterEvoId"].text().empty()) continue;
        call.player.pay(Kind::item, unit["fragmentId"].text(), (*step)["num"].number(), failed);
        call.player.payMaterials(*step, 1, failed);
        call.player.pay(Kind::money, "", (*step)["money"].number(), failed);
        card["tid"] = (*step)["afterEvoId"];
        // Must follow the new tid, by which unitOf finds the row; before it, the card would get
        // the old form's mystery.
        card["mystery"] = unitOf(call, card)["mystery"];
        return;
    }
    throw Refusal{failed};
}

// The forms of a family share a cId2, so owning one of them at whatever rarity refuses the
// request. The row with defaultFlg sets both the price and the rarity of the card given.
void releaseUnit(Call& call) {
    std::string family = call.world.row("character", call.text("characterId"))["cId2"].text();
    for (auto& card : call.player.list("CardList"))
        if (unitOf(call, card)["cId2"].text() == family) throw Refusal{failed};
    for (auto step : call.world.rows("characterEvolution", "id", family)) {
        if (!(*step)["defaultFlg"].flag()) continue;
        call.player.pay(Kind::item, (*step)["fragmentId"].text(), (*step)["releaseNum"].number(), failed);
        for (auto unit : call.world.rows("character", "cId2", family))
            if ((*unit)["rarity"] == (*step)["rarity"]) {
                call.reply["newCard"] = call.player.give(call.world, Kind::unit, (*unit)["id"].text(), 1);
                return;
            }
    }
    throw Refusal{failed};
}

void chooseFavorite(Call& call) {
    call.player.profile["favorite"] = call.player.card(call.text("cardId"))["id"];
}

// additionalLuck counts only what was bought on top of the unit's own __luck. With __luck 10 and
// __max_luck 15 there is room for 5: a card at 4 can buy one more, a card at 5 is refused.
void raiseLuck(Call& call) {
    Json& card = call.player.card(call.text("cardId"));
    auto& unit = unitOf(call, card);
    int64_t luck = card["additionalLuck"].number();
    int64_t price = call.world.parameter("LUCK_GROWTH_" + unit["max_rarity"].text());
    // A price of 0 means the rarity is not for sale, rather than free.
    if (unit["rarity"] != unit["max_rarity"] || !price ||
        luck >= unit["__max_luck"].number() - unit["__luck"].number())
        throw Refusal{failed};
    call.player.pay(Kind::item, unit["fragmentId"].text(), price, failed);
    card["additionalLuck"] = luck + 1;
}

// Great successes give half as much again, the greatest twice as much.
void raiseMystery(Call& call) {
    Json& card = call.player.card(call.text("cardId"));
    auto& unit = unitOf(call, card);
    int64_t shards = call.number("useNum"), books = call.number("useBookNum"), experience = 0;
    if (shards + books < 1) throw Refusal{failed};
    call.player.pay(Kind::item, unit["fragmentId"].text(), shards, failed);
    experience += shards * call.world.row("item", unit["fragmentId"].text())["value1"].number();
    // Only a book whose value1 equals the unit's rarity2 will do. The break keeps a second
    // matching row from being charged as well.
    if (books)
        for (auto book : call.world.rows("item", "type", "11"))
            if ((*book)["value1"] == unit["rarity2"]) {
                call.player.pay(Kind::item, (*book)["id"].text(), books, failed);
                experience += books * (*book)["value2"].number();
                break;
            }
    // Rolls 0 to 2 give 3, rolls 3 to 14 give 2 and the other 85 give 1. Multiplying before
    // halving drops a fraction only at the end: 25 experience become 25, 37 or 50.
    int chance = std::random_device()() % 100, success = chance < 3 ? 3 : chance < 15 ? 2 : 1;
    card["mysteryExp"] = card["mysteryExp"].number() + experience * (success + 1) / 2;
    call.reply["success"] = success;
}

// Numbers 0 and 3 have no slot and read as empty, just like numbers out of range, so the caller
// needs one test.
const char* slotName(int64_t number) {
    constexpr const char* slots[] = {
        "", "attackSkill", "supportSkill", "", "passive1", "passive2", "passive3"};
    return number >= 0 && number < 7 ? slots[number] : "";
}

// The keys are slot numbers as text: key "4" fills passive1. A key that is no number reads as 0
// and so has no slot. The skill must be recorded for this very card, except "0", which is stored
// without having been learned.
void equipSkills(Call& call, Json& card, const Json& skills) {
    for (auto& [number, skill] : skills.members()) {
        std::string slot = slotName(Json(number).number());
        bool learned = call.player.find("CardSkillList", {{"cardId", card["id"]}, {"skillId", skill}});
        if (slot.empty() || (!learned && skill.text() != "0")) throw Refusal{failed};
        card[slot] = skill;
    }
}

void changeSkill(Call& call) {
    constexpr int64_t passive = 3;
    Json skills;
    // Wraps the single change as an object so that equipSkills applies the same checks. Type 3
    // becomes slot 4, the first passive; other types are slot numbers already.
    skills[std::to_string(call.number("skillType") == passive ? 4 : call.number("skillType"))] =
        call.asked["skillId"];
    equipSkills(call, call.player.card(call.text("cardId")), skills);
}

void changeSkills(Call& call) {
    equipSkills(call, call.player.card(call.text("cardId")), call.asked["skillIds"]);
}

void learnSkill(Call& call) {
    Json& card = call.player.card(call.text("cardId"));
    auto& unit = unitOf(call, card);
    std::string skill = call.text("skillId");
    if (call.player.find("CardSkillList", {{"cardId", card["id"]}, {"skillId", skill}}))
        throw Refusal{failed};
    for (auto row : call.world.rows("characterSkill", "id", unit["cId2"].text())) {
        if ((*row)["skillId"].text() != skill) continue;
        if (unit["rarity"].number() < (*row)["rarity"].number() ||
            call.world.unitLevel(unit, card["exp"].number()) < (*row)["lv"].number())
            throw Refusal{failed};
        call.player.pay(Kind::od, "", (*row)["money"].number(), failed);
        call.player.payMaterials(*row, 1, failed);
        // Has to come before equipSkills, which looks in CardSkillList and would refuse the new
        // skill. An empty equipSkillIds leaves the slots as they are.
        call.player.record("CardSkillList",
            {{"userId", call.player.account["userId"].text()}, {"cardId", card["id"]}, {"skillId", skill}});
        equipSkills(call, card, call.asked["equipSkillIds"]);
        return;
    }
    throw Refusal{failed};
}

void reinforceEquipment(Call& call) {
    Json& piece = call.player.equipment(call.text("equipId"));
    auto& master = equipmentOf(call, piece);
    if (call.number("addNum") < 1 ||
        call.world.equipmentLevel(master, piece["exp"].number()) >= master["max_level"].number())
        throw Refusal{failed};
    call.player.pay(Kind::money, "", call.number("addNum"), failed);
    piece["exp"] = piece["exp"].number() + call.number("addNum");
    call.player.progress(call.world, "equip_reinforce");
}

// Being listed in one of the player's decks is enough, as is a PlayerSupport row that names the
// piece.
bool isWorn(Player& player, const std::string& id) {
    for (auto& deck : player.list("Deck"))
        for (auto& worn : deck["equipIds"].items())
            if (worn.text() == id) return true;
    return player.find("PlayerSupport", {{"equipId", id}});
}

// Takes pieces out of the player's hands. Locked and worn ones stay.
void takeEquipment(Player& player, const std::string& id) {
    if (player.equipment(id)["locked"].flag() || isWorn(player, id)) throw Refusal{failed};
    // The list is an array, so the pieces behind the removed one move up. References into it from
    // before this call no longer hold.
    std::erase_if(player.list("EquipList"), [&](const Json& piece) { return piece["id"].text() == id; });
}

// A material is the piece itself with at least its stars, the last digit of its id.
bool serves(const std::string& piece, const std::string& material) {
    // Material 10013 accepts 10015, but not 10012 or 10113. Without the equal length, 100139 would
    // pass too.
    return piece.size() == material.size() && piece.starts_with(material.substr(0, material.size() - 1)) &&
           piece.back() >= material.back();
}

// Each of the recipe's five slots is empty (type 0), a piece of equipment (type 1) or an item. The
// evolving piece is changed in place and does not pass through takeEquipment, so it may be locked
// or worn, and decks go on naming its id.
void evolveEquipment(Call& call) {
    std::string id = call.text("equipId");
    auto& master = equipmentOf(call, call.player.equipment(id));
    auto& recipe = call.world.row("equipEvolution", master["id"].text());
    if (recipe.isNull() || call.world.equipmentLevel(master, call.player.equipment(id)["exp"].number()) <
                               master["max_level"].number())
        throw Refusal{failed};
    // A copy, from which used pieces are struck off so that none fills two slots.
    auto fed = call.items("feedList");
    for (std::string slot : {"1", "2", "3", "4", "5"}) {
        int64_t type = recipe["type" + slot].number();
        std::string wanted = recipe["itemId" + slot].text();
        if (type == 0) continue;
        if (type != 1) {
            call.player.pay(Kind::item, wanted, recipe["num" + slot].number(), failed);
            continue;
        }
        auto piece = std::ranges::find_if(fed, [&](const Json& fedId) {
            return fedId.text() != id && serves(call.player.equipment(fedId.text())["tid"].text(), wanted);
        });
        if (piece == fed.end()) throw Refusal{failed};
        takeEquipment(call.player, piece->text());
        fed.erase(piece);
    }
    // The request must name exactly the pieces the recipe uses; one left over refuses it.
    if (!fed.empty()) throw Refusal{failed};
    call.player.pay(Kind::money, "", recipe["money"].number(), failed);
    // Looked up again, because takeEquipment may have moved the pieces in the list.
    Json& piece = call.player.equipment(id);
    piece["tid"] = recipe["afterEvoId"];
    piece["exp"] = 0;
}

void lockEquipment(Call& call) {
    call.player.equipment(call.text("equipId"))["locked"] = call.asked["locked"];
}

void sellEquipment(Call& call) {
    for (auto& id : call.items("sellList")) {
        // Found before the piece is taken, since the piece's tid leads to the row that says what
        // it sells for.
        auto& master = equipmentOf(call, call.player.equipment(id.text()));
        takeEquipment(call.player, id.text());
        call.player.give(call.world, Kind::item, master["saleItemId"].text(), master["saleItemNum"].number());
    }
}

void sellShards(Call& call) {
    constexpr int64_t price = 100;
    for (auto& [id, count] : call.asked["sellList"].members()) {
        if (call.world.row("item", id)["type"].number() != 3) throw Refusal{failed};
        call.player.pay(Kind::item, id, count.number(), failed);
        call.player.give(call.world, Kind::money, "", count.number() * price);
    }
}

} // namespace

// The mark after a field's name matches how its handler reads it: # a number, [] a list, {} an
// object, ? a flag, none a text. Thus sellList is a list of ids for equipment, but an object of id
// and count for shards.
const std::vector<Operation> growthOperations = {
    {"Deck/Reinforce", {"cardId", "addExp#"}, {"CardList", "od"}, reinforce},
    {"Deck/Evolution", {"cardId"}, {}, evolve},
    {"Deck/ReleaseUnit", {"characterId"}, {}, releaseUnit},
    {"Deck/ChangeFavorite", {"cardId"}, {}, chooseFavorite},
    {"Deck/LuckLevelUp", {"cardId"}, {}, raiseLuck},
    {"Deck/MysteryLevelUp", {"cardId", "useNum#", "useBookNum#"}, {"CardList"}, raiseMystery},
    {"Deck/ChangeSkill", {"cardId", "skillId", "skillType#"}, {"CardList"}, changeSkill},
    {"Deck/ChangeSkillAtOnce", {"cardId", "skillIds{}"}, {"CardList"}, changeSkills},
    {"Deck/MasterSkill", {"cardId", "skillId", "equipSkillIds{}"}, {"CardList"}, learnSkill},
    {"Deck/ReinforceEquip", {"equipId", "addNum#"}, {"EquipList", "money"}, reinforceEquipment},
    {"Deck/EvolutionEquip", {"equipId", "feedList[]"}, {}, evolveEquipment},
    {"Deck/LockEquip", {"equipId", "locked?"}, {}, lockEquipment},
    {"Deck/SellEquip", {"sellList[]"}, {}, sellEquipment},
    {"Deck/SellFragment", {"sellList{}"}, {}, sellShards},
};
