#include "Arena.h"
#include "BattleStart.h"
#include "Decks.h"
#include "Events.h"
#include "Progress.h"
#include "Rewards.h"
#include "Tutorial.h"
#include <algorithm>
#include <cmath>

namespace {

constexpr auto skipTicket = "700400";

const Json& detailOf(Call& call, const std::string& battleId, int64_t difficulty) {
    return call.world.row("battleDetail", battleId + "_" + std::to_string(difficulty));
}

// Counts plays of the quest today; refused when there are none left.
void countPlays(Call& call, const std::string& questId, int64_t times) {
    constexpr int playedOut = -4;
    Json& played = call.player.record("DailyPlayCount", {{"questId", questId}});
    int64_t count = played["count"].number() + times,
            most = call.world.row("quest", questId)["max_play_num"].number();
    if (most && count > most) throw Refusal{playedOut};
    played["count"] = count;
    played["npcUseCount"] = played["npcUseCount"].number();
}

// Looks for the supporter whom the client asks for: returns the number under which his owner lends him, 0 for
// a guest of the battle, -1 for nobody.
int64_t findSupporter(Call& call, const std::string& questId, const Json& detail) {
    constexpr int64_t nobody = -1, guest = 0;
    constexpr int64_t guests = 1, players = 2; // "support_type" is a sum of these
    Json asked = Json::parse(call.text("support"));
    int64_t allowed = detail["support_type"].number();
    if (!asked["isNpc"].flag()) {
        Json* lent = call.player.find("SupportList",
            {{"supporterId", asked["supporterId"]}, {"seq", asked["seq"]}, {"tid", asked["tid"]}});
        return lent && (allowed & players) ? (*lent)["seq"].number() : nobody;
    }
    int64_t most = call.world.row("quest", questId)["max_npc_support_num"].number(),
            used = call.player.record("DailyPlayCount", {{"questId", questId}})["npcUseCount"].number();
    if (!(allowed & guests) || (most && used >= most)) return nobody;
    for (auto slot : {"support1", "support2", "support3"})
        if (auto& ally = call.world.row("ally", detail[slot].text());
            ally.isObject() && ally["characterId"] == asked["tid"])
            return guest;
    return nobody;
}

// What the game shows: in its single precision, 60 % of 25 come to 16.
int64_t staminaCost(Call& call, const std::string& battleId, const Json& detail) {
    const auto percent = float(campaignPercent(call.world, Campaign::stamina, battleId));
    return int64_t(std::ceil(float(detail["ap"].number()) * (percent / 100)));
}

// The quest map opens again where the player was last, but never on that of an event, which may be over.
void rememberPlace(Call& call, const std::string& battleId) {
    std::string questId = questOf(battleId), midmapId = midmapOf(questId);
    if (!isOnMap(call, questId)) return;
    if (!call.world.row("midmap", midmapId)["isEvent"].flag()) call.player.profile["activeMap"] = midmapId;
    call.player.profile["lastQuestId"] = questId;
    call.player.profile["lastDifficulty"] = call.number("difficulty");
}

// Pays for the battle, with stamina and one of the day's plays, and takes the supporter along.
void enter(Call& call, const Json& detail, Json& battle) {
    constexpr int noStamina = -6;
    const std::string battleId = battle["mapId"].text(), questId = questOf(battleId);
    countPlays(call, questId, 1);
    battle["day"] = call.player.account["day"];
    battle["stamina"] = staminaCost(call, battleId, detail);
    call.player.spendStamina(call.world, battle["stamina"].number(), noStamina);

    if (!call.asked["support"].isText()) return;
    const int64_t supporter = findSupporter(call, questId, detail);
    call.reply["supporterId"] = supporter;
    battle["withFriend"] = supporter > 0;
    battle["withGuest"] = supporter == 0;
    Json& played = call.player.record("DailyPlayCount", {{"questId", questId}});
    played["npcUseCount"] = played["npcUseCount"].number() + (supporter == 0);
}

void startBattle(Call& call) {
    constexpr int noMap = -3, tooMuchEquipment = -2, noUnit = -11;
    undoUnheardStart(call);
    storeDecks(call);
    std::string battleId = call.text("mapId");
    auto& detail = detailOf(call, battleId, call.number("difficulty"));
    bool lesson = isLesson(call, battleId);
    if (detail.isNull() || !(lesson || isPlayable(call, battleId, call.number("difficulty"))) ||
        !call.world.addMap(call.tables, battleId))
        throw Refusal{noMap};
    call.world.addEnemies(call.tables, battleId);
    if (call.player.equipmentSpace(call.world) < 0) throw Refusal{tooMuchEquipment};
    auto& deck = call.player.records["Deck"];
    Json* active = call.player.find("Deck", {{"type", 0}, {"index", deck["activeIndex"]}});
    if (!active ||
        std::ranges::all_of((*active)["cardIds"].items(), [](auto& id) { return id.text() == "0"; }))
        throw Refusal{noUnit};

    const Json last = call.player.account["battle"];
    Json& battle =
        beginBattle(call, last["mapId"].text() == battleId && last["difficulty"] == call.asked["difficulty"]);
    battle["mapId"] = battleId;
    battle["difficulty"] = call.number("difficulty");
    battle["cardIds"] = (*active)["cardIds"];
    battle["continues"] = 0;
    if (!lesson) {
        enter(call, detail, battle);
        rememberPlace(call, battleId);
    }
    call.reply["battleId"] = battle["id"];
}

// Of the heals that were paid for, the client tells how many it has heard of. The others healed nobody.
void giveBackHeals(Call& call, Json& battle) {
    if (!call.asked.has("continues")) return;
    const int64_t heard = std::max<int64_t>(0, call.number("continues")),
                  unheard = battle["continues"].number() - heard;
    if (unheard < 1) return;
    battle["continues"] = heard;
    const int64_t price = unheard * call.world.parameter("HEAL_GEM_NUM"),
                  paidGems = std::min(price, battle["paidGems"].number()); // they are the last to be spent
    call.player.give(call.world, Kind::paidGem, "", paidGems);
    call.player.give(call.world, Kind::gem, "", price - paidGems);
}

// The running battle, which ends. The request must name it, and its difficulty.
Json endingBattle(Call& call) {
    Json battle = call.player.account["battle"];
    if (!battle.isObject() || battle["arena"].flag() || battle["id"].text() != call.text("battleId") ||
        battle["difficulty"] != call.asked["difficulty"])
        throw Refusal{failed};
    giveBackHeals(call, battle);
    return battle;
}

// Gives a reward, lists it among those of the battle, and counts the equipment that went to the presents, for
// which the client has a notice.
void award(Call& call, Json& rewards, const std::string& reward, int64_t percent = 100) {
    if (call.world.row("reward", reward).isNull()) return;
    Json given;
    given["id"] = reward;
    if (percent > 100) given["campaign"] = percent;
    rewards.add(given);
    call.reply["option"] =
        call.reply["option"].number() + call.player.giveReward(call.world, reward, percent);
}

// What a won run of the battle drops. The percentage of an open campaign goes with the money.
Json collectDrops(Call& call, const std::string& battleId, const Json& detail) {
    Json drops = Json::array();
    auto roll = [&](const Json& row, std::string reward, std::string probability) {
        auto& master = call.world.row("reward", row[reward].text());
        if (master.isNull() || call.world.chance(100) >= row[probability].number()) return;
        int64_t percent = master["type"].number() == int(Kind::money)
                              ? campaignPercent(call.world, Campaign::money, battleId)
                          : master["type"].number() == int(Kind::od)
                              ? campaignPercent(call.world, Campaign::od, battleId)
                              : 100;
        award(call, drops, row[reward].text(), percent);
    };
    for (std::string slot : {"1", "2", "3", "4"}) roll(detail, "drop" + slot, "prob" + slot);
    // Enemy ids go on with the difficulty and two digits.
    std::string enemies = battleId + "_" + detail["difficulty"].text();
    for (auto& enemy : call.world.table("enemy"))
        if (enemy["id"].text().starts_with(enemies) && enemy["id"].text().size() == enemies.size() + 2)
            for (std::string slot : {"1", "2", "3", "4"}) roll(enemy, "reward" + slot, "prob" + slot);
    return drops;
}

void rankUp(Call& call, int64_t experience) {
    bool risen = call.player.addExperience(call.world, experience);
    call.reply["playerExp"] = experience;
    call.reply["isLevelUp"] = risen;
    if (!risen) return;
    call.reply["rank"] = call.player.profile["rank"];
    call.reply["stamina"] = call.player.profile["maxStamina"];
}

// The last entry of the battle's log: how each unit fared. Refused when the log has none, because then nobody
// has won.
Json resultOf(Call& call) {
    Json log = Json::parse(call.text("log"));
    if (log.items().empty()) throw Refusal{failed};
    Json result = Json::parse(log.items().back().text());
    if (result["users"].items().empty()) throw Refusal{failed};
    return result;
}

// Chests and crates of the map that were broken open give what is in them.
void openTreasures(Call& call, const Json& result, const Json& battle, Json& rewards) {
    constexpr int treasure = 1;
    for (auto& object : call.world.table("map_object")) {
        const std::string id = object["id"].text();
        if (object["reward_type"].number() != treasure ||
            !call.world.hasObject(battle["mapId"].text(), battle["difficulty"].number(), id) ||
            std::ranges::none_of(result["mapObjects"].items(), [&](const Json& fallen) {
                return fallen["cardId"].text() == "o" + id && fallen["hp"].number() <= 0;
            }))
            continue;
        award(call, rewards, object["reward"].text());
    }
}

// Each unit of the deck gains the battle's experience and what it earned by its own deeds.
void raiseUnits(Call& call, const Json& result, const Json& battle, int64_t experience) {
    const int64_t percent = campaignPercent(call.world, Campaign::experience, battle["mapId"].text());
    for (auto& id : battle["cardIds"].items()) {
        const auto& units = result["users"].items();
        const auto unit =
            std::ranges::find_if(units, [&](const Json& fought) { return fought["cardId"] == id; });
        Json* const card = call.player.find("CardList", {{"id", id}});
        if (unit == units.end() || !card) continue;
        (*card)["exp"] = (*card)["exp"].number() + experience * percent / 100 +
                         std::clamp<int64_t>((*unit)["addExp"].number(), 0, 100000) * percent / 100;
    }
}

// The client judges the missions by its log, and tells how often the player went on: the two must agree.
bool isContradicted(Call& call, const std::string& missionId, const Json& battle) {
    auto& mission = call.world.row("questMission", missionId);
    return mission["type"].text() == "650000" && battle["continues"].number() > mission["num"].number();
}

// For a victory with a unit that somebody lent.
void addFriendPoints(Call& call) {
    constexpr int64_t points = 20;
    call.player.profile["friendPoint"] = call.player.profile["friendPoint"].number() + points;
}

void finishBattle(Call& call) {
    call.player.account.erase("battle");
}

// Marks the battle as won. The first victory pays, and so does each star, once.
void clearBattle(Call& call, const Json& battle, const Json& detail, Json& rewards) {
    std::string battleId = battle["mapId"].text();
    int64_t difficulty = battle["difficulty"].number();
    if (!isCleared(call, battleId, difficulty)) award(call, rewards, detail["reward"].text());
    markCleared(call, battleId, difficulty);
    Json& progress =
        call.player.record("PlayerQuestBattleProgress", {{"battleId", battleId}, {"difficulty", difficulty}});
    Json stars = Json::parse(call.text("stars"));
    for (size_t i = 0; i < std::min<size_t>(3, stars.items().size()); i++) {
        std::string mission = "mission" + std::to_string(i + 1);
        if (!stars.items()[i].flag() || progress[mission].flag() ||
            isContradicted(call, detail[mission].text(), battle))
            continue;
        progress[mission] = true;
        award(call, rewards, detail["mission_reward" + std::to_string(i + 1)].text());
    }
}

void winBattle(Call& call) {
    const Json finished = call.player.account["finished"];
    if (finished.isObject() && finished["id"].text() == call.text("battleId")) {
        // The reply was lost: the player reads now what there was to win.
        call.reply = finished["reply"];
        call.all = true;
        return;
    }
    Json battle = endingBattle(call), result = resultOf(call);
    std::string battleId = battle["mapId"].text();
    auto& detail = detailOf(call, battleId, battle["difficulty"].number());
    Json rewards = collectDrops(call, battleId, detail);
    openTreasures(call, result, battle, rewards);
    if (isLesson(call, battleId))
        finishBattleLesson(call);
    else
        clearBattle(call, battle, detail, rewards);

    raiseUnits(call, result, battle, detail["unit_exp"].number());
    call.reply["tutorial"] = true;
    call.reply["clearedBattleId"] = battleId;
    call.reply["rewards"] = rewards;
    rankUp(call, detail["player_exp"].number());
    addEventPoints(call, battleId, detail["ap"].number() * 10);
    if (battle["withFriend"].flag()) addFriendPoints(call);
    call.player.progress(call.world, "battle_win");
    finishBattle(call);
    call.player.account["finished"]["id"] = battle["id"];
    call.player.account["finished"]["reply"] = call.reply;
}

void loseBattle(Call& call) {
    endingBattle(call);
    finishBattle(call);
    call.player.account.erase("finished"); // it told of the battle before
}

// How often a battle may be skipped at once. Where the quest counts its plays of a day, these alone are the
// limit.
int64_t mostSkips(Call& call, const std::string& battleId, const Json& detail) {
    int64_t tickets = detail["ticket_num"].number(),
            plays = call.world.row("quest", questOf(battleId))["max_play_num"].number();
    return tickets > 0 && plays > 0 ? plays : tickets;
}

void skipBattle(Call& call) {
    std::string battleId = call.text("mapId");
    int64_t runs = call.number("useTicketNum"), difficulty = call.number("difficulty");
    auto& detail = detailOf(call, battleId, difficulty);
    if (runs < 1 || runs > mostSkips(call, battleId, detail) || !isPlayable(call, battleId, difficulty) ||
        !isCleared(call, battleId, difficulty))
        throw Refusal{failed};
    call.player.pay(Kind::item, skipTicket, runs, failed);
    call.player.spendStamina(call.world, runs * staminaCost(call, battleId, detail), failed);
    countPlays(call, questOf(battleId), runs);
    int64_t od = call.player.owned(Kind::od);
    for (int64_t run = 0; run < runs; run++) {
        call.reply["rewards"].add(collectDrops(call, battleId, detail));
        call.reply["exp"].add(detail["player_exp"]);
    }
    call.reply["od"] = call.player.owned(Kind::od) - od;
    rankUp(call, runs * detail["player_exp"].number());
    addEventPoints(call, battleId, runs * detail["ap"].number() * 10);
}

void continueBattle(Call& call) {
    constexpr int anotherBattle = -2;
    Json& battle = call.player.account["battle"];
    if (battle["mapId"] != call.asked["mapId"]) throw Refusal{anotherBattle};
    const int64_t paidGems = call.player.owned(Kind::paidGem);
    call.player.pay(Kind::gem, "", call.world.parameter("HEAL_GEM_NUM"), failed);
    battle["paidGems"] = battle["paidGems"].number() + paidGems - call.player.owned(Kind::paidGem);
    battle["continues"] = battle["continues"].number() + 1;
}

// The game was closed in the middle of a battle and goes on with it.
void resumeBattle(Call& call) {
    constexpr int alreadyOver = -2;
    Json& battle = call.player.account["battle"];
    if (!battle.isObject()) throw Refusal{call.player.account.has("finished") ? alreadyOver : failed};
    if (battle["arena"].flag() != call.asked["arena"].flag()) throw Refusal{failed};
    if (!call.world.addMap(call.tables, battle["mapId"].text())) throw Refusal{failed};
    if (battle["arena"].flag())
        addRivals(call, battle["rivalId"].text());
    else
        call.world.addEnemies(call.tables, battle["mapId"].text());
    battle.erase("interrupted");
    call.reply["battleId"] = battle["id"];
    call.reply["continues"] = battle["continues"]; // the device may not know of the last one
}

} // namespace

const std::vector<Operation> battleOperations = {
    {"Battle/StartBattle", {"mapId", "decks{}", "activeIndex#", "activeArenaIndex#", "difficulty#"}, {"Deck"},
        startBattle},
    {"Battle/SkipBattle", {"mapId", "difficulty#", "useTicketNum+"}, {}, skipBattle, paid},
    {"Battle/UseContinueHeal", {"mapId", "difficulty#"}, {}, continueBattle, paid},
    {"Battle/EndBattle", {"log", "battleId", "difficulty#", "stars"}, questProgress, winBattle},
    {"Battle/EndBattleLose", {"battleId", "difficulty#"}, {}, loseBattle},
    {"Battle/RepairBattle", {"arena?"}, {}, resumeBattle},
};
