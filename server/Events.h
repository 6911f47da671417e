#pragma once
#include "Operation.h"

// Gives the player the place in an event that the points are worth.
void rankInEvent(Call& call, const std::string& eventId);

// Pays the places in events that have ended since, once each.
void payEventRankings(Call& call);
