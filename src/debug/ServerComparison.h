// Whether the player sees here what the server keeps.
#pragma once

#include <functional>
#include <string>

namespace ServerComparison {

// Asks the server for all player data, and tells in what it differs from the game's: a line for each value
// and record, with "-" for the game's and "+" for the server's. Nothing when they are the same. The game goes
// on with the server's.
void run(std::function<void(std::string differences)> tell);

} // namespace ServerComparison
