// Which addresses the game, and the pages that it shows, may go to.
#pragma once

#include <string>

namespace engine::Address {

// Nothing that the player sends or gets travels in the clear, unless it stays on this machine.
bool isSafe(const std::string& address);

// Whether it leads to this machine.
bool isHere(const std::string& address);

// The server behind it, as "https://name:443"; empty for what names none.
std::string origin(const std::string& address);

} // namespace engine::Address
