/*
 * Leads a player through the first play by one number, profile["tutorial"], which the lesson
 * checks read and finishStage alone changes here. Stages end strictly in order, and the step into
 * the last one brings the greeting. The story and gacha operations only fill the reply.
 */
#include "Tutorial.h"
#include "Friends.h"

namespace {

enum Stage { story1 = 1, battle1, story2, decks, battle2, story3, guidedDraw, drawResult = 9, finished = 99 };

// Only the stage at which the player stands can end: a report that comes twice moves nothing.
void finishStage(Call& call, int64_t stage) {
    Json& now = call.player.profile["tutorial"];
    if (now.number() != stage || stage == finished) return;
    // Stages go up by one, but 7 leads to 9 and 9 to 99, so adding one there would give numbers
    // that no stage has.
    now = stage == guidedDraw ? int64_t(drawResult) : stage == drawResult ? int64_t(finished) : stage + 1;
    if (now.number() == finished) greetNewcomer(call);
}

void recordStage(Call& call) {
    finishStage(call, call.number("finishId"));
}

void tellStory(Call& call) {
    call.reply["scenario"] = call.world.story(call.text("scenarioId"));
    if (call.reply["scenario"].isNull()) throw Refusal{failed};
}

void offerGacha(Call& call) {
    call.reply["gachaId"] = call.world.table("gachaInfo").at(0)["id"];
}

} // namespace

bool isLesson(Call& call, const std::string& battleId) {
    int64_t stage = call.player.profile["tutorial"].number();
    return (stage == battle1 && battleId == "050_010_010_010") ||
           (stage == battle2 && battleId == "050_010_010_020");
}

void finishBattleLesson(Call& call) {
    // This passes the player's own stage, which always matches, so call it only for a battle that
    // isLesson has accepted.
    finishStage(call, call.player.profile["tutorial"].number());
}

bool isDrawLesson(const Call& call) {
    return call.player.profile["tutorial"].number() == guidedDraw;
}

void finishDrawLesson(Call& call) {
    finishStage(call, guidedDraw);
}

const std::vector<Operation> tutorialOperations = {
    {"Tutorial/RecordProgress", {"finishId#"}, {"tutorial"}, recordStage},
    {"Tutorial/GetScenario", {"scenarioId"}, {}, tellStory},
    {"Tutorial/GetGachaData", {}, {}, offerGacha},
};
