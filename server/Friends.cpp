/*
 * Keeps the player's friend list, whose other side is the players in the world's data. An entry in
 * PlayerFriendList begins as a request from either side, becomes a friendship when accepted, and
 * is erased when declined, cancelled or ended. Searching and asking share the checks of
 * strangerOf. The answers to the player's own requests come from the clock, in hearAnswers.
 */
#include "Friends.h"
#include "Clock.h"
#include <algorithm>

namespace {

// These numbers stand in the saved records. With requesting the player has asked, with requested
// the other has; deleted is reported for whoever has no entry.
enum Status { friends = 1, deleted, requesting, requested };
// Cancelling and deleting send an actionType too, but answerRequest alone reads it.
enum Action { request = 1, accept, decline, erase_ };

// The other player as a friend record; the status is the one towards the player.
Json relationTo(Call& call, const Json& other) {
    Json record = friendRecord(other);
    Json* known = call.player.find("PlayerFriendList", {{"friendId", other["friendId"]}});
    record["status"] = known ? (*known)["status"] : Json(int(deleted));
    return record;
}

// Open requests, from either side, take up no room in the list.
int64_t friendCount(Call& call) {
    return std::ranges::count_if(call.player.list("PlayerFriendList"),
        [](auto& entry) { return entry["status"].number() == friends; });
}

// What stands against a request for friendship, as the client is told it.
enum Hindrance { none = 1, listFull = -102, alreadyFriends = -103, alreadyAsked = -104, hasAsked = -105 };

// An existing relation is named before a full list, so a friend is reported as such even when
// there is no room left.
Hindrance hindranceTo(Call& call, const Json& other) {
    const Json* known = call.player.find("PlayerFriendList", {{"friendId", other["friendId"]}});
    switch (known ? (*known)["status"].number() : int64_t(deleted)) {
    case friends: return alreadyFriends;
    case requesting: return alreadyAsked;
    case requested: return hasAsked;
    default: return friendCount(call) < call.player.profile["maxFriendNum"].number() ? none : listFull;
    }
}

// Display ids are typed with or without their hyphens.
std::string withoutHyphens(std::string id) {
    std::erase(id, '-');
    return id;
}

// The player behind a display id who can still be asked for friendship.
const Json& strangerOf(Call& call, const std::string& typed) {
    const std::string displayId = withoutHyphens(typed);
    constexpr int self = -2, notFound = -1;
    if (withoutHyphens(call.player.profile["id"].text()) == displayId) throw Refusal{self};
    for (auto& other : call.world.others["others"].items()) {
        if (withoutHyphens(other["displayId"].text()) != displayId) continue;
        // The hindrance becomes the reply's result code, such as -104 for somebody already asked.
        if (int code = hindranceTo(call, other); code != none) throw Refusal{code};
        return other;
    }
    throw Refusal{notFound};
}

void search(Call& call) {
    call.reply["friendData"] = relationTo(call, strangerOf(call, call.text("friendId"))).write();
}

void askFriendship(Call& call) {
    Json record = relationTo(call, strangerOf(call, call.text("friendId")));
    record["status"] = int(requesting);
    // hearAnswers counts the hours until the answer from this date.
    call.player.account["friendsAsked"][record["friendId"].text()] = dateText(now());
    call.player.list("PlayerFriendList").push_back(record);
}

// Whoever asks again, since the reply was lost, finds it done.
void endRelation(Call& call, Status status) {
    const Json* entry = call.player.find("PlayerFriendList", {{"friendId", call.asked["friendId"]}});
    if (!entry) return;
    // Keeps the operations apart: when the other has accepted in the meantime, a late cancellation
    // is refused instead of ending the friendship.
    if ((*entry)["status"].number() != status) throw Refusal{failed};
    std::erase_if(call.player.list("PlayerFriendList"),
        [&](const Json& each) { return each["friendId"] == call.asked["friendId"]; });
}

void answerRequest(Call& call) {
    if (call.number("actionType") == decline) return endRelation(call, requested);
    Json* entry = call.player.find("PlayerFriendList", {{"friendId", call.asked["friendId"]}});
    if (!entry || call.number("actionType") != accept) throw Refusal{failed};
    // Accepting once more succeeds, but must not count as progress twice.
    if ((*entry)["status"].number() == friends) return;
    if ((*entry)["status"].number() != requested ||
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
    // Here a hindrance is only told, not thrown as in strangerOf, so the profiles of friends can
    // be seen too.
    call.reply["friendStatus"] = int(hindranceTo(call, other));
    call.reply["friendData"] = record.write();
    support["list"] = other["units"];
    call.reply["friendsSupportList"] = support.write();
}

} // namespace

// Takes those whose status in the world's data is requested. The hindrance check passes over
// whoever is a friend or has a request open already.
void greetNewcomer(Call& call) {
    for (auto& other : call.world.others["others"].items())
        if (other["status"].number() == requested && hindranceTo(call, other) == none)
            call.player.list("PlayerFriendList").push_back(friendRecord(other));
}

void hearAnswers(Call& call) {
    constexpr int64_t soonest = 1, latest = 24; // hours
    for (auto& entry : call.player.list("PlayerFriendList")) {
        // Friends are counted anew for each entry, since one accepted earlier in this loop may
        // have filled the list. The rest go on waiting until there is room.
        if (entry["status"].number() != requesting ||
            friendCount(call) >= call.player.profile["maxFriendNum"].number())
            continue;
        // The later date is found by comparing texts, which needs a format that sorts by time. An
        // empty text sorts before any date, so startDate wins then.
        const std::string id = entry["friendId"].text();
        // Whom the player had asked before the first login has no date of their own.
        const std::string asked =
            std::max(call.player.account["friendsAsked"][id].text(), call.player.profile["startDate"].text());
        // An hoursAway of 0 counts as 1 and 30 as 24. Asked at 10:00 with 3 hours, the other
        // accepts from 13:00 on.
        const int64_t hours = std::clamp(call.world.other(id)["hoursAway"].number(), soonest, latest);
        if (now() < readDate(asked) + hours * 3600) continue;
        entry["status"] = int(friends);
        call.player.progress(call.world, "friend");
    }
}

// The friend list goes along even when nothing changed, so a client that repeats a request sees
// how it stands.
const std::vector<Operation> friendOperations = {
    {"Communication/SearchFriend", {"friendId"}, {}, search},
    {"Communication/FriendRequest", {"friendId"}, {}, askFriendship},
    {"Communication/ProcessRequest", {"friendId#", "actionType#"}, {"PlayerFriendList"}, answerRequest},
    {"Communication/CancelRequest", {"friendId#", "actionType#"}, {"PlayerFriendList"}, cancelRequest},
    {"Communication/DeleteFriend", {"friendId#", "actionType#"}, {"PlayerFriendList"}, deleteFriend},
    {"Communication/GetFriendProfile", {"friendId#"}, {}, showProfile},
};
