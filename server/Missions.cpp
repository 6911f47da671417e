#include "Operation.h"
#include <algorithm>
#include <utility>

namespace {

void receiveMission(Call& call, const std::string& id) {
    const auto& fresh = call.freshMissions.items();
    if (std::ranges::find(fresh, Json(id)) != fresh.end()) return; // the new day has sent yesterday's reward
    Json* progress = call.player.find("PlayerMission", {{"missionId", id}});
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

// As long as there is no room for a piece of equipment, its present says so instead of where it comes from.
void refreshPresents(Call& call) {
    const int64_t space = call.player.equipmentSpace(call.world);
    Json& origins = call.player.account["presentOrigins"];
    for (Json& present : call.player.list("PlayerPresentList")) {
        const std::string id = present["presentId"].text();
        const bool fits =
            Kind(present["itemType"].number()) != Kind::equipment || present["num"].number() <= space;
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
    Json ids = Json::parse(call.text("ids"));
    for (auto& id : ids.items()) {
        auto present = std::ranges::find_if(
            box, [&](const Json& entry) { return entry["presentId"].text() == id.text(); });
        if (present == box.end()) continue;
        Kind kind = Kind((*present)["itemType"].number());
        std::string item = (*present)["itemId"].text();
        int64_t count = (*present)["num"].number();
        // What finds no space stays in the box.
        if (kind == Kind::equipment && count > call.player.equipmentSpace(call.world)) continue;
        auto& master = call.world.row("item", item);
        if (kind == Kind::item && master["type"].number() == packItem)
            for (const Json& content : call.world.rows("itemPack", "id", master["value1"].text()))
                call.player.give(call.world, Kind(content["type"].number()), content["param"].text(),
                    count * content["num"].number());
        else
            call.player.give(call.world, kind, item, count);
        Json received;
        for (auto field : {"itemId", "itemType", "num"}) received[field] = (*present)[field];
        call.reply["list"].add(received);
        call.player.account["received"].add(*present);
        box.erase(present);
    }
    refreshPresents(call);
}

void recallPresents(Call& call) {
    Json record;
    record["list"] = Json::array(call.player.account["received"].items());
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
