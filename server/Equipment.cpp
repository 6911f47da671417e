/*
 * Levels, evolves, locks and sells pieces of equipment, sells fragments and buys room for more. A
 * handler finds the piece by its own id among the player's, and its kind in the "equip" table by
 * the piece's tid, then changes the player in place. When it throws Refusal, Game::carryOut goes
 * back to the player as before the request, so pieces taken and prices paid earlier in the same
 * request are not lost.
 */
#include "Operation.h"
#include <algorithm>

namespace {

const Json& equipmentOf(Call& call, const Json& piece) {
    return call.world.row("equip", piece["tid"].text());
}

void reinforceEquipment(Call& call) {
    Json& piece = call.player.equipment(call.text("equipId"));
    auto& master = equipmentOf(call, piece);
    // Beyond the highest level nothing is added, nor paid.
    const int64_t added =
        std::min(call.number("addNum"), call.world.mostEquipmentExperience(master) - piece["exp"].number());
    // A piece at its limit gives 0 here. One with 950 of 1,000 that is sent 200 gains 50 and pays
    // 50, as a point of experience costs one of money.
    if (added < 1) throw Refusal{failed};
    call.player.pay(Kind::money, "", added, failed);
    piece["exp"] = piece["exp"].number() + added;
    call.player.progress(call.world, "equip_reinforce");
}

// Worn means listed in the equipIds of some deck or named by a PlayerSupport record.
bool isWorn(Player& player, const std::string& id) {
    for (auto& deck : player.list("Deck"))
        for (auto& worn : deck["equipIds"].items())
            if (worn.text() == id) return true;
    return player.find("PlayerSupport", {{"equipId", id}});
}

// Takes pieces out of the player's hands. Locked and worn ones stay.
void takeEquipment(Player& player, const std::string& id) {
    if (player.equipment(id)["locked"].flag() || isWorn(player, id)) throw Refusal{failed};
    std::erase_if(player.list("EquipList"), [&](const Json& piece) { return piece["id"].text() == id; });
}

// A material is the piece itself with at least its stars, the last digit of its id.
bool serves(const std::string& piece, const std::string& material) {
    // For the material 10203 a piece 10205 serves and 10202 does not: all digits but the last must
    // agree.
    return piece.size() == material.size() && piece.starts_with(material.substr(0, material.size() - 1)) &&
           piece.back() >= material.back();
}

// Needs a piece at its highest level. Of the recipe's five slots, type 0 is empty, type 1 takes a
// piece from feedList, and other types are paid in items.
void evolveEquipment(Call& call) {
    std::string id = call.text("equipId");
    auto& master = equipmentOf(call, call.player.equipment(id));
    auto& recipe = call.world.row("equipEvolution", master["id"].text());
    if (recipe.isNull() || call.world.equipmentLevel(master, call.player.equipment(id)["exp"].number()) <
                               master["max_level"].number())
        throw Refusal{failed};
    auto fed = call.items("feedList");
    for (std::string slot : {"1", "2", "3", "4", "5"}) {
        int64_t type = recipe["type" + slot].number();
        std::string wanted = recipe["itemId" + slot].text();
        if (type == 0) continue;
        if (type != 1) {
            call.player.pay(Kind::item, wanted, recipe["num" + slot].number(), failed);
            continue;
        }
        // The piece can't feed itself, and erasing the match from fed keeps it from filling two
        // slots.
        auto piece = std::ranges::find_if(fed, [&](const Json& fedId) {
            return fedId.text() != id && serves(call.player.equipment(fedId.text())["tid"].text(), wanted);
        });
        if (piece == fed.end()) throw Refusal{failed};
        takeEquipment(call.player, piece->text());
        fed.erase(piece);
    }
    // Pieces beyond what the recipe takes refuse the whole evolution.
    if (!fed.empty()) throw Refusal{failed};
    call.player.pay(Kind::money, "", recipe["money"].number(), failed);
    // Looked up only now, as takeEquipment erases from EquipList and a reference from before the
    // loop might no longer hold.
    Json& piece = call.player.equipment(id);
    piece["tid"] = recipe["afterEvoId"];
    piece["exp"] = 0;
}

void lockEquipment(Call& call) {
    call.player.equipment(call.text("equipId"))["locked"] = call.asked["locked"];
}

void sellEquipment(Call& call) {
    for (auto& id : call.items("sellList")) {
        // The kind must be found before the piece is taken, since its tid goes with it.
        auto& master = equipmentOf(call, call.player.equipment(id.text()));
        takeEquipment(call.player, id.text());
        call.player.give(call.world, Kind::item, master["saleItemId"].text(), master["saleItemNum"].number());
    }
}

void sellFragments(Call& call) {
    constexpr int64_t price = 100;
    // The keys are item ids and the values counts: 30 fragments bring 3,000 money.
    for (auto& [id, count] : call.asked["sellList"].members()) {
        if (call.world.row("item", id)["type"].number() != fragmentItem) throw Refusal{failed};
        call.player.pay(Kind::item, id, count.number(), failed);
        call.player.give(call.world, Kind::money, "", count.number() * price);
    }
}

void extendRoom(Call& call) {
    constexpr int noMoreForSale = -2;
    int64_t bought = call.player.profile["extraEquipFrame"].number();
    // The parameter limits the number of purchases: with 10 allowed, the tenth passes and the
    // eleventh gets -2.
    if (bought >= call.world.parameter("MAX_EXTRA_EQUIP_FRAME")) throw Refusal{noMoreForSale};
    call.player.pay(Kind::gem, "", call.world.parameter("EQUIP_UP_NEED_NUM"), failed);
    call.player.profile["extraEquipFrame"] = bought + 1;
}

} // namespace

const std::vector<Operation> equipmentOperations = {
    {"Deck/ReinforceEquip", {"equipId", "addNum+"}, {"EquipList", "money"}, reinforceEquipment, paid},
    {"Deck/EvolutionEquip", {"equipId", "feedList[]"}, {}, evolveEquipment, paid},
    {"Deck/LockEquip", {"equipId", "locked?"}, {}, lockEquipment},
    {"Deck/SellEquip", {"sellList[]"}, {}, sellEquipment, paid},
    {"Deck/SellFragment", {"sellList{}"}, {}, sellFragments, paid},
    {"Player/ExtendEquipFrameNum", {}, {}, extendRoom, paid},
};
