/*
 * Answers the quest requests around the battles: entering a map, opening its quests, telling
 * stories, paying mission rewards and showing enemies. The table at the end ties each request to
 * its fields, the player data that goes back and its handler. The handlers that end a story run
 * the one that starts it first, so the same checks hold for both before progress is marked.
 */
#include "Progress.h"
#include <algorithm>

namespace {

void enterMidmap(Call& call) {
    call.player.profile["activeMap"] = call.text("midmapId");
}

// Tells the ids of the quests that it opens once. The player's figure walks to the last of them.
void releaseQuests(Call& call) {
    // Opening also makes the records, so the same request a second time finds nothing new: the
    // list is empty and "lastQuestId" stays where it was.
    const Json opened = openQuests(call, call.text("midmapId"));
    if (!opened.items().empty()) call.player.profile["lastQuestId"] = opened.items().back();
    call.reply["new"] = opened.write();
}

// Sends the story of a battle or a quest, when it is the row's and can be played.
void tellStory(Call& call, const Json& row, bool isOpen) {
    Json story = call.world.story(call.text("scenarioId"));
    // Comparing with the row's own scenarioId keeps a request from naming an open quest and asking
    // for the story of another one.
    if (!isOpen || story.isNull() || row["scenarioId"] != call.asked["scenarioId"]) throw Refusal{failed};
    call.reply["scenario"] = story;
}

void startBattleStory(Call& call) {
    std::string battleId = call.text("battleId");
    tellStory(call, call.world.row("battle", battleId), isPlayable(call, battleId, normal));
}

void endBattleStory(Call& call) {
    // A refusal is thrown from here, before anything is marked as cleared.
    startBattleStory(call);
    markCleared(call, call.text("battleId"), normal);
    call.reply["ClearedId"] = call.text("battleId");
}

void startQuestStory(Call& call) {
    std::string questId = call.text("questId");
    tellStory(call, call.world.row("quest", questId), isQuestOpen(call, questId, normal));
}

void endQuestStory(Call& call) {
    startQuestStory(call);
    markStoryCleared(call, call.text("questId"));
}

void receiveQuestReward(Call& call) {
    std::string questId = call.text("questId");
    int64_t step = call.number("step"), achieved = 0;
    auto& rewards = call.world.row("questMissionReward", questId + "_" + call.text("difficulty"));
    // Counts the missions achieved over the battles of this quest at the asked difficulty, up to
    // three for each battle.
    for (auto& battle : call.player.list("PlayerQuestBattleProgress"))
        if (questOf(battle["battleId"].text()) == questId && battle["difficulty"] == call.asked["difficulty"])
            for (auto mission : {"mission1", "mission2", "mission3"}) achieved += battle[mission].flag();
    // The step chooses the columns: step 2 reads "achieve2" and "reward2". If "achieve2" is 6, two
    // battles with all three missions are enough.
    int64_t needed = rewards["achieve" + std::to_string(step)].number();
    auto& reward = call.world.row("reward", rewards["reward" + std::to_string(step)].text());
    // The same fields look for an earlier payment and record this one, so each step pays once for
    // a quest and difficulty.
    std::initializer_list<std::pair<const char*, Json>> record = {
        {"questId", questId}, {"difficulty", call.asked["difficulty"]}, {"step", step}};
    // A needed count of 0 is refused by itself; otherwise such a step would be reached with no
    // mission at all.
    if (!needed || achieved < needed || reward.isNull() || call.player.find("PlayerQuestMission", record))
        throw Refusal{failed};
    call.player.record("PlayerQuestMission", record);
    call.player.addPresent(call.world, Kind(reward["type"].number()), reward["param"].text(),
        reward["num"].number(), "オプション報酬");
    call.reply["rewardItemId"] = reward["id"];
}

void showEnemies(Call& call) {
    call.world.addEnemies(call.tables, call.text("battleId"));
}

} // namespace

const std::vector<Operation> questOperations = {
    {"Quest/StartMidmap", {"midmapId", "difficulty#"}, {}, enterMidmap},
    {"Quest/CheckRelease", {"midmapId"}, questProgress, releaseQuests},
    {"Quest/StartScenario", {"questId", "battleId", "scenarioId"}, {}, startBattleStory},
    {"Quest/CompleteScenario", {"questId", "battleId", "scenarioId"}, questProgress, endBattleStory},
    {"Quest/StartQuestScenario", {"questId", "scenarioId"}, {}, startQuestStory},
    {"Quest/CompleteQuestScenario", {"questId", "scenarioId"}, questProgress, endQuestStory},
    {"Quest/RecieveQuestMissionReward", {"questId", "difficulty#", "step#"}, {}, receiveQuestReward, paid},
    {"Quest/GetEnemyDataByBattleId", {"battleId", "difficulty#"}, {}, showEnemies},
};
