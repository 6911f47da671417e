// The settings of this build: addresses, and keys that it shares with the game server. They stand in
// resources/settings.json. The environment or the command line can override them for a run:
//
//     GAME_networkUrl=http://127.0.0.1:9000/ game
//     game --networkUrl http://127.0.0.1:9000/
#pragma once

#include <span>
#include <string>
#include <string_view>

namespace engine::Settings {

// Takes "--name value" for every name that the file has, and leaves the rest to others.
void readCommandLine(std::span<const char* const> arguments);

// Throws when no such setting exists: every build has all of them.
const std::string& text(std::string_view name);

} // namespace engine::Settings
