#pragma once
#include "Operation.h"

// Sends the units of another player as enemies.
void addRivals(Call& call, const std::string& userId);

// Pays the places in what has ended since, and lets begin anew what each week or period counts by itself.
void settleArenas(Call& call);
