#pragma once
#include "Operation.h"

// Sends the units of another player as enemies.
void addRivals(Call& call, const std::string& userId);

// Pays the rankings that have ended, and begins the counts of a new week or period at 0.
void settleArenas(Call& call);
