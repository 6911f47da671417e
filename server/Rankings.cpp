/*
 * Ranks the player among the others by points and pays the reward steps that hold their place.
 * placeOn and payPlace read the "index" that standings writes, so they need a finished board.
 */
#include "Rankings.h"
#include "Rewards.h"
#include <algorithm>

Json::Array standings(Call& call, int64_t (*pointsOf)(const Json& other), std::optional<int64_t> own) {
    Json::Array rows;
    auto add = [&](const Json& who, const Json& id, int64_t points) {
        Json row;
        row["userId"] = id.text();
        for (auto field : {"name", "rank", "icon"}) row[field] = who[field];
        row["point"] = points;
        rows.push_back(row);
    };
    for (auto& other : call.world.others["others"].items()) add(other, other["friendId"], pointsOf(other));
    if (own) add(call.player.profile, call.player.account["userId"], *own);
    // The sort is stable and the player was added last, so they stand below others with equal
    // points. Places are not shared: two rows with 50 points get 1 and 2.
    std::ranges::stable_sort(rows, std::greater(), [](const Json& row) { return row["point"].number(); });
    for (size_t i = 0; i < rows.size(); i++) rows[i]["index"] = int(i + 1);
    return rows;
}

int64_t placeOn(const Json::Array& board, Call& call) {
    for (auto& row : board)
        if (row["userId"].text() == call.player.account["userId"].text()) return row["index"].number();
    return 0;
}

void payPlace(Call& call, const Json::Array& board, const Json& track, const std::string& why) {
    const int64_t place = placeOn(board, call);
    // Both bounds belong to the step, and each step that holds the place pays. A player off the
    // board has place 0, below a step that begins at 1.
    for (const Json& step : call.world.rows("step_reward", "id", track.text()))
        if (step["min"].number() <= place && place <= step["max"].number()) presentStep(call, step, why);
}
