/*
 * Counts the points a player wins in events and pays for the place once an event is over. Both
 * ways to a record, recordOf and settleEvents, lead through settle, so points from an ended event
 * are paid and cleared before new ones are added. The end kept in account["eventEnds"] decides
 * whether that moment has come.
 */
#include "Events.h"
#include "Clock.h"
#include "Rankings.h"
#include "Rewards.h"

namespace {

// The others' points follow from their rank: rank 50 has 6,000. Without points of their own the
// player hands none to standings.
Json::Array eventBoard(Call& call, const Json& event) {
    const Json* record = call.player.find("EventList", {{"eventId", event["id"]}});
    std::optional<int64_t> own;
    if (record && (*record)["point"].number()) own = (*record)["point"].number();
    return standings(
        call, [](const Json& other) { return other["rank"].number() * 120; }, own);
}

// The account keeps the end of the event in which a record's points were won.
void settle(Call& call, Json& record) {
    auto& event = call.world.row("events", record["eventId"].text());
    Json& end = call.player.account["eventEnds"][event["id"].text()];
    // Those of older versions have none. Who was here in this event before has won them in it.
    const bool wasHere = readDate(event["start"].text()) <= readDate(call.player.profile["lastLogin"].text());
    if (end.isNull() && wasHere) end = event["end"];
    if (now() <= readDate(end.text())) return;
    end = event["end"];
    // The place follows from the record's points, so it is paid before they are cleared.
    payPlace(call, eventBoard(call, event), event["rankingReward"], event["name"].text());
    beginSteps(call, event["achiveReward"]);
    record["point"] = record["rank"] = 0;
}

Json& recordOf(Call& call, const Json& event) {
    Json& record = call.player.record("EventList", {{"eventId", event["id"]}});
    settle(call, record);
    return record;
}

void joinEvent(Call& call) {
    auto& event = call.world.row("events", call.text("eventId"));
    // Joining goes by pre_open and post_open, while points count between start and end.
    if (!isOpen(event["pre_open"], event["post_open"])) throw Refusal{failed};
    recordOf(call, event);
}

void showEventRanking(Call& call) {
    Json::Array rows = eventBoard(call, call.world.row("events", call.text("eventId")));
    for (auto& row : rows) row["eventId"] = call.asked["eventId"];
    Json board;
    board["event_ranking"] = Json::array(rows);
    call.reply["rankingList"] = board.write();
}

} // namespace

void addEventPoints(Call& call, const std::string& battleId, int64_t points) {
    for (auto& event : call.world.table("events")) {
        // The underscore keeps the map 12 from matching a battle 123_1.
        if (!battleId.starts_with(event["midmapId"].text() + "_") || !isOpen(event["start"], event["end"]))
            continue;
        Json& record = recordOf(call, event);
        record["point"] = record["point"].number() + points;
        // eventBoard reads the points from the player's record, so they must be added first.
        record["rank"] = placeOn(eventBoard(call, event), call);
        call.reply["eventStepReward"] =
            reachSteps(call, event["achiveReward"].text(), record["point"].number(), event["name"].text());
    }
}

void settleEvents(Call& call) {
    for (auto& record : call.player.list("EventList")) settle(call, record);
}

const std::vector<Operation> eventOperations = {
    {"Event/StartEvent", {"eventId"}, {}, joinEvent},
    {"Event/eventrankingBord", {"eventId"}, {}, showEventRanking},
};
