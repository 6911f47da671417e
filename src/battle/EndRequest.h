// A request that must not be lost: with the small loading view, and asked again as often as the player wants.
#pragma once

#include "engine/Callback.h"

#include <functional>

namespace EndRequest {

// Sends it. `send` calls back with the result code; `isUsable` tells whether there is a reply. Without one
// the player chooses to try again or to leave.
void send(engine::Living& owner, std::function<void(engine::Callback<void(int)>)> send,
    std::function<bool(int)> isUsable, engine::Callback<void(int)> answered, engine::Callback<void()> left);

} // namespace EndRequest
