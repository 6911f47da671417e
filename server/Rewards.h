#pragma once
#include "Operation.h"

enum class Campaign { stamina = 1, experience, od, money };

// The percentage that an open campaign gives a battle; 100 without one.
int64_t campaignPercent(const World& world, Campaign kind, const std::string& battleId);
bool isOpen(const Json& start, const Json& end);
int64_t functionBit(const std::string& name);
// Refuses what the player has not unlocked yet.
void requireFunction(Call& call, const std::string& name);

// Sends the rewards of a step to the presents. Returns their ids.
std::vector<std::string> presentStep(Call& call, const Json& step, const std::string& why);
// Gives the steps of a reward track that so many points reach for the first time. Returns what to announce: a
// list of {"id": the reward, "message"}.
// The category is the league in which they were earned; 0 where there are none.
Json reachSteps(
    Call& call, const std::string& track, int64_t points, const std::string& why, int64_t category = 0);

// Sends the units of another player as enemies.
void addRivals(Call& call, const std::string& userId);

// Gives the player the place in an event that the points are worth.
void rankInEvent(Call& call, const std::string& eventId);
// Pays the places in events that have ended since, once each.
void payEventRankings(Call& call);
