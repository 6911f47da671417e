/*
 * Picks the campaign that applies to a battle and works out the stamina cost under it.
 */
#include "quest/Campaigns.h"

#include "data/CData.h"

#include <cmath>

const CTCampaign* campaignFor(const Rows<CTCampaign>& campaigns, std::string_view battleId) {
    return firstOf(campaigns, [&](const CTCampaign& campaign) {
        const auto applies = [&](const std::string& prefix) {
            // Each id starts with the empty string, so an empty parameter would otherwise match
            // all battles.
            return !prefix.empty() && battleId.starts_with(prefix);
        };
        return (applies(campaign.param1) || applies(campaign.param2) || applies(campaign.param3)) &&
               CData::I()->IsCampaignOpen(campaign.id);
    });
}

int staminaCost(int ap, const CTCampaign* campaign) {
    if (!campaign) return ap;
    // In this order and precision: 25 at 60 % is 16. The screens have to agree.
    const float factor = float(campaign->magnitude) / 100;
    // As a float, 60 / 100 lies just above 0.6, so 25 times it lands just above 15 and is rounded
    // up to 16; exact arithmetic would give 15.
    return int(std::ceil(float(ap) * factor));
}
