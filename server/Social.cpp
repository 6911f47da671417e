/*
 * Handles friendships, mission rewards, the present box and the profile. A friendship is a record
 * in PlayerFriendList that moves by its status: askFriendship adds it as requesting, answerRequest
 * turns a requested one into friends, and endRelation removes it. Mission rewards go to the
 * present box; receivePresents gives them to the player and keeps a copy in the account's
 * "received", which recallPresents sends.
 */
#include "Clock.h"
#include "Operation.h"
#include <algorithm>

namespace {

constexpr int failed = -1;
// Seen from the player: requesting means they asked the other, requested means the other asked
// them. relationTo also reports deleted for someone with no record at all.
enum Status { friends = 1, deleted, requesting, requested };
enum Action { request = 1, accept, decline, erase_ };

// The other player as a friend record; the status is the one towards the player.
Json relationTo(Call& call, const Json& other) {
    Json record = friendRecord(other);
    Json* known = call.player.find("PlayerFriendList", {{"friendId", other["friendId"]}});
    record["status"] = known ? (*known)["status"] : Json(int(deleted));
    return record;
}

// Only confirmed friends take up room; requests that are still open do not count towards the
// maximum.
int64_t friendCount(Call& call) {
    return std::ranges::count_if(call.player.list("PlayerFriendList"),
        [](auto& entry) { return entry["status"].number() == friends; });
}

// The player behind a display id who can still be asked for friendship.
const Json& strangerOf(Call& call, const std::string& displayId) {
    constexpr int self = -2, notFound = -1, listFull = -102, alreadyFriends = -103, alreadyAsked = -104,
                  hasAsked = -105;
    if (call.player.profile["id"].text() == displayId) throw Refusal{self};
    for (auto& other : call.world.others["others"].items()) {
        if (other["displayId"].text() != displayId) continue;
        // Each status that stands in the way has its own code. A record with another status, such
        // as deleted, leaves the switch and the player can be asked again.
        if (Json* known = call.player.find("PlayerFriendList", {{"friendId", other["friendId"]}}))
            switch ((*known)["status"].number()) {
            case friends: throw Refusal{alreadyFriends};
            case requesting: throw Refusal{alreadyAsked};
            case requested: throw Refusal{hasAsked};
            }
        // Tested after the relation, so a player with a full list who looks for a friend hears
        // that they are friends already, not that the list is full.
        if (friendCount(call) >= call.player.profile["maxFriendNum"].number()) throw Refusal{listFull};
        return other;
    }
    throw Refusal{notFound};
}

void search(Call& call) {
    // Goes through strangerOf, so a search finds just those who can be asked and gives the same
    // refusals as asking.
    call.reply["friendData"] = relationTo(call, strangerOf(call, call.text("friendId"))).write();
}

void askFriendship(Call& call) {
    Json record = relationTo(call, strangerOf(call, call.text("friendId")));
    // relationTo has filled in the status so far, which must be replaced before the record is
    // stored.
    record["status"] = int(requesting);
    call.player.list("PlayerFriendList").push_back(record);
}

// Id and status both have to match, so cancelling a request cannot remove a friend, and deleting a
// friend cannot remove a request. When nothing was erased, the request is refused.
void endRelation(Call& call, Status status) {
    if (!std::erase_if(call.player.list("PlayerFriendList"), [&](const Json& entry) {
            return entry["friendId"] == call.asked["friendId"] && entry["status"].number() == status;
        }))
        throw Refusal{failed};
}

void answerRequest(Call& call) {
    // Declining removes the record instead of marking it. It returns before the test of the friend
    // count, so a player with a full list can still decline.
    if (call.number("actionType") == decline) return endRelation(call, requested);
    // Looks for a request made by the other side; one that the player sent cannot be accepted by
    // the player.
    Json* entry = call.player.find(
        "PlayerFriendList", {{"friendId", call.asked["friendId"]}, {"status", int(requested)}});
    if (!entry || call.number("actionType") != accept ||
        friendCount(call) >= call.player.profile["maxFriendNum"].number())
        throw Refusal{failed};
    (*entry)["status"] = int(friends);
    call.player.progress(call.world, "friend");
}

void cancelRequest(Call& call) {
    endRelation(call, requesting);
}
void deleteFriend(Call& call) {
    endRelation(call, friends);
}

void showProfile(Call& call) {
    auto& other = call.world.other(call.asked["friendId"].text());
    if (!other.isObject()) throw Refusal{failed};
    Json record = relationTo(call, other), support;
    call.reply["friendStatus"] = record["status"];
    call.reply["friendData"] = record.write();
    support["list"] = other["units"];
    call.reply["friendsSupportList"] = support.write();
}

void receiveMission(Call& call, const std::string& id) {
    Json* progress = call.player.find("PlayerMission", {{"missionId", id}});
    // A mission pays when it is cleared and not yet received. The mark set below makes a second
    // request for it fail here.
    if (!progress || !(*progress)["isCleared"].flag() || (*progress)["isReceived"].flag())
        throw Refusal{failed};
    (*progress)["isReceived"] = true;
    auto& mission = call.world.row("mission", id);
    call.player.addPresent(call.world, Kind(mission["itemType"].number()), mission["itemId"].text(),
        mission["itemNum"].number(), "ミッション「" + mission["name"].text() + "」達成報酬");
}

void receiveMissionReward(Call& call) {
    receiveMission(call, call.text("missionId"));
}

void receiveMissionRewards(Call& call) {
    // Each id goes through the same checks, and the first one that fails ends the whole request
    // with its refusal.
    for (auto& id : call.items("missionIds")) receiveMission(call, id.text());
}

// Has nothing to do itself: the table names PlayerPresentList as the data to send back, and that
// is the answer.
void refreshPresents(Call&) {}

void receivePresents(Call& call) {
    constexpr int64_t itemPack = 4;
    // The result is dropped; the call is there so that the reply has its "list" even when no
    // present is taken.
    call.reply["list"].items();
    auto& box = call.player.list("PlayerPresentList");
    Json ids = Json::parse(call.text("ids"));
    for (auto& id : ids.items()) {
        auto present = std::ranges::find_if(
            box, [&](const Json& entry) { return entry["presentId"].text() == id.text(); });
        // An id that is not in the box is passed over and not refused. That also covers an id
        // named twice, since the first time has removed the present.
        if (present == box.end()) continue;
        Kind kind = Kind((*present)["itemType"].number());
        std::string item = (*present)["itemId"].text();
        int64_t count = (*present)["num"].number();
        // What finds no space stays in the box.
        if (kind == Kind::equipment && count > call.player.equipmentSpace(call.world)) continue;
        auto& master = call.world.row("item", item);
        // A pack is opened on the spot and its contents are multiplied by the number of packs: 2
        // packs that hold 3 of something give 6.
        if (kind == Kind::item && master["type"].number() == itemPack)
            for (auto content : call.world.rows("itemPack", "id", master["value1"].text()))
                call.player.give(call.world, Kind((*content)["type"].number()), (*content)["param"].text(),
                    count * (*content)["num"].number());
        else
            call.player.give(call.world, kind, item, count);
        Json received;
        for (auto field : {"itemId", "itemType", "num"}) received[field] = (*present)[field];
        call.reply["list"].add(received);
        // Has to come before the erase, which ends the life of the iterator. The next id searches
        // the box anew, so no old iterator is used again.
        call.player.account["received"].add(*present);
        box.erase(present);
    }
}

void recallPresents(Call& call) {
    Json record;
    record["list"] = Json::array(call.player.account["received"].items());
    call.reply["record"] = record.write();
}

void addTestPresent(Call& call) {
    call.player.addPresent(call.world, Kind::gem, "10000", 100, "テスト用プレゼント");
}

void changeProfile(Call& call) {
    constexpr int forbiddenWord = -1, badText = -2;
    for (auto [field, longest] : {std::pair("name", 10), std::pair("message", 40)}) {
        // A field that was not sent keeps its value, so name and message can be changed
        // separately.
        if (!call.asked.has(field)) continue;
        std::string text = call.text(field);
        // Counts characters, not bytes: in UTF-8 the bytes after a character's first have the form
        // 10xxxxxx and are left out. "管理者" has nine bytes and counts as three.
        auto letters = std::ranges::count_if(text, [](char c) { return (c & 0xC0) != 0x80; });
        // The name must not be empty, but the message may be. The field is compared as a
        // std::string so that the text is compared and not two pointers.
        if (letters > longest || (text.empty() && field == std::string("name"))) throw Refusal{badText};
        // The words are looked for anywhere in the text, in the message as well as in the name.
        for (auto word : {"運営", "管理者"})
            if (text.find(word) != std::string::npos) throw Refusal{forbiddenWord};
        call.player.profile[field] = text;
    }
    if (call.asked.has("icon")) call.player.profile["icon"] = call.asked["icon"];
}

} // namespace

const std::vector<Operation> socialOperations = {
    {"Communication/SearchFriend", {"friendId"}, {}, search},
    {"Communication/FriendRequest", {"friendId"}, {}, askFriendship},
    {"Communication/ProcessRequest", {"friendId#", "actionType#"}, {"PlayerFriendList"}, answerRequest},
    {"Communication/CancelRequest", {"friendId#", "actionType#"}, {"PlayerFriendList"}, cancelRequest},
    {"Communication/DeleteFriend", {"friendId#", "actionType#"}, {"PlayerFriendList"}, deleteFriend},
    {"Communication/GetFriendProfile", {"friendId#"}, {}, showProfile},
    {"Mission/ReceiveReward", {"missionId"}, {}, receiveMissionReward},
    {"Mission/ReceiveRewards", {"missionIds[]"}, {}, receiveMissionRewards},
    {"Player/ResetPresent", {}, {"PlayerPresentList"}, refreshPresents},
    {"Player/RecievePresent", {"ids"}, {"PlayerPresentList"}, receivePresents},
    {"Player/recordPresent", {}, {}, recallPresents},
    {"Player/addPresentTest", {}, {}, addTestPresent},
    {"Player/Profile", {}, {"name", "message", "icon"}, changeProfile},
};
