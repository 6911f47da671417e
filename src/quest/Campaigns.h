// Campaigns, which change for a while what battles cost and give. One applies to all battles whose ids begin
// with one of its prefixes: a world, a mid map, a quest or one battle.
#pragma once

#include "data/Event.h"
#include "data/Table.h"

#include <string>

// The first of the list that applies to the battle and is still open, or none.
const CTCampaign* campaignFor(const Rows<CTCampaign>& campaigns, std::string_view battleId);

// What a battle costs in stamina, given its own cost. Without a campaign that is it.
int staminaCost(int ap, const CTCampaign* campaign);
