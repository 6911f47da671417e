// What lies over the unit on the home screen: the day's news, what waits for the player, and the ways from
// here. It is made anew each time the screen is entered. Its banners stand in HomeBanners.cpp.
#pragma once

#include "data/Event.h"
#include "engine/scene/Template.h"
#include "engine/text/Text.h"
#include "shell/lists/CDotNavigator.h"
#include "shell/overlay/Panel.h"
#include "shell/scenes/CGlobalNavigation.h"
#include "toolkit/action/Action.h"

class CHomeUI : public Vel::Action {
public:
    // Show and hide this panel; with `updateBanners` they are fetched anew.
    void showHomeHeader(bool updateBanners);
    void hideHomeHeader() { object().setActive(false); }
    void UpdateHomeUI(); // its badges, after something was read or received
    void showNoticePop();

    // --- the banners of the server (HomeBanners.cpp) ---

    void UpdateBanners();
    void NextBanner() { turnBanners(1); }
    void PrevBanner() { turnBanners(-1); }
    void SelectBanner(const CTBanner& banner);

    // --- the buttons ---

    void CanvasButtonBattle();
    void CanvasButtonArena();
    void CanvasButtonEvent(); // without saying which
    void CanvasButtonOption();
    void CanvasButtonFriend();
    void CanvasButtonMission();
    void CanvasButtonPresent();

    // What the countdown of a shop says; empty when the time is up.
    static std::string limitedShopText(int secondsLeft);

    engine::Ref<engine::Object> Banners;      // those that turn: "container", "navigator", "switcher"
    engine::Ref<engine::Object> SmallBanners; // its first three children
    engine::Template BannerNodeTemplate;
    engine::Ref<engine::Object> Event;             // the button of the first event
    engine::Ref<engine::Object> LimitedShopBanner; // for a player's first hours

    void start() override;
    void frame() override;

    REFLECT(CHomeUI, Banners, SmallBanners, BannerNodeTemplate, Event, LimitedShopBanner, showNoticePop,
        NextBanner, PrevBanner, CanvasButtonBattle, CanvasButtonArena, CanvasButtonEvent, CanvasButtonOption,
        CanvasButtonFriend, CanvasButtonMission, CanvasButtonPresent)

private:
    void numNotCheck();
    void setBadge(const char* badge, size_t count);
    void openPanel(engine::Object* panel, CGlobalNavigation::TITLE title);
    void refresh();

    void setEventButtons();
    void eventTop(const std::string& eventId);

    void showHeaderBanner();
    void countDownLimitedShop();

    void SetBannerNodes();
    void SetMiniBannerNodes();
    void setMiniBanner(engine::Object& slot, const CTBanner& banner);
    void turnBanners(int direction);
    void showOnlyBanner(int index);

    engine::Ref<CDotNavigator> navigation; // only with two banners or more
    int bannerPos = 0;
    int bannerTurn_ = 0; // the movement that runs
    float timeElapsed = 0;

    std::optional<Vel::DateTime> limitedShopDate; // when the shop of the banner closes
    bool scaleLimit = false;                      // the countdown pulses
};

inline constexpr Panel GetHomeUI{"home/panel"};
