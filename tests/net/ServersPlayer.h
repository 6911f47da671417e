// The player's data as the local server has it, held against what the game has.
#pragma once

#include "engine/Json.h"

#include <filesystem>
#include <string>

class ServersPlayer {
public:
    // The newest state of the one player of the server whose data lies there.
    explicit ServersPlayer(const std::filesystem::path& server);

    const engine::Json& profile() const { return state_["profile"]; }
    // A record by the value of its first field; null when there is none.
    const engine::Json& record(const char* list, const std::string& id) const;

    // Every value that the game has otherwise, a line each; empty when all are the same.
    std::string differences() const;

private:
    engine::Json state_;
};
