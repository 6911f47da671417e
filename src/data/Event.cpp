/*
 * Keeps the dates of events, banners and campaigns as values and answers which of them are open.
 * The afterRead methods turn the date texts of a row into date values, and the isOpen overloads
 * hand those values to CData::IsOpen. A row must therefore have been through afterRead before a
 * query for open rows can judge it. The queries read the shared tables and hand out pointers to
 * rows in them.
 */
#include "data/Event.h"

#include "data/CData.h"
#include "data/MasterTables.h"
#include "data/Period.h"

// The texts and the dates differ by spelling alone: start is the text from the table, Start the
// date that isOpen reads.
void CTEvent::afterRead() {
    Start = dateOrNow(start);
    End = dateOrNow(end);
    PreOpen = dateOrNow(pre_open);
    PostOpen = dateOrNow(post_open);
}

void CTBanner::afterRead() {
    start_time = dateOrNow(start);
    end_time = dateOrNow(end);
    Action = engine::enumValue<GLOBAL_ACTION>(action, engine::Case::Ignored);
}

void CTCampaign::afterRead() {
    start_time = dateOrNow(start);
    end_time = dateOrNow(end);
}

// --- events ---

namespace {

// The flag swaps the period instead of widening it: with it, Start and End play no part.
bool isOpen(const CTEvent& event, bool alsoPrePost) {
    return alsoPrePost ? CData::IsOpen(event.PreOpen, event.PostOpen) : CData::IsOpen(event.Start, event.End);
}
bool isOpen(const CTBanner& banner) {
    return CData::IsOpen(banner.start_time, banner.end_time);
}
bool isOpen(const CTCampaign& campaign) {
    return CData::IsOpen(campaign.start_time, campaign.end_time);
}

} // namespace

const CTEvent* CData::getEventData(std::string_view eventId) const {
    return tables_->m_eventList.find(eventId);
}

// A known id settles the answer: if that event is closed the result is null, and no other event
// takes its place. An id that no row has leads to the first open event, so a caller who needs one
// certain event must compare the id of the result.
const CTEvent* CData::GetOpenEvent(std::string_view eventId, bool incluedePrePost) const {
    if (const CTEvent* event = getEventData(eventId))
        return isOpen(*event, incluedePrePost) ? event : nullptr;
    return tables_->m_eventList.first([&](const CTEvent& event) { return isOpen(event, incluedePrePost); });
}

Rows<CTEvent> CData::GetOpenEvents(bool incluedePrePost) const {
    return tables_->m_eventList.select([&](const CTEvent& event) { return isOpen(event, incluedePrePost); });
}

// The pages keep the order in which the table's group holds them; seq is not looked at here.
std::vector<std::string> CData::GetEventTutorialImageNames(
    std::string_view eventId, EVENT_TUTORIAL_POS place) const {
    std::vector<std::string> names;
    for (const CTEventTutorial* page : tables_->m_eventTutorialList.find(eventId))
        if (page->place == place) names.push_back(page->name);
    return names;
}

// The event need not be open. When several share a mid map, the first one found gives the id.
std::optional<std::string> CData::GetEventId(std::string_view midmapId) const {
    const CTEvent* event =
        tables_->m_eventList.first([&](const CTEvent& each) { return each.midmapId == midmapId; });
    if (!event) return std::nullopt;
    return event->id;
}

// The text is empty for an unknown event as well as for one without an item, so callers can't tell
// the two apart.
std::string CData::GetEventItemId(std::string_view eventId) const {
    const CTEvent* event = getEventData(eventId);
    return event ? event->itemId : "";
}

// --- banners ---

Rows<CTBanner> CData::GetBannerList() const {
    return tables_->m_Banner.select([](const CTBanner&) { return true; });
}

// Includes closed banners; GetActiveBannerList is the one that looks at the dates.
Rows<CTBanner> CData::GetBannerList(BANNER_TYPE type) const {
    return tables_->m_Banner.select([&](const CTBanner& banner) { return banner.type == type; });
}

Rows<CTBanner> CData::GetActiveBannerList(BANNER_TYPE type) const {
    return tables_->m_Banner.select(
        [&](const CTBanner& banner) { return banner.type == type && isOpen(banner); });
}

// --- campaigns ---

Rows<CTCampaign> CData::GetCampaingData(CAMPAIGN_TYPE type) const {
    return tables_->m_Campaign.select(
        [&](const CTCampaign& campaign) { return campaign.type == type && isOpen(campaign); });
}

// An unknown id counts as closed.
bool CData::IsCampaignOpen(std::string_view id) const {
    const CTCampaign* campaign = tables_->m_Campaign.find(id);
    return campaign && isOpen(*campaign);
}

// The result can mix campaign types, so callers have to look at type before they apply a
// magnitude.
Rows<CTCampaign> CData::GetCampaignDataByMidmapId(std::string_view id) const {
    return tables_->m_Campaign.select(
        [&](const CTCampaign& campaign) { return campaign.param1 == id && isOpen(campaign); });
}

Rows<CTCampaign> CData::GetCampaignDataByQuestId(std::string_view id) const {
    return tables_->m_Campaign.select(
        [&](const CTCampaign& campaign) { return campaign.param2 == id && isOpen(campaign); });
}

Rows<CTCampaign> CData::GetCampaignDataByBattleId(std::string_view id) const {
    return tables_->m_Campaign.select(
        [&](const CTCampaign& campaign) { return campaign.param3 == id && isOpen(campaign); });
}
