/*
 * Fills the panel over the unit and leads from it to the other screens and panels. start() sets
 * the notice and the badges, asks for the shop banner, which appears when the shop has been
 * loaded, and sets up the event button. Panels open through openPanel, which hands over refresh()
 * as a callback, so the badges are counted again after the player has read or received something.
 * Replies that come late check that the panel is still there.
 */
#include "home/CHomeUI.h"

#include "data/CData.h"
#include "data/DisplayOrder.h"
#include "data/Shop.h"
#include "engine/draw/Image.h"
#include "engine/ui/Button.h"
#include "friend/CFriendUI.h"
#include "home/HourlyCheck.h"
#include "mission/CMissionModel.h"
#include "net/CResource.h"
#include "present/CPresentUI.h"
#include "shell/overlay/CCommonAction.h"
#include "shell/scenes/CInnerManager.h"
#include "shell/scenes/CSceneManager.h"
#include "state/CSave.h"
#include "toolkit/Clock.h"
#include "toolkit/Format.h"
#include "toolkit/Parts.h"
#include "toolkit/TimeLeft.h"
#include "toolkit/action/Sequence.h"
#include "toolkit/action/Tweens.h"

#include <algorithm>

using engine::Object;

namespace {

int secondsUntil(Vel::DateTime date) {
    // Negative once the date has passed; the callers below rely on the sign.
    return Vel::C::CompareSecondUnix(Vel::C::Date2UnixTime(date), Vel::C::UnixTime());
}

// What begins anew each day does so at midnight in Japan.
std::string SetNoticeText() {
    // Rounds up to the next start of a day, while the hours below are rounded down: with 9000
    // seconds left it says 2, and in the last hour 0.
    const Vel::DateTime tomorrow = std::chrono::ceil<std::chrono::days>(Vel::C::Now());
    return "デイリー更新<b>あと" + std::to_string(secondsUntil(tomorrow) / 3600) + "時間</b>";
}

} // namespace

void CHomeUI::showHomeHeader(bool updateBanners) {
    object().setActive(true);
    if (updateBanners) UpdateBanners();
}

void CHomeUI::start() {
    UpdateHomeUI();
    showHeaderBanner();
    setEventButtons();
}

void CHomeUI::UpdateHomeUI() {
    parts::write(object(), "Mission/mission_notice/Text", SetNoticeText());
    parts::show(object(), "Mission/mission_notice", true);
    numNotCheck();
}

void CHomeUI::showNoticePop() {
    CSceneManager::I()->ShowNoticePage("Notice/noticeList", "お知らせ");
}

// --- badges ---

void CHomeUI::numNotCheck() {
    const CSave& save = *CSave::I();
    setBadge("Present/unread", size_t(save.GetPresentCount()));
    // Counts the requests that wait for an answer, not the friends.
    setBadge("friend/unread", save.GetFriendList(FRIEND_STATUS::REQUESTED).size());
    setBadge("Mission/unread", save.GetClearedAndNotReceivedMissions().size());
}

void CHomeUI::setBadge(const char* badge, size_t count) {
    // A count of 0 hides the badge.
    parts::show(object(), badge, count > 0);
    // 99 is still written out; from 100 on it is "99+", which keeps the text short.
    if (Object* shown = object().find(badge))
        parts::write(*shown, "Text", count >= 100 ? "99+" : std::to_string(count));
}

// --- the ways from here ---

void CHomeUI::CanvasButtonBattle() {
    // The quest screen opens after the skill tables are there. If the player has left in the
    // meantime, nothing happens.
    CData::I()->LoadSkillData(then([this] {
        if (isRunning()) CInnerManager::OpenScreen("quest");
    }));
}

void CHomeUI::CanvasButtonArena() {
    CInnerManager::OpenScreen("arena", sceneParams({{"from", std::string("home")}}));
}

void CHomeUI::CanvasButtonEvent() {
    CInnerManager::OpenScreen("event");
}

void CHomeUI::CanvasButtonOption() {
    CInnerManager::OpenScreen("option");
}

void CHomeUI::CanvasButtonFriend() {
    openPanel(GetFriendObject(), CGlobalNavigation::friend_list);
}

void CHomeUI::CanvasButtonMission() {
    // The hourly check comes before the panel, which opens in its callback and only if this one is
    // still running.
    checkHourly(then([this] {
        if (isRunning()) openPanel(GetMissionObject(), CGlobalNavigation::mission);
    }));
}

void CHomeUI::CanvasButtonPresent() {
    Object* const box = GetPresentObject();
    if (!box) return;
    // The list is set before the panel opens. It gets refresh() too, apart from the one that
    // openPanel passes on.
    box->get<CPresentUI>()->setPresentList(then([this] { refresh(); }));
    openPanel(box, CGlobalNavigation::present);
}

void CHomeUI::openPanel(Object* panel, CGlobalNavigation::TITLE title) {
    // A missing panel is passed over; one that exists has to carry a CCommonAction.
    if (panel)
        CGlobalNavigation::I()->OpenPanel(*panel->get<CCommonAction>(), title, then([this] { refresh(); }));
}

// After a panel has changed what the badges count.
void CHomeUI::refresh() {
    // The callback can come after the home screen has gone.
    if (isAlive()) UpdateHomeUI();
}

// --- the event ---

void CHomeUI::setEventButtons() {
    const auto events = CData::I()->GetOpenEvents(true);
    // The button stays as it is without an open event, and during the tutorial.
    if (events.empty() || CSave::I()->isInTutorial()) return;
    // Of several open events the first in display order gets the button.
    const CTEvent& event = **std::ranges::min_element(events, inDisplayOrder);

    // The event has ended, but its PostOpen date is still to come.
    const bool isOver = secondsUntil(event.End) < 0 && secondsUntil(event.PostOpen) > 0;
    auto picture = isOver ? CResource::I()->getEventSprite(event.id, "home_banner_g") : nullptr;
    // The picture for an ended event may be missing; then the usual one is taken, and without that
    // the button keeps its own.
    if (!picture) picture = CResource::I()->getEventSprite(event.id, "home_banner");
    if (picture) Event->get<engine::Image>()->sprite = picture;

    // The id is copied into the handler, since the list of events ends with this method and the
    // click comes later.
    Event->get<engine::Button>()->click.add(this, [this, id = event.id] { eventTop(id); });
    TimeLeft::placeOn(*Event, {13.5f, 65}).SetTimeLimit(event.End, 99);
    Event->setActive(true);
}

void CHomeUI::eventTop(const std::string& eventId) {
    CInnerManager::OpenScreen("event", sceneParams({{"eventId", eventId}}));
}

// --- the shop for new players ---

void CHomeUI::showHeaderBanner() {
    CData::I()->LoadShop(then([this] {
        const CTShop* const shop = CData::I()->GetLimitedShopData().last();
        // The panel may be gone by the time the shop is loaded, and there may be no limited shop
        // at all.
        if (!isAlive() || !shop) return;
        // Has to be set before countDownLimitedShop() at the end, which returns at once without a
        // date.
        limitedShopDate = newcomerEnd(*shop);

        Object* const banner = LimitedShopBanner->find("view/banner");
        if (const auto picture = CResource::I()->getLimitedShopBannerSprite(shop->bannerId))
            banner->get<engine::Image>()->sprite = picture;
        banner->get<engine::Button>()->click.add(
            this, [id = shop->id] { CSceneManager::I()->GlobalAction(GLOBAL_ACTION::SHOP, id); });
        // Shown first, then checked: the countdown hides it again if the time is already up.
        LimitedShopBanner->setActive(true);
        countDownLimitedShop();
    }));
}

std::string CHomeUI::limitedShopText(int secondsLeft) {
    if (secondsLeft <= 0) return "";
    // Whole hours, rounded down, as long as there is one: 7300 seconds give 2. Below that minutes
    // and seconds: 3599 give 59:59. The empty text at 0 tells the countdown to hide the banner.
    if (secondsLeft >= 3600) return "あと" + std::to_string(secondsLeft / 3600) + "時間";
    return Vel::format("あと{0:00}:{1:00}", {secondsLeft / 60, secondsLeft % 60});
}

void CHomeUI::countDownLimitedShop() {
    if (!limitedShopDate) return;
    // Read from the clock at each call, so the time shown doesn't depend on how regularly the
    // calls come.
    const int seconds = secondsUntil(*limitedShopDate);
    const std::string text = limitedShopText(seconds);
    LimitedShopBanner->setActive(!text.empty());
    Object* const shown = LimitedShopBanner->find("view/banner/timeLeft");
    shown->get<engine::Text>()->text = text;
    // The pulse starts once, at the first call with less than an hour left. scaleLimit is set in
    // the same step; without it each further call would add another endless pulse. While an hour
    // or more is left the exchange isn't reached.
    if (seconds >= 3600 || std::exchange(scaleLimit, true)) return;
    runAction(Vel::Repeat::create(Vel::Sequence::create(
        {Vel::ScaleTo::create(shown, {1.2f, 1.2f, 1}, 0.3f), Vel::ScaleTo::create(shown, {1, 1, 1}, 0.3f)})));
}
