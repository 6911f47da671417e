/*
 * Runs the fights against the units of other players, and the points, rankings and rewards that
 * come of them. findRivals offers three opponents, startFight stores the chosen one in the
 * account's battle, and endFight reads that battle again to work out the points. These add up in
 * the player's arena_detail record, one for each arena, from which the boards and the rewards are
 * made. settleArenas has to run before a record is shown or added to, because it pays what has
 * ended and sets old counts back to 0.
 */
#include "Arena.h"
#include "BattleStart.h"
#include "Clock.h"
#include "Rankings.h"
#include "Rewards.h"
#include <algorithm>
#include <cmath>

void addRivals(Call& call, const std::string& userId) {
    Json enemies;
    int frame = 0;
    for (auto& fighter : call.world.other(userId)["units"].items()) {
        auto& unit = call.world.row("character", fighter["tid"].text());
        int64_t level = call.world.unitLevel(unit, fighter["exp"].number());
        Json enemy = unit;
        enemy["id"] = userId + "_" + std::to_string(++frame);
        // The id above is new for each frame, such as "77_1" for the first unit of player 77, so
        // the character's own id is kept here.
        enemy["resourceId"] = unit["id"];
        enemy["level"] = level;
        enemy["rarity"] = unit["rarity2"].text() == "SSR" ? 3 : unit["rarity2"].text() == "SR" ? 2 : 1;
        // Each level multiplies a stat by its growth, and level 1 has the plain value: 1000 with a
        // growth of 1.02 comes to 1219 at level 11.
        for (std::string stat : {"hp", "atk", "def", "mdef"})
            enemy["__" + stat] = std::lround(
                unit["__" + stat].number() * std::pow(unit["__" + stat + "_growth"].real(), level - 1));
        enemy["skill1"] = fighter["attackSkill"];
        enemy["skill2"] = fighter["supportSkill"];
        enemy["skill3"] = unit["mystery"];
        enemy["__skill1_prob"] = 100;
        enemy["__skill2_prob"] = enemy["__skill3_prob"] = 60;
        enemy["__skill3_count"] = 3;
        enemy["AI"] = "100000";
        enemies["enemy"].add(enemy);
        if (frame == 4) break;
    }
    call.tables["enemy"] = enemies.write();
}

namespace {

constexpr int permanent = 1;
// Percentages: of a win's points by rights used, and added by wins in a row.
const Json::Array ticketBonus = {100, 210, 330, 460, 600}, winBonus = {0, 0, 5, 10, 15, 20},
                  basePoints = {80, 100, 130};

// The caller chooses the code of the refusal: startFight sends the general one, endFight its own
// for an arena that closed during the fight.
const Json& openArena(Call& call, const std::string& id, int code) {
    auto& arena = call.world.row("arena", id);
    if (!isOpen(arena["startdate"], arena["enddate"])) throw Refusal{code};
    return arena;
}

// The other players earn their points in the course of a week.
int64_t pointsAtTheEnd(const Json& other) {
    return other["arenaPoint"].number();
}
// The share of the final points grows evenly from Monday on: of 7000 points, 3500 are there after
// half the week. The product comes before the division, as whole numbers would otherwise lose the
// fraction.
int64_t pointsSoFar(const Json& other) {
    return pointsAtTheEnd(other) * (now() - mondayOf(now())) / weekLong;
}

// The board of a ranking arena, while it runs or as it ended.
Json::Array board(Call& call, const Json& arena, bool isOver) {
    const Json* record = call.player.find("arena_detail", {{"arenaId", arena["id"]}});
    // This stays empty for a player with no record or no points, which is not the same as handing
    // over a score of 0.
    std::optional<int64_t> own;
    if (record && (*record)["point_all"].number()) own = (*record)["point_all"].number();
    return standings(call, isOver ? pointsAtTheEnd : pointsSoFar, own);
}
Json::Array ranking(Call& call, const Json& arena) {
    return board(call, arena, !isOpen(arena["startdate"], arena["enddate"]));
}

// Points of a period count anew when the next one begins, and so do the rewards that they reach.
void beginPeriod(Call& call, const Json& arena, Json& record) {
    record["point"] = 0;
    beginSteps(call, arena["reward_period"]);
}

// In an arena that comes again everything does, once the place of the last time is paid.
void beginAnew(Call& call, const Json& arena, Json& record) {
    // The place must be paid before the counts below are cleared, since the board reads point_all.
    // The board is asked for as over, because the arena's dates may already be those of the new
    // run, and ranking would go by them.
    payPlace(call, board(call, arena, true), arena["reward_ranking"], arena["name"].text());
    for (auto count : {"point_all", "point", "win_count", "win_sequence", "max_win_sequence"})
        record[count] = 0;
    record["step"] = 1;
    beginSteps(call, arena["reward_reach"]);
}

// The number of the period that runs; always 0 in an arena without periods.
int64_t periodOf(const Json& arena) {
    const int64_t start = readDate(arena["startdate"].text());
    // Such an arena is numbered by its start date, which moves on with each run: with 7 days, a
    // start on day 20006 gives 2858 and one on day 20013 gives 2859.
    if (arena.has("daysLeft")) return start / (arena["daysLeft"].number() * dayLong);
    const int64_t cycle = arena["reward_period_cycle"].number() * dayLong;
    // The others count whole cycles since the start: 7 days after it, a cycle of 3 days gives 2. A
    // cycle of 0 means no periods, and must not divide.
    return cycle ? (now() - start) / cycle : 0;
}

// Compares the period stored in each record with the one that runs now, and starts the counts
// again where they differ. Arenas without a record are passed over. Since the new number is
// stored, another call in the same period changes nothing.
void settlePeriods(Call& call) {
    for (auto& record : call.player.list("arena_detail")) {
        auto& arena = call.world.row("arena", record["arenaId"].text());
        const int64_t period = periodOf(arena);
        if (record["period"].number() == period) continue;
        record["period"] = period;
        if (arena.has("daysLeft"))
            beginAnew(call, arena, record);
        else
            beginPeriod(call, arena, record);
    }
}

// Pays the place in a ranking arena that has ended for good.
void payOnce(Call& call, const Json& arena) {
    // The mark is kept by arena, so that settling again does not pay twice. The arena's end has
    // passed here, so ranking uses the final points of the others.
    Json& paid = call.player.account["paidRankings"][arena["id"].text()];
    if (!paid.flag()) payPlace(call, ranking(call, arena), arena["reward_ranking"], arena["name"].text());
    paid = true;
}

// The ranking arena that runs, or else the last one that did.
const Json& rankingArena(Call& call) {
    // It is static because a reference to it is returned. Its missing start date reads as an empty
    // text, which comes before every date, so the first arena that fits replaces it. Start dates
    // are compared as text and have to be written so that this is also their order in time.
    static const Json none;
    const Json* last = &none;
    for (auto& arena : call.world.table("arena"))
        if (arena["type"].number() != permanent && readDate(arena["startdate"].text()) <= now() &&
            (*last)["startdate"].text() < arena["startdate"].text())
            last = &arena;
    return *last;
}

void showArena(Call& call) {
    settleArenas(call);
    call.world.addTable(call.tables, "arena"); // one may have ended while the game ran
    call.reply["basePoint"] = Json::array(basePoints);
    call.reply["ArenaWinSeq"] = Json::array(winBonus);
    call.reply["ArenaTicketBonus"] = Json::array(ticketBonus);
    const Json& arena = rankingArena(call);
    // Without a ranking arena the reply ends with the general numbers above.
    if (arena.isNull()) return;
    const Json::Array places = ranking(call, arena);
    call.reply["RankingArenaId"] = arena["id"];
    call.reply["category"] = arena["category"];
    Json& standing = call.reply["ranking"];
    standing["rank"] = placeOn(places, call);
    standing["point"] = call.player.record("arena_detail", {{"arenaId", arena["id"]}})["point_all"];
    standing["reward"] = arena["reward_ranking"];
    for (const Json& step : call.world.rows("step_reward", "id", arena["reward_ranking"].text())) {
        // The border is the score of the last place that still gets this reward. If it goes down
        // to place 100 but the board has 40 places, the 40th counts; an empty board gives 0.
        size_t last = std::min<size_t>(step["max"].number(), places.size());
        call.reply["borderPoint"].add(last ? places[last - 1]["point"] : Json(0));
    }
}

// Three rivals: a weaker one, an equal and a stronger one.
void findRivals(Call& call) {
    // Pointers are sorted, so the world's own list keeps its order.
    std::vector<const Json*> others;
    for (auto& other : call.world.others["others"].items()) others.push_back(&other);
    std::ranges::sort(others, std::less(), [](auto other) { return (*other)["rank"].number(); });
    for (size_t slot = 0; slot < 3; slot++) {
        // Cuts the sorted list into thirds and draws one player from each: of 10 others, slot 0
        // draws from 0 to 2, slot 1 from 3 to 5 and slot 2 from 6 to 9. It takes at least three
        // others to fill each third.
        const size_t weakest = slot * others.size() / 3, beyond = (slot + 1) * others.size() / 3;
        auto& other = *others[weakest + call.world.chance(int64_t(beyond - weakest))];
        Json rival;
        rival["userId"] = other["friendId"].text();
        // The client sends this back to startFight, and endFight picks the base points by it: 80,
        // 100 or 130.
        rival["idx"] = int(slot);
        rival["name"] = other["name"];
        rival["rank"] = other["rank"];
        rival["leader"]["tid"] = other["units"].items()[0]["tid"];
        for (std::string frame : {"1", "2", "3", "4"}) rival["frame" + frame] = frame;
        call.reply["rivals"].add(rival);
    }
}

void startFight(Call& call) {
    constexpr int tooFewRights = -2;
    constexpr auto arenaMap = "300_010_010_010";
    openArena(call, call.text("arenaId"), failed);
    // idx is checked here because endFight uses the stored value as an index into basePoints. A
    // ticket number above the entries of ticketBonus is refused too.
    if (!call.world.other(call.text("rivalId")).isObject() || call.number("idx") < 0 ||
        call.number("idx") > 2 || call.number("ticket") > int64_t(ticketBonus.size()))
        throw Refusal{failed};
    undoUnheardStart(call);
    // This has to be a copy, taken before beginBattle sets up the new battle. beginBattle is told
    // whether the request repeats the last one in arena, rival, rights and slot.
    const Json last = call.player.account["battle"];
    const auto isSame = [&](auto field) { return last[field] == call.asked[field]; };
    Json& battle =
        beginBattle(call, isSame("arenaId") && isSame("rivalId") && isSame("ticket") && isSame("idx"));
    call.player.spendArenaStamina(call.number("ticket"), tooFewRights);
    call.world.addMap(call.tables, arenaMap);
    addRivals(call, call.text("rivalId"));
    battle["mapId"] = arenaMap;
    // The flag keeps the two kinds of battle apart: endFight demands it, endingBattle refuses it,
    // and resumeBattle sends the rivals again because of it.
    battle["arena"] = true;
    for (auto field : {"arenaId", "rivalId", "ticket", "idx"}) battle[field] = call.asked[field];
    call.reply["battleId"] = battle["id"];
}

void recordFight(Call& call, const Json& battle, bool won, int64_t points, const Json& floor) {
    auto& rival = call.world.other(battle["rivalId"].text());
    Json entry;
    entry["arenaId"] = battle["arenaId"];
    entry["rivalIcon"] = rival["icon"];
    entry["rivalName"] = rival["name"];
    entry["rivalRank"] = rival["rank"];
    entry["win"] = won ? "1" : "0";
    entry["step"] = floor;
    entry["point"] = points;
    auto& log = call.player.account["arenaLog"].items();
    // The newest fight comes first and the list ends at 30, counted over all arenas together;
    // showLog picks out those of one arena.
    log.insert(log.begin(), entry);
    if (log.size() > 30) log.pop_back();
}

void endFight(Call& call) {
    constexpr int closed = -2;
    // A copy, since the battle is still needed while the account changes.
    Json battle = call.player.account["battle"];
    if (battle["id"].text() != call.text("battleId") || !battle["arena"].flag()) throw Refusal{failed};
    auto& arena = openArena(call, battle["arenaId"].text(), closed);
    // Settles first, so that the points below go to the period that runs now and are not cleared
    // with those of the last one.
    settleArenas(call);
    Json& record = call.player.record("arena_detail", {{"arenaId", arena["id"]}});
    bool won = call.number("win") == 1;
    int64_t streak = won ? record["win_sequence"].number() + 1 : 0;
    int64_t base = won ? basePoints[battle["idx"].number()].number() : 10;
    // The first win in a row adds nothing, the second 5 percent, and from the fifth on it stays at
    // 20. After a defeat the streak is 0, and so is the bonus.
    int64_t bonus = base * winBonus[std::min<size_t>(streak, winBonus.size() - 1)].number() / 100;
    int64_t rate = won ? ticketBonus[battle["ticket"].number() - 1].number() : 100;
    // A third win in a row, over the strongest rival and with 3 rights, gives (130 + 13) * 330 /
    // 100 = 471. A defeat gives 10, however many rights were used.
    int64_t points = (base + bonus) * rate / 100;

    record["win_sequence"] = streak;
    record["max_win_sequence"] = std::max(streak, record["max_win_sequence"].number());
    record["win_count"] = record["win_count"].number() + won;
    for (auto total : {"point", "point_all"}) record[total] = record[total].number() + points;
    // Each row's exp is what its level needs on top of the rows before, so the table must be in
    // order of level. With 0, 100 and 200 the levels begin at 0, 100 and 300, and 250 points reach
    // the second.
    int64_t floor = 1, needed = 0;
    for (auto& row : call.world.table("arena_floor_exp"))
        if (needed += row["exp"].number(); record["point_all"].number() >= needed)
            floor = row["level"].number();
    record["step"] = std::min(floor, arena["max_height"].number());

    call.reply["point"] = base;
    call.reply["sequence"] = streak;
    call.reply["sequenceBonus"] = bonus;
    call.reply[won ? "arenaTicketBonus" : "arenaLoseTicketBonus"] = won ? rate : 0;
    call.reply["sumPoint"] = points;
    call.reply["allPoint"] = record["point_all"];
    call.reply["periodPoint"] = record["point"];
    call.reply["floor"] = record["step"];
    call.reply["specialRule"] = arena["specialRule"];
    recordFight(call, battle, won, points, record["step"]);
    // The total of the whole arena and that of the period each have their own track of rewards;
    // the client gets both in one list.
    const auto reach = [&](auto track, auto total) {
        return reachSteps(call, arena[track].text(), record[total].number(), arena["name"].text(),
            arena["category"].number());
    };
    Json rewards = reach("reward_reach", "point_all"), more = reach("reward_period", "point");
    for (auto& reward : more.items()) rewards.add(reward);
    call.reply["arenaRewards"] = rewards;
    call.player.progress(call.world, "arena");
    // With the battle gone, the same request sent again finds no matching id and is refused, so a
    // fight counts once.
    call.player.account.erase("battle");
}

// The log of who attacked the player's defence. Both sides of an entry tell of the attacker, since one
// arena's tab shows the one, and the other's the other.
void showDefences(Call& call) {
    // Each entry is copied, so the names and icons added for the reply do not get into the
    // account.
    for (Json attack : call.player.account["attacks"].items()) {
        if (attack["arenaId"] != call.asked["arenaId"]) continue;
        auto& other = call.world.other(attack["friendId"].text());
        for (std::string side : {"my", "rival"}) {
            attack[side + "Icon"] = other["icon"];
            attack[side + "Name"] = other["name"];
            attack[side + "Rank"] = other["rank"];
        }
        call.reply["log"].add(attack);
    }
}

void showLog(Call& call) {
    constexpr int64_t attacks = 1;
    // Set first, so that the client gets an empty list when no entry fits.
    call.reply["log"] = Json::array();
    if (call.number("type") != attacks) return showDefences(call);
    for (auto& entry : call.player.account["arenaLog"].items())
        if (entry["arenaId"] == call.asked["arenaId"]) call.reply["log"].add(entry);
}

void showRanking(Call& call) {
    Json list;
    list["arena_ranking"] = Json::array(ranking(call, rankingArena(call)));
    call.reply["rankingList"] = list.write();
}

} // namespace

// May be called as often as one likes, and is, at logins, hourly checks, visits to the arena and
// ends of fights: the stored period and the mark of payment keep it from doing its work twice.
void settleArenas(Call& call) {
    settlePeriods(call);
    for (auto& arena : call.world.table("arena"))
        if (arena["type"].number() != permanent && readDate(arena["enddate"].text()) < now())
            payOnce(call, arena);
}

const std::vector<Operation> arenaOperations = {
    {"Arena/Top", {}, {}, showArena},
    {"Arena/arenaRivals", {"activeIndex#"}, {}, findRivals},
    {"Arena/arenaLog", {"arenaId", "type#"}, {}, showLog},
    {"Arena/rankingBord", {}, {}, showRanking},
    {"Battle/StartArena", {"ticket#", "type#", "arenaId", "rivalId", "idx#"}, {}, startFight},
    {"Battle/EndArena", {"log", "battleId", "win#"}, {}, endFight, paid},
};
