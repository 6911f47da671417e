// The operations on friends, missions, presents and the player's profile.
#include "net/CNetwork.h"
#include "state/CSaveSupport.h"
#include "state/PlayerRecords.h"
#include "toolkit/JsonWriter.h"
#include "toolkit/RecordMapper.h"

namespace {

// A record that a reply carries as JSON text; none when it is missing.
template <class Record>
std::shared_ptr<Record> recordIn(const CNetwork::Reply& reply, std::string_view key) {
    if (!reply.contains(key)) return nullptr;
    auto record = Vel::readRecord<Record>(reply.String(key));
    return record ? std::make_shared<Record>(std::move(*record)) : nullptr;
}

// The records of a list that a reply carries as JSON text, {"list": [...]}; empty when it is missing.
template <class Record>
std::vector<std::shared_ptr<Record>> recordsIn(const CNetwork::Reply& reply, std::string_view key) {
    std::vector<std::shared_ptr<Record>> records;
    if (!reply.contains(key)) return records;
    if (auto rows = Vel::readRows<Record>(reply.String(key), "list"))
        for (Record& row : *rows) records.push_back(std::make_shared<Record>(std::move(row)));
    return records;
}

} // namespace

void CNetwork::SearchFriend(const Text& friendId, Gives<Friend> callback) {
    ask("Communication/SearchFriend", {{"friendId", friendId}}, [callback](int, const Reply& reply) {
        callback(reply.Int("success"), recordIn<CSaveFriend>(reply, "friendData"));
    });
}

void CNetwork::FriendRequest(const Text& friendId, Done callback) {
    ask("Communication/FriendRequest", {{"friendId", friendId}}, REPLY, callback);
}

void CNetwork::ProcessRequest(const CSaveFriend* friend_, Done callback) {
    if (!friend_ || friend_->status != FRIEND_STATUS::REQUESTED) return callback(-1);
    askFriend("Communication/ProcessRequest", *friend_, callback);
}

void CNetwork::CancelRequest(const CSaveFriend* friend_, Done callback) {
    if (!friend_) return callback(-1);
    askFriend("Communication/CancelRequest", *friend_, callback);
}

void CNetwork::DeleteFriend(const CSaveFriend* friend_, Done callback) {
    if (friend_) askFriend("Communication/DeleteFriend", *friend_, callback);
}

void CNetwork::askFriend(const Text& path, const CSaveFriend& friend_, Done callback) {
    ask(path, {{"friendId", friend_.friendId}, {"actionType", int(friend_.action)}}, REPLY, callback);
}

void CNetwork::GetFriendProfile(int friendId, Gives<int, Friend, Supporters> callback) {
    ask("Communication/GetFriendProfile", {{"friendId", friendId}}, [callback](int, const Reply& reply) {
        CSaveSupportList units;
        units.list = recordsIn<CSaveSupportUnit>(reply, "friendsSupportList");
        units.Update();
        callback(reply.Int("success"), reply.Int("friendStatus"), recordIn<CSaveFriend>(reply, "friendData"),
                 units.list);
    });
}

void CNetwork::ReceiveMissinoReward(const Text& missionId, Done callback) {
    ask("Mission/ReceiveReward", {{"missionId", missionId}}, REPLY, callback);
}

void CNetwork::ReceiveMissinoRewards(const Texts& missionIds, Done callback) {
    ask("Mission/ReceiveRewards", {{"missionIds", Vel::Value::List(missionIds.begin(), missionIds.end())}},
        REPLY, callback);
}

void CNetwork::ResetPresent(Done callback) {
    ask("Player/ResetPresent", {}, PIPELINE, callback);
}

void CNetwork::RecievePresent(const Texts& ids,
                              engine::Callback<void(std::optional<Rewards>, int)> callback) {
    Vel::JsonWriter list;
    list.openArray();
    for (const Text& id : ids) list.value(id);
    list.closeArray();
    ask("Player/RecievePresent", {{"ids", list.take()}},
        [callback](int result, const Reply& reply) { callback(reply.List<Vel::DataRef>("list"), result); });
}

void CNetwork::recordPresent(Gives<std::vector<std::shared_ptr<CSavePresent>>> callback) {
    ask("Player/recordPresent", {}, [callback](int result, const Reply& reply) {
        callback(result, recordsIn<CSavePresent>(reply, "record"));
    });
}

void CNetwork::addPresentTest(Done callback) {
    ask("Player/addPresentTest", {}, PIPELINE, callback);
}

void CNetwork::ChangeProfile(Vel::DataRef data, Done callback) {
    RunNetwork("Player/Profile", data, {this, [callback](int result, Vel::DataRef) { callback(result); }});
}
