#pragma once
#include "Operation.h"

enum class Campaign { stamina = 1, experience, od, money };

// The percentage that an open campaign gives a battle; 100 without one.
int64_t campaignPercent(const World& world, Campaign kind, const std::string& battleId);

// Sends the rewards of a step to the presents. Returns their ids.
std::vector<std::string> presentStep(Call& call, const Json& step, const std::string& why);
// Gives the steps of a reward track that so many points reach for the first time. Returns what to announce: a
// list of {"id": the reward, "message"}. The category is the league in which they were earned; 0 where there
// are none.
Json reachSteps(
    Call& call, const std::string& track, int64_t points, const std::string& why, int64_t category = 0);
// Lets the steps of a track be reached again.
void beginSteps(Call& call, const Json& track);
