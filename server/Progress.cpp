/*
 * Derives what a player may play next from what they have cleared. Quest state lies in
 * PlayerQuestProgress, where a record means reached and its "clear" flag means finished; battle
 * state lies in PlayerQuestBattleProgress. Checks go from quest to battle: isPlayable asks
 * isQuestOpen first, then walks the quest's battles in order. Clearing goes the other way:
 * markCleared records the battle, works out the quest's flag from its battles, and opens the next
 * difficulty from that flag.
 */
#include "Progress.h"
#include "Clock.h"
#include <algorithm>

namespace {

// Writing the flag back as it was read gives a new record a plain false and keeps a true one, so
// reaching a quest again never undoes its clear.
Json& reach(Call& call, const std::string& questId, int64_t difficulty) {
    Json& record =
        call.player.record("PlayerQuestProgress", {{"questId", questId}, {"difficulty", difficulty}});
    record["clear"] = record["clear"].flag();
    return record;
}

// An empty id and "0" both mean that nothing has to come before. The prerequisite counts only when
// cleared at normal, whatever it has at other difficulties.
bool isPrerequisiteCleared(Call& call, const Json& quest) {
    std::string before = quest["prerequisite"].text();
    return before.empty() || before == "0" ||
           call.player.find(
               "PlayerQuestProgress", {{"questId", before}, {"difficulty", normal}, {"clear", true}});
}

// Quests on a map are reached when the map opens them; those of the quest menu with their prerequisite.
bool isReached(Call& call, const Json& quest, int64_t difficulty) {
    std::string id = World::idOf(quest);
    if (call.player.find("PlayerQuestProgress", {{"questId", id}, {"difficulty", difficulty}})) return true;
    // Without a record only normal can still be reached, and only off the map. A menu quest
    // therefore counts as reached before it has a record; markCleared makes one later.
    return difficulty == normal && !isOnMap(call, id) && isPrerequisiteCleared(call, quest);
}

bool isOnToday(const Json& quest) {
    constexpr int limited = 3;
    const auto isInWindow = [&](const std::string& number) {
        return isOpen(quest["limitedStart" + number], quest["limitedEnd" + number]);
    };
    // Limited quests need just one of three windows and ignore the weekday flags. The others need
    // their single window and the flag of today, so a weekday() of 3 reads "day3".
    if (quest["type"].number() == limited) return isInWindow("1") || isInWindow("2") || isInWindow("3");
    return isOpen(quest["start"], quest["end"]) && quest["day" + std::to_string(weekday())].flag();
}

// The battles of a quest in their order. Stories count at normal difficulty only.
std::vector<std::string> battlesOf(Call& call, const std::string& questId, int64_t difficulty) {
    // The order is that of the battle table, and isPlayable relies on it. Above normal, battles
    // with a scenarioId are left out, so they neither block later battles nor count towards the
    // quest's clear.
    std::vector<std::string> ids;
    for (auto& battle : call.world.table("battle"))
        if (std::string id = World::idOf(battle);
            questOf(id) == questId && (difficulty == normal || battle["scenarioId"].text().empty()))
            ids.push_back(id);
    return ids;
}

// A difficulty opens only when battleDetail has a row for it: after normal, a row of difficulty 2.
// The underscore keeps quest "1_2" from matching "1_20_1". Several matching rows lead to the same
// record.
void openNextDifficulty(Call& call, const std::string& questId, int64_t difficulty) {
    for (auto& detail : call.world.table("battleDetail"))
        if (World::idOf(detail).starts_with(questId + "_") && detail["difficulty"].number() == difficulty + 1)
            reach(call, questId, difficulty + 1);
}

// The bits are added with OR, so functions released earlier stay. A name that functionBit does not
// know adds 0 and changes nothing.
void releaseFunctions(Call& call, const std::string& battleId) {
    Json& released = call.player.profile["releasedFunction"];
    for (auto& function : call.world.table("functionRelease"))
        if (function["battleId"].text() == battleId)
            released = released.number() | functionBit(function["id"].text());
}

} // namespace

// Cuts the last part off: "1_2_3" becomes "1_2". An id without an underscore comes back whole.
std::string questOf(const std::string& battleId) {
    return battleId.substr(0, battleId.rfind('_'));
}
std::string midmapOf(const std::string& questId) {
    return questOf(questId);
}

bool isCleared(Call& call, const std::string& battleId, int64_t difficulty) {
    return call.player.find(
        "PlayerQuestBattleProgress", {{"battleId", battleId}, {"difficulty", difficulty}, {"isClear", true}});
}

bool isOnMap(Call& call, const std::string& questId) {
    constexpr int map = 2;
    return call.world.row("midmap", midmapOf(questId))["type"].number() == map;
}

bool isQuestOpen(Call& call, const std::string& questId, int64_t difficulty) {
    constexpr int lesson = 0, arena = 7; // these have ways in of their own
    auto& quest = call.world.row("quest", questId);
    int64_t type = quest["type"].number();
    return quest.isObject() && type != lesson && type != arena && isOnToday(quest) &&
           isReached(call, quest, difficulty);
}

bool isPlayable(Call& call, const std::string& battleId, int64_t difficulty) {
    if (!isQuestOpen(call, questOf(battleId), difficulty)) return false;
    // With battles A, B and C and only A cleared, A and B are playable, but the walk stops at B
    // before it comes to C. Cleared battles can be played again. A battle that is not in the list
    // ends at the final false.
    for (auto& id : battlesOf(call, questOf(battleId), difficulty)) {
        if (id == battleId) return true;
        if (!isCleared(call, id, difficulty)) return false;
    }
    return false;
}

void markCleared(Call& call, const std::string& battleId, int64_t difficulty) {
    std::string questId = questOf(battleId);
    // Has to be read before the record is marked below; afterwards no clear would look like the
    // first.
    bool first = !isCleared(call, battleId, difficulty);
    call.player.record(
        "PlayerQuestBattleProgress", {{"battleId", battleId}, {"difficulty", difficulty}})["isClear"] = true;
    if (first && difficulty == normal) releaseFunctions(call, battleId);

    Json& quest = reach(call, questId, difficulty);
    // The battle marked above is already counted here, so the last one completes the quest. Once
    // the flag is set, this stays false on replays.
    bool firstQuest =
        !quest["clear"].flag() && std::ranges::all_of(battlesOf(call, questId, difficulty),
                                      [&](auto& id) { return isCleared(call, id, difficulty); });
    if (firstQuest) quest["clear"] = true;
    // Tests the flag and not firstQuest, so a replay also opens a difficulty whose rows came after
    // the first clear.
    if (quest["clear"].flag()) openNextDifficulty(call, questId, difficulty);
    call.reply["isBattleCleared"] = int(first);
    call.reply["isQuestCleared"] = int(firstQuest);
}

void markStoryCleared(Call& call, const std::string& questId) {
    reach(call, questId, normal)["clear"] = true;
}

void openNewDifficulties(Call& call) {
    // A copy, because reach may add records to the player's list while the loop runs. Records
    // added in this pass are not visited.
    const Json::Array quests = call.player.list("PlayerQuestProgress");
    for (const Json& quest : quests)
        if (quest["clear"].flag())
            openNextDifficulty(call, quest["questId"].text(), quest["difficulty"].number());
}

Json openQuests(Call& call, const std::string& midmapId) {
    Json opened = Json::array();
    for (auto& quest : call.world.table("quest")) {
        std::string id = World::idOf(quest);
        if (midmapOf(id) != midmapId || !isPrerequisiteCleared(call, quest) ||
            call.player.find("PlayerQuestProgress", {{"questId", id}, {"difficulty", normal}}))
            continue;
        // The new record is not cleared, so a quest that has this one as its prerequisite stays
        // closed in the same pass.
        reach(call, id, normal);
        opened.add(id);
    }
    return opened;
}

// The bit follows from the place in the list: DAILY_QUEST is 1, SKILL 2, MYSTERY 4, up to ARENA
// with 64. The profile stores these bits, so reordering the names would change what stored values
// mean; new names belong at the end.
int64_t functionBit(const std::string& name) {
    int64_t bit = 1;
    for (auto function :
        {"DAILY_QUEST", "SKILL", "MYSTERY", "EVOLUTION", "EQUIP_REINFORCE", "REINFORCE", "ARENA"}) {
        if (name == function) return bit;
        bit *= 2;
    }
    return 0;
}

void requireFunction(Call& call, const std::string& name) {
    // An unknown name has the bit 0, which no profile can match, so it is refused too.
    if (!(call.player.profile["releasedFunction"].number() & functionBit(name))) throw Refusal{failed};
}
