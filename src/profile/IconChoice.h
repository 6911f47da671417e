// The pictures that a player may show to others: those of the units that the player has, and of keepsakes.
#pragma once

#include "engine/Callback.h"

#include <string>
#include <vector>

// Sorted by id. Units that have grown to the end also offer what they looked like at first.
std::vector<std::string> ownedIcons();

// Shows them, the worn one marked. Calls back with the chosen one, unless it is worn already.
void chooseIcon(const std::string& worn, engine::Callback<void(std::string)> chosen);
