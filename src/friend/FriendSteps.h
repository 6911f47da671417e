// What two players can do about their friendship. Each step asks the player first, and then the server.
#pragma once

#include "net/CNetwork.h"
#include "state/PlayerRecords.h"

enum class FriendStep { ACCEPT, DECLINE, CANCEL, DELETE };

using FriendRef = std::shared_ptr<CSaveFriend>;

void askForStep(FriendStep step, const FriendRef& friend_, CNetwork::Done done);
// What the player reads when it is done.
void tellOfStep(FriendStep step, const CSaveFriend& friend_);

// Offers friendship to the player with that id; `lastLogin` is how the question says it. Calls back when the
// request has been sent, and tells of a failure by itself.
void askForFriendship(const CSaveFriend& stranger, const std::string& id, const std::string& lastLogin,
    engine::Callback<void()> sent);

// Why a search or a request came to nothing.
void tellRequestError(int result);
