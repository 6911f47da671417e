/*
 * Shows an event's head, the player's points and the next reward, and opens the screens that
 * belong to it. resetEventView() draws everything from the current data; it runs at the start and
 * again whenever the ranking or reward screen returns. The buttons look the event up anew when
 * pressed, so one that has closed in the meantime leads nowhere.
 */
#include "event/CEventTopController.h"

#include "data/Battle.h"
#include "data/CData.h"
#include "data/Event.h"
#include "engine/ui/Button.h"
#include "event/CEventManager.h"
#include "event/CEventRankingController.h"
#include "event/CEventRewardController.h"
#include "event/EventPicture.h"
#include "net/CResource.h"
#include "shell/effects/CAudio.h"
#include "shell/scenes/CInnerManager.h"
#include "shell/scenes/CSceneManager.h"
#include "state/CSave.h"
#include "toolkit/Format.h"
#include "toolkit/Parts.h"

using engine::Object;

namespace {

constexpr const char* END_WITHOUT_EVENT = "2018年7月31日15:59まで";

std::string eventId() {
    return CEventManager::getEventId();
}

// The event only while its quests can be played; visitableEvent() asks with the wider condition.
const CTEvent* openEvent() {
    return CData::I()->GetOpenEvent(eventId(), false);
}

const CTEvent* visitableEvent() {
    return CData::I()->GetOpenEvent(eventId(), true);
}

} // namespace

void CEventTopController::resetEventView() {
    const CTEvent* const open = openEvent();
    // An event whose quests are closed still gets its date and voice, but showHead() then locks
    // the battle button.
    const CTEvent* const event = open ? open : visitableEvent();
    showHead(event, open != nullptr);
    const auto record = CSave::I()->GetPlayerEventData(eventId());
    // Without a record there are no points or rank to write, and those parts stay as they are.
    if (!record) return;
    if (event) showPoints(*event, record->point);
    const Object& status = *object().find("Top/EventStatus");
    parts::write(status, "RewardInfo/TotalItem/num", Vel::grouped(record->point));
    parts::write(status, "Ranking/num", (record->rank == 0 ? "--" : std::to_string(record->rank)) + "位");
}

void CEventTopController::showHead(const CTEvent* event, bool isOpen) {
    if (auto head = eventPicture(eventId(), "top")) parts::setPicture(object(), "Top", head);
    if (auto banner = eventPicture(eventId(), "quest"))
        parts::setPicture(object(), "Top/EventBattle", banner);
    object().find("Top/EventBattle")->get<engine::Button>()->setInteractable(isOpen);
    // The fixed text stands in only for the id "0"; any other id without an event leaves the date
    // empty.
    const char* const closed = eventId() == "0" ? END_WITHOUT_EVENT : "";
    parts::write(
        object(), "Top/EventDate", event ? Vel::formatDate(event->End, "yyyy年M月d日HH:mmまで") : closed);
    if (event) CAudio::I()->playVoice(event->characterId, event->voiceId);
}

// The points, and what the next ones bring; at the end of the track its last reward stays.
void CEventTopController::showPoints(const CTEvent& event, int points) {
    const Object& info = *object().find("Top/EventStatus/RewardInfo");
    parts::setPicture(
        info, "TotalItem/total_item", CResource::I()->getItemIcon(event.itemId, CResource::normal));
    const CTStepReward* const track = CData::I()->getStepReward(event.achiveReward);
    const CTStepRewardChild* next = nullptr;
    // The first step above the points is the next one, which relies on the list rising by min.
    // With steps at 100, 300 and 500, a player with 100 points has reached the first, so 300 is
    // next and 200 are missing.
    if (track)
        for (const CTStepRewardChild* step : track->list)
            if (points < step->min) {
                next = step;
                break;
            }
    // With 500 points in that example there is no next step: the last reward's picture stays, its
    // number is blank and the distance reads "--". A missing or empty track shows no reward.
    const CTStepRewardChild* const shown = next || !track || track->list.empty() ? next : track->list.back();
    const CTReward* const reward = shown ? CData::I()->getRewardData(shown->reward1) : nullptr;
    parts::setPicture(info, "itemNode", CResource::I()->getRewardSprite(reward));
    parts::write(info, "itemNode/num", next && reward ? std::to_string(reward->num) : "");
    parts::write(info, "next_item/num", next ? Vel::grouped(next->min - points) : "--");
}

// --- the ways on ---

void CEventTopController::buttonEventBattle() {
    if (const CTEvent* event = openEvent())
        CInnerManager::OpenScreen(
            "quest", sceneParams({{"from", std::string("event")}, {"midmapId", event->midmapId}}));
}

void CEventTopController::buttonShop() {
    // Unlike the quests, the shop needs only an event that can be visited. The inner parameters
    // carry the id under the name that CEventManager reads when its scene opens.
    if (const CTEvent* event = visitableEvent())
        CInnerManager::OpenScreen(
            "shop", sceneParams({{"from", std::string("event")},
                        {"fromParams", sceneParams({{"eventId", eventId()}})}, {"shopId", event->shopId}}));
}

void CEventTopController::buttonTutorial() {
    CSceneManager::I()->ShowEventTutorialHelp(eventId(), EVENT_TUTORIAL_POS::TOP, true);
}

void CEventTopController::open(Object* screen, CGlobalNavigation::TITLE title) {
    // The callback redraws this screen when the player comes back to it.
    CEventManager::StackCallback(object(), screen, then([this] { resetEventView(); }), title);
}

void CEventTopController::buttonRanking() {
    open(GetEventSelectRanking(), CGlobalNavigation::ranking);
}

void CEventTopController::buttonReward() {
    open(GetEventReward(), CGlobalNavigation::arena_reward);
}
