// The boards on which players stand by their points: those of ranking arenas and of events.
#pragma once
#include "Operation.h"
#include <optional>

// Everyone by points. The player stands there only with `own` points.
Json::Array standings(Call& call, int64_t (*pointsOf)(const Json& other), std::optional<int64_t> own);

// The player's place on a board; 0 when they are not on it.
int64_t placeOn(const Json::Array& board, Call& call);

// Sends what the player's place on a board is worth to the presents.
void payPlace(Call& call, const Json::Array& board, const Json& track, const std::string& why);
