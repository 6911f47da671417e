/*
 * Hands out mission rewards and the contents of the present box. A received present is resolved
 * into gifts, checked for room, given to the player, copied to the account's received list and
 * taken out of the box. Afterwards refreshPresents brings the descriptions of those left in line
 * with the space that remains.
 */
#include "Operation.h"
#include <algorithm>
#include <utility>

namespace {

void receiveMission(Call& call, const std::string& id) {
    const auto& fresh = call.freshMissions.items();
    if (std::ranges::find(fresh, Json(id)) != fresh.end()) return; // the new day has sent yesterday's reward
    Json* progress = call.player.find("PlayerMission", {{"missionId", id}});
    // Only a cleared mission pays, and only once: isReceived is set before the reward is sent, so
    // the same id again is refused.
    if (!progress || !(*progress)["isCleared"].flag() || (*progress)["isReceived"].flag())
        throw Refusal{failed};
    (*progress)["isReceived"] = true;
    call.player.sendMissionReward(call.world, id);
}

void receiveMissionReward(Call& call) {
    receiveMission(call, call.text("missionId"));
}

void receiveMissionRewards(Call& call) {
    for (auto& id : call.items("missionIds")) receiveMission(call, id.text());
}

struct Gift {
    Kind kind;
    std::string id;
    int64_t count;
};

// One, or what a pack holds.
std::vector<Gift> giftsIn(Call& call, const Json& present) {
    // A pack's contents are multiplied by the number of packs: 2 packs with 3 of an item give 6. A
    // pack inside a pack is handed over unopened.
    const Gift whole{Kind(present["itemType"].number()), present["itemId"].text(), present["num"].number()};
    const Json& item = call.world.row("item", whole.id);
    if (whole.kind != Kind::item || item["type"].number() != packItem) return {whole};
    std::vector<Gift> gifts;
    for (const Json& content : call.world.rows("itemPack", "id", item["value1"].text()))
        gifts.push_back(
            {Kind(content["type"].number()), content["param"].text(), whole.count * content["num"].number()});
    return gifts;
}

// Counts equipment alone, and all of it together: a pack with 3 pieces does not fit into a space
// of 2. A present without equipment fits even when no space is left.
bool isRoomFor(Call& call, const Json& present) {
    int64_t pieces = 0;
    for (const Gift& gift : giftsIn(call, present))
        if (gift.kind == Kind::equipment) pieces += gift.count;
    return pieces == 0 || pieces <= call.player.equipmentSpace(call.world);
}

// As long as there is no room for its equipment, a present says so instead of where it comes from.
void refreshPresents(Call& call) {
    Json& origins = call.player.account["presentOrigins"];
    for (Json& present : call.player.list("PlayerPresentList")) {
        const std::string id = present["presentId"].text();
        const bool fits = isRoomFor(call, present);
        // An entry in origins marks a description as already replaced. Without that test, a second
        // run would save the notice itself as the origin.
        if (fits && origins.has(id)) {
            present["description"] = origins[id];
            origins.erase(id);
        } else if (!fits && !origins.has(id)) {
            origins[id] = std::exchange(present["description"], "装備がいっぱいで受け取れません");
        }
    }
}

void receivePresents(Call& call) {
    call.reply["list"] = Json::array();
    auto& box = call.player.list("PlayerPresentList");
    // The field is a text that holds a JSON list, so it is parsed here.
    Json ids = Json::parse(call.text("ids"));
    for (auto& id : ids.items()) {
        auto present = std::ranges::find_if(
            box, [&](const Json& entry) { return entry["presentId"].text() == id.text(); });
        // Room is checked afresh for each present, after the earlier ones were given. An id that
        // is unknown, or repeated after its present has left the box, is passed over without a
        // refusal.
        if (present == box.end() || !isRoomFor(call, *present)) continue; // it stays in the box
        for (const Gift& gift : giftsIn(call, *present))
            call.player.give(call.world, gift.kind, gift.id, gift.count);
        Json received;
        for (auto field : {"itemId", "itemType", "num"}) received[field] = (*present)[field];
        call.reply["list"].add(received);
        // Copied before the erase, which ends the life of what the iterator points to.
        call.player.account["received"].add(*present);
        box.erase(present);
    }
    refreshPresents(call);
}

void recallPresents(Call& call) {
    Json record;
    record["list"] = Json::array(call.player.account["received"].items());
    // The record goes out as a text containing JSON, not as a nested object.
    call.reply["record"] = record.write();
}

void addTestPresent(Call& call) {
    call.player.addPresent(call.world, Kind::gem, "10000", 100, "テスト用プレゼント");
}

} // namespace

const std::vector<Operation> missionOperations = {
    {"Mission/ReceiveReward", {"missionId"}, {}, receiveMissionReward, paid},
    {"Mission/ReceiveRewards", {"missionIds[]"}, {}, receiveMissionRewards, paid},
    {"Player/ResetPresent", {}, {"PlayerPresentList"}, refreshPresents},
    {"Player/RecievePresent", {"ids"}, {"PlayerPresentList"}, receivePresents, paid},
    {"Player/recordPresent", {}, {}, recallPresents},
    {"Player/addPresentTest", {}, {}, addTestPresent},
};
