// The operations on friends, missions, presents and the player's profile.
#include "engine/JsonWriter.h"
#include "net/CNetwork.h"
#include "net/operations/JsonText.h"
#include "state/CSaveSupport.h"
#include "state/PlayerRecords.h"

void CNetwork::SearchFriend(const Text& friendId, Gives<Friend> callback) {
    ask("Communication/SearchFriend", {{"friendId", friendId}}, [callback](int, const Reply& reply) {
        // The friend is null when friendData is missing or cannot be read, even if the result is a
        // success. Callers check the pointer as well as the result.
        callback(reply.Int("success"), JsonText::record<CSaveFriend>(reply, "friendData"));
    });
}

void CNetwork::FriendRequest(const Text& friendId, Done callback) {
    ask("Communication/FriendRequest", {{"friendId", friendId}}, REPLY, callback);
}

void CNetwork::ProcessRequest(const CSaveFriend* friend_, Done callback) {
    // Only a friend in the state REQUESTED can be processed. Otherwise nothing is sent and the
    // callback gets -1 at once, before this method returns.
    if (!friend_ || friend_->status != FRIEND_STATUS::REQUESTED) return callback(-1);
    askFriend("Communication/ProcessRequest", *friend_, callback);
}

void CNetwork::CancelRequest(const CSaveFriend* friend_, Done callback) {
    // Only null is turned away here; the status is not checked, unlike in ProcessRequest.
    if (!friend_) return callback(-1);
    askFriend("Communication/CancelRequest", *friend_, callback);
}

void CNetwork::DeleteFriend(const CSaveFriend* friend_, Done callback) {
    if (friend_) askFriend("Communication/DeleteFriend", *friend_, callback);
}

void CNetwork::askFriend(const Text& path, const CSaveFriend& friend_, Done callback) {
    // The action is read from the friend record, not passed as a parameter. Whoever processes,
    // cancels or deletes has to set it on the record first.
    ask(path, {{"friendId", friend_.friendId}, {"actionType", int(friend_.action)}}, REPLY, callback);
}

void CNetwork::GetFriendProfile(int friendId, Gives<int, Friend, Supporters> callback) {
    ask("Communication/GetFriendProfile", {{"friendId", friendId}}, [callback](int, const Reply& reply) {
        CSaveSupportList units;
        // A support list that cannot be read is treated like a missing one: the profile still
        // arrives, with no supporters.
        units.list = JsonText::rows<std::shared_ptr<CSaveSupportUnit>>(reply, "friendsSupportList", "list")
                         .value_or(Supporters());
        // Update works on the list in place, so it has to come after the filling and before the
        // list is handed on.
        units.Update();
        callback(reply.Int("success"), reply.Int("friendStatus"),
            JsonText::record<CSaveFriend>(reply, "friendData"), units.list);
    });
}

void CNetwork::ReceiveMissinoReward(const Text& missionId, Done callback) {
    ask("Mission/ReceiveReward", {{"missionId", missionId}}, REPLY, callback);
}

void CNetwork::ReceiveMissinoRewards(const Texts& missionIds, Done callback) {
    // The ids go as a real JSON array, not as a text that holds one.
    ask("Mission/ReceiveRewards", {{"missionIds", JsonText::list(missionIds)}}, REPLY, callback);
}

void CNetwork::ResetPresent(Done callback) {
    ask("Player/ResetPresent", {}, PIPELINE, callback);
}

void CNetwork::RecievePresent(
    const Texts& ids, engine::Callback<void(std::optional<Rewards>, int)> callback) {
    // Here the ids are written out as JSON first, and the request carries that as a single text.
    // Ids 7 and 9 go as the string ["7","9"].
    engine::JsonWriter list;
    JsonText::list(ids).write(list);
    // The callback takes the list first and the result second, the reverse of the other
    // operations.
    ask("Player/RecievePresent", {{"ids", list.take()}},
        [callback](int result, const Reply& reply) { callback(reply.List<Vel::DataRef>("list"), result); });
}

void CNetwork::recordPresent(Gives<std::vector<std::shared_ptr<CSavePresent>>> callback) {
    ask("Player/recordPresent", {}, [callback](int result, const Reply& reply) {
        using Presents = std::vector<std::shared_ptr<CSavePresent>>;
        // Missing and unreadable records both give an empty list, so only the result tells a
        // failure from an empty history.
        callback(result, JsonText::rows<Presents::value_type>(reply, "record", "list").value_or(Presents()));
    });
}

void CNetwork::addPresentTest(Done callback) {
    ask("Player/addPresentTest", {}, PIPELINE, callback);
}

void CNetwork::ChangeProfile(Vel::DataRef data, Done callback) {
    // The data is already a store, so it goes to RunNetwork as it is. The reply's content is
    // dropped and only the result is passed on.
    RunNetwork("Player/Profile", data, then([callback](int result, Vel::DataRef) { callback(result); }));
}
