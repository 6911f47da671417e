#pragma once
#include "Operation.h"
#include <mutex>

// Carries out operations for the players whose data lies in a folder, one file a player.
class Game {
public:
    Game(World& world, const std::filesystem::path& state);

    // The reply to a request. The identity is the one whose key opened it.
    Json run(const std::string& path, const std::string& identity, const Json& asked);

private:
    World& world_;
    const std::filesystem::path folder_;
    std::mutex lock_;

    Json carryOut(const Operation& operation, Player& player, const Json& asked) const;
    Json makeUser();
    Json transferUser(const Json& asked);
    std::vector<Player> players() const;
    bool isDelivered(const std::string& orderId) const;
    std::filesystem::path fileOf(int64_t userId) const;
    // Throws when the disk refuses; the player's file then stays as it was.
    void save(const Player& player) const;
};
