#pragma once
#include "Operation.h"

// Event quests bring points, and with them a place and the steps of the event's rewards.
void addEventPoints(Call& call, const std::string& battleId, int64_t points);

// Pays the player's places in events that have ended since. Their points begin anew.
void settleEvents(Call& call);
