#include "Events.h"
#include "Rankings.h"

namespace {

Json::Array eventBoard(Call& call, const Json& event) {
    const Json* record = call.player.find("EventList", {{"eventId", event["id"]}});
    std::optional<int64_t> own;
    if (record && (*record)["point"].number()) own = (*record)["point"].number();
    return standings(
        call, [](const Json& other) { return other["rank"].number() * 120; }, own);
}

void joinEvent(Call& call) {
    auto& event = call.world.row("events", call.text("eventId"));
    if (!isOpen(event["pre_open"], event["post_open"])) throw Refusal{failed};
    Json& record = call.player.record("EventList", {{"eventId", event["id"]}});
    record["point"] = record["point"].number();
    record["rank"] = record["rank"].number();
}

void showEventRanking(Call& call) {
    Json::Array rows = eventBoard(call, call.world.row("events", call.text("eventId")));
    for (auto& row : rows) row["eventId"] = call.asked["eventId"];
    Json board;
    board["event_ranking"] = Json::array(rows);
    call.reply["rankingList"] = board.write();
}

} // namespace

void rankInEvent(Call& call, const std::string& eventId) {
    call.player.record("EventList", {{"eventId", eventId}})["rank"] =
        placeOn(eventBoard(call, call.world.row("events", eventId)), call);
}

void payEventRankings(Call& call) {
    for (auto& event : call.world.table("events"))
        payRanking(call, event, event["end"], event["rankingReward"], eventBoard);
}

const std::vector<Operation> eventOperations = {
    {"Event/StartEvent", {"eventId"}, {}, joinEvent},
    {"Event/eventrankingBord", {"eventId"}, {}, showEventRanking},
};
