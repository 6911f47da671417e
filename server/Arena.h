#pragma once
#include "Operation.h"

// Sends the units of another player as enemies.
void addRivals(Call& call, const std::string& userId);
