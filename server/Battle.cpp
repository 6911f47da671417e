#include "Clock.h"
#include "Decks.h"
#include "Rewards.h"
#include <algorithm>
#include <random>

using namespace std;

namespace {

constexpr int failed = -1, normal = 1;
constexpr auto skipTicket = "700400";

string questOf(const string& battleId) {
    return battleId.substr(0, battleId.rfind('_'));
}

const Json& detailOf(Call& call, const string& battleId, int64_t difficulty) {
    return call.world.row("battleDetail", battleId + "_" + to_string(difficulty));
}

Json& questProgress(Call& call, const string& questId, int64_t difficulty) {
    Json& record =
        call.player.record("PlayerQuestProgress", {{"questId", questId}, {"difficulty", difficulty}});
    record["clear"] = record["clear"].flag();
    return record;
}

bool isCleared(Call& call, const string& battleId, int64_t difficulty) {
    return call.player.find(
        "PlayerQuestBattleProgress", {{"battleId", battleId}, {"difficulty", difficulty}, {"isClear", true}});
}

void releaseFunctions(Call& call, const string& battleId) {
    Json& released = call.player.profile["releasedFunction"];
    for (auto& function : call.world.table("functionRelease"))
        if (function["battleId"].text() == battleId)
            released = released.number() | functionBit(function["id"].text());
}

// Story battles count at normal difficulty only.
bool isQuestDone(Call& call, const string& questId, int64_t difficulty) {
    return ranges::all_of(call.world.table("battle"), [&](const Json& battle) {
        string id = World::idOf(battle);
        bool counts = questOf(id) == questId && (difficulty == normal || battle["scenarioId"].text().empty());
        return !counts || isCleared(call, id, difficulty);
    });
}

// Marks a battle, and with its last battle the quest, which opens the quest's next difficulty. Tells the
// client what was cleared for the first time.
void markCleared(Call& call, const string& battleId, int64_t difficulty) {
    string questId = questOf(battleId);
    bool first = !isCleared(call, battleId, difficulty);
    call.player.record(
        "PlayerQuestBattleProgress", {{"battleId", battleId}, {"difficulty", difficulty}})["isClear"] = true;
    if (first && difficulty == normal) releaseFunctions(call, battleId);

    Json& quest = questProgress(call, questId, difficulty);
    bool firstQuest = !quest["clear"].flag() && isQuestDone(call, questId, difficulty);
    if (firstQuest) {
        quest["clear"] = true;
        for (auto& detail : call.world.table("battleDetail"))
            if (World::idOf(detail).starts_with(questId + "_") &&
                detail["difficulty"].number() == difficulty + 1)
                questProgress(call, questId, difficulty + 1);
    }
    call.reply["isBattleCleared"] = int(first);
    call.reply["isQuestCleared"] = int(firstQuest);
}

// Quests whose prerequisite is cleared get a progress record; their ids are told once.
void releaseQuests(Call& call) {
    Json released;
    released.items();
    for (auto& quest : call.world.table("quest")) {
        string id = World::idOf(quest), before = quest["prerequisite"].text();
        bool open = before.empty() || before == "0" ||
                    call.player.find("PlayerQuestProgress",
                        {{"questId", before}, {"difficulty", normal}, {"clear", true}});
        if (!id.starts_with(call.text("midmapId") + "_") || !open ||
            call.player.find("PlayerQuestProgress", {{"questId", id}, {"difficulty", normal}}))
            continue;
        questProgress(call, id, normal);
        released.add(id);
    }
    call.reply["new"] = released.write();
}

void enterMidmap(Call& call) {
    call.player.profile["activeMap"] = call.text("midmapId");
}

void tellStory(Call& call) {
    Json story = call.world.story(call.text("scenarioId"));
    if (story.isNull()) throw Refusal{failed};
    call.reply["scenario"] = story;
}

void endBattleStory(Call& call) {
    string battleId = call.text("battleId");
    if (call.world.row("battle", battleId)["scenarioId"] != call.asked["scenarioId"]) throw Refusal{failed};
    tellStory(call);
    markCleared(call, battleId, normal);
    call.reply["ClearedId"] = battleId;
}

void endQuestStory(Call& call) {
    string questId = call.text("questId");
    if (call.world.row("quest", questId)["scenarioId"] != call.asked["scenarioId"]) throw Refusal{failed};
    tellStory(call);
    questProgress(call, questId, normal)["clear"] = true;
}

void receiveMissionReward(Call& call) {
    string questId = call.text("questId");
    int64_t step = call.number("step"), achieved = 0;
    auto& rewards = call.world.row("questMissionReward", questId + "_" + call.text("difficulty"));
    for (auto& battle : call.player.list("PlayerQuestBattleProgress"))
        if (questOf(battle["battleId"].text()) == questId && battle["difficulty"] == call.asked["difficulty"])
            for (auto mission : {"mission1", "mission2", "mission3"}) achieved += battle[mission].flag();
    int64_t needed = rewards["achieve" + to_string(step)].number();
    auto& reward = call.world.row("reward", rewards["reward" + to_string(step)].text());
    initializer_list<pair<const char*, Json>> record = {
        {"questId", questId}, {"difficulty", call.asked["difficulty"]}, {"step", step}};
    if (!needed || achieved < needed || reward.isNull() || call.player.find("PlayerQuestMission", record))
        throw Refusal{failed};
    call.player.record("PlayerQuestMission", record);
    call.player.addPresent(call.world, Kind(reward["type"].number()), reward["param"].text(),
        reward["num"].number(), "クエストミッション達成報酬");
    call.reply["rewardItemId"] = reward["param"];
}

void showEnemies(Call& call) {
    call.world.addEnemies(call.tables, call.text("battleId"));
}

// One more play of the quest today; refused when there are no plays left.
void countPlay(Call& call, const string& questId, int64_t times) {
    constexpr int playedOut = -4;
    Json& played = call.player.record("DailyPlayCount", {{"questId", questId}});
    int64_t count = played["count"].number() + times,
            most = call.world.row("quest", questId)["max_play_num"].number();
    if (most && count > most) throw Refusal{playedOut};
    played["count"] = count;
    played["npcUseCount"] = played["npcUseCount"].number();
    if (!call.asked["support"].text().empty() && Json::parse(call.text("support"))["isNpc"].flag())
        played["npcUseCount"] = played["npcUseCount"].number() + 1;
}

int64_t staminaCost(Call& call, const string& battleId, const Json& detail) {
    return (detail["ap"].number() * campaignPercent(call.world, Campaign::stamina, battleId) + 99) / 100;
}

void startBattle(Call& call) {
    constexpr int noMap = -3, tooMuchEquipment = -2, noUnit = -11, noStamina = -6;
    storeDecks(call);
    string battleId = call.text("mapId");
    auto& detail = detailOf(call, battleId, call.number("difficulty"));
    if (detail.isNull() || !call.world.addMap(call.tables, battleId)) throw Refusal{noMap};
    call.world.addEnemies(call.tables, battleId);
    if (int64_t(call.player.list("EquipList").size()) > call.player.equipmentRoom(call.world))
        throw Refusal{tooMuchEquipment};
    auto& deck = call.player.records["Deck"];
    Json* active = call.player.find("Deck", {{"type", 0}, {"index", deck["activeIndex"]}});
    if (!active || ranges::all_of((*active)["cardIds"].items(), [](auto& id) { return id.text() == "0"; }))
        throw Refusal{noUnit};
    countPlay(call, questOf(battleId), 1);
    call.player.spendStamina(call.world, staminaCost(call, battleId, detail), noStamina);

    call.player.profile["activeMap"] = questOf(questOf(battleId));
    call.player.profile["lastQuestId"] = questOf(battleId);
    call.player.profile["lastDifficulty"] = call.number("difficulty");
    questProgress(call, questOf(battleId), call.number("difficulty"));
    Json& battle = call.player.account["battle"];
    battle = {};
    battle["id"] = call.player.newId();
    battle["mapId"] = battleId;
    battle["difficulty"] = call.number("difficulty");
    battle["continues"] = 0;
    call.reply["battleId"] = battle["id"];
}

// The running battle, when the request names it.
Json runningBattle(Call& call) {
    Json battle = call.player.account["battle"];
    if (!battle.isObject() || battle["id"].text() != call.text("battleId")) throw Refusal{failed};
    return battle;
}

// What a won run of the battle drops. The percentage of an open campaign goes with the money.
Json collectDrops(Call& call, const string& battleId, const Json& detail) {
    static random_device chance;
    Json drops;
    drops.items();
    auto roll = [&](const Json& row, string reward, string probability) {
        auto& master = call.world.row("reward", row[reward].text());
        if (master.isNull() || int64_t(chance() % 100) >= row[probability].number()) return;
        int64_t percent = master["type"].number() == int(Kind::money)
                              ? campaignPercent(call.world, Campaign::money, battleId)
                          : master["type"].number() == int(Kind::od)
                              ? campaignPercent(call.world, Campaign::od, battleId)
                              : 100;
        Json drop;
        drop["id"] = row[reward];
        if (percent > 100) drop["campaign"] = percent;
        drops.add(drop);
        call.player.giveReward(call.world, row[reward].text(), percent);
    };
    for (string slot : {"1", "2", "3", "4"}) roll(detail, "drop" + slot, "prob" + slot);
    // Enemy ids go on with the difficulty and two digits.
    string enemies = battleId + "_" + detail["difficulty"].text();
    for (auto& enemy : call.world.table("enemy"))
        if (enemy["id"].text().starts_with(enemies) && enemy["id"].text().size() == enemies.size() + 2)
            for (string slot : {"1", "2", "3", "4"}) roll(enemy, "reward" + slot, "prob" + slot);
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

// Event quests bring points, and with them the steps of the event's rewards.
void addEventPoints(Call& call, const string& battleId, int64_t points) {
    for (auto& event : call.world.table("events")) {
        if (!battleId.starts_with(event["midmapId"].text() + "_") || !isOpen(event["start"], event["end"]))
            continue;
        Json& record = call.player.record("EventList", {{"eventId", event["id"]}});
        record["point"] = record["point"].number() + points;
        call.reply["eventStepReward"] =
            reachSteps(call, event["achiveReward"].text(), record["point"].number(), event["name"].text());
    }
}

// Each unit gains the battle's experience and what it earned by its own deeds, as the log's last entry says.
void raiseUnits(Call& call, const string& battleId, int64_t experience) {
    int64_t percent = campaignPercent(call.world, Campaign::experience, battleId);
    Json log = Json::parse(call.text("log")), result;
    if (!log.items().empty()) result = Json::parse(log.items().back().text());
    for (auto& unit : result["users"].items())
        if (Json* card = call.player.find("CardList", {{"id", unit["cardId"]}}))
            (*card)["exp"] = (*card)["exp"].number() + experience * percent / 100 +
                             clamp<int64_t>(unit["addExp"].number(), 0, 100000) * percent / 100;
}

void finishBattle(Call& call, const Json& battle) {
    call.player.account.erase("battle");
    call.player.account["finished"] = battle["id"];
}

void winBattle(Call& call) {
    Json battle = runningBattle(call);
    string battleId = battle["mapId"].text();
    int64_t difficulty = battle["difficulty"].number();
    auto& detail = detailOf(call, battleId, difficulty);
    Json rewards = collectDrops(call, battleId, detail);
    auto earn = [&](const string& reward) {
        if (call.world.row("reward", reward).isNull()) return;
        Json earned;
        earned["id"] = reward;
        rewards.add(earned);
        call.player.giveReward(call.world, reward);
    };
    if (!isCleared(call, battleId, difficulty)) earn(detail["reward"].text());
    markCleared(call, battleId, difficulty);

    // The stars that the client judged: each pays once.
    Json& progress =
        call.player.record("PlayerQuestBattleProgress", {{"battleId", battleId}, {"difficulty", difficulty}});
    Json stars = Json::parse(call.text("stars"));
    for (size_t i = 0; i < min<size_t>(3, stars.items().size()); i++) {
        string number = to_string(i + 1);
        if (!stars.items()[i].flag() || progress["mission" + number].flag()) continue;
        progress["mission" + number] = true;
        earn(detail["mission_reward" + number].text());
    }

    raiseUnits(call, battleId, detail["unit_exp"].number());
    call.reply["tutorial"] = true;
    call.reply["option"] = 0;
    call.reply["clearedBattleId"] = battleId;
    call.reply["rewards"] = rewards;
    rankUp(call, detail["player_exp"].number());
    addEventPoints(call, battleId, detail["ap"].number() * 10);
    call.player.progress(call.world, "battle_win");
    finishBattle(call, battle);
}

void loseBattle(Call& call) {
    finishBattle(call, runningBattle(call));
}

void skipBattle(Call& call) {
    string battleId = call.text("mapId");
    int64_t runs = call.number("useTicketNum"), difficulty = call.number("difficulty");
    auto& detail = detailOf(call, battleId, difficulty);
    if (runs < 1 || runs > detail["ticket_num"].number() || !isCleared(call, battleId, difficulty))
        throw Refusal{failed};
    call.player.pay(Kind::item, skipTicket, runs, failed);
    call.player.spendStamina(call.world, runs * staminaCost(call, battleId, detail), failed);
    countPlay(call, questOf(battleId), runs);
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
    Json& battle = call.player.account["battle"];
    if (battle["mapId"] != call.asked["mapId"]) throw Refusal{-2};
    call.player.pay(Kind::gem, "", call.world.parameter("HEAL_GEM_NUM"), failed);
    battle["continues"] = battle["continues"].number() + 1;
}

// The game was closed in the middle of a battle and goes on with it.
void resumeBattle(Call& call) {
    constexpr int alreadyOver = -2;
    const Json& battle = call.player.account["battle"];
    if (!battle.isObject()) throw Refusal{call.player.account.has("finished") ? alreadyOver : failed};
    if (battle["arena"].flag() != call.asked["arena"].flag()) throw Refusal{failed};
    if (!call.world.addMap(call.tables, battle["mapId"].text())) throw Refusal{failed};
    if (battle["arena"].flag())
        addRivals(call, battle["rivalId"].text());
    else
        call.world.addEnemies(call.tables, battle["mapId"].text());
    call.reply["battleId"] = battle["id"];
}

} // namespace

const vector<Operation> battleOperations = {
    {"Tutorial/GetScenario", {"scenarioId"}, {}, tellStory},
    {"Quest/StartMidmap", {"midmapId", "difficulty#"}, {}, enterMidmap},
    {"Quest/CheckRelease", {"midmapId"}, {}, releaseQuests},
    {"Quest/StartScenario", {"questId", "battleId", "scenarioId"}, {}, tellStory},
    {"Quest/CompleteScenario", {"questId", "battleId", "scenarioId"}, {}, endBattleStory},
    {"Quest/StartQuestScenario", {"questId", "scenarioId"}, {}, tellStory},
    {"Quest/CompleteQuestScenario", {"questId", "scenarioId"}, {}, endQuestStory},
    {"Quest/RecieveQuestMissionReward", {"questId", "difficulty#", "step#"}, {}, receiveMissionReward},
    {"Quest/GetEnemyDataByBattleId", {"battleId", "difficulty#"}, {}, showEnemies},
    {"Battle/StartBattle", {"mapId", "decks{}", "activeIndex#", "activeArenaIndex#", "difficulty#"}, {"Deck"},
        startBattle},
    {"Battle/SkipBattle", {"mapId", "difficulty#", "useTicketNum#"}, {}, skipBattle},
    {"Battle/UseContinueHeal", {"mapId", "difficulty#"}, {}, continueBattle},
    {"Battle/EndBattle", {"log", "battleId", "difficulty#", "stars"}, {}, winBattle},
    {"Battle/EndBattleLose", {"battleId", "difficulty#"}, {}, loseBattle},
    {"Battle/RepairBattle", {"arena?"}, {}, resumeBattle},
};
