/*
 * Opens the inner screens from the bar's buttons and marks the button of the shown one. Battle,
 * deck and equip go through switchWithSkills and wait for the skill tables; the others go through
 * switchOrGoBack, which leads back within a screen that is already shown. showOnAnimation clears
 * the old mark before it sets the new one, and the overlay manager calls it through
 * highlightFooter.
 */
#include "home/CFooterHome.h"

#include "data/CData.h"
#include "engine/draw/Image.h"
#include "home/HourlyCheck.h"
#include "shell/overlay/COverlayManager.h"
#include "shell/scenes/CGlobalNavigation.h"
#include "shell/scenes/CInnerManager.h"
#include "shell/scenes/CSceneManager.h"
#include "state/CSave.h"
#include "toolkit/action/Sequence.h"
#include "toolkit/action/Tweens.h"

void CFooterHome::start() {
    showOnAnimation();
}

// These screens show skills, whose tables may have to be fetched first.
void CFooterHome::switchWithSkills(const char* screen) {
    // The name is held as a bare pointer until the tables have come, so it has to be a literal, as
    // it is in the callers below. By then the bar may be gone, hence isAlive().
    CData::I()->LoadSkillData(then([this, screen] {
        if (isAlive()) CInnerManager::OpenScreen(screen, nullptr, true);
    }));
}

// What lies over the screen, such as the list of friends, has a level of its own on the title bar.
bool CFooterHome::switchOrGoBack(const char* screen, size_t ownLevels) {
    const CInnerManager* const inner = CInnerManager::I();
    const bool isShown = inner && inner->GetCurrentSceneName() == screen;
    // A waiting login bonus makes even the shown screen open again instead of going back.
    if (!isShown || CSceneManager::isLoginBonusWaiting()) return CInnerManager::OpenScreen(screen);
    if (!COverlayManager::I()->FooterDisabled()) CGlobalNavigation::I()->BackTo(ownLevels);
    return false;
}

void CFooterHome::CanvasButtonHome() {
    checkHourly(then([this] {
        // Home goes back to level 0, the other buttons to level 1. The pulse starts anew when a
        // switch began, not after going back.
        if (isAlive() && switchOrGoBack("home", 0)) showOnAnimation();
    }));
}

void CFooterHome::CanvasButtonBattle() {
    switchWithSkills("questMenu");
}
void CFooterHome::CanvasButtonDeck() {
    switchWithSkills("deck");
}
void CFooterHome::CanvasButtonEquip() {
    switchWithSkills("equip");
}
void CFooterHome::CanvasButtonGacha() {
    switchOrGoBack("gacha");
}
void CFooterHome::CanvasButtonShop() {
    switchOrGoBack("shop");
}
void CFooterHome::CanvasButtonOption() {
    switchOrGoBack("option");
}

void CFooterHome::showOnAnimation() {
    // Stopped first, or the old pulse would go on changing the alpha of a button that has just
    // been cleared.
    stopAction(onAnimId);
    for (engine::Object* button : object().children())
        if (engine::Object* on = button->find("on")) {
            on->setActive(false);
            // Clear, so that the pulse begins with fading in.
            on->get<engine::Image>()->color = engine::Color{1, 1, 1, 0};
        }
    const CInnerManager* const inner = CInnerManager::I();
    // Buttons are named after their screens: "deck" looks for "deck/on". Outside of the menu, or
    // on a screen without such a button, none is lit.
    if (engine::Object* on = inner ? object().find(inner->GetCurrentSceneName() + "/on") : nullptr) {
        on->setActive(true);
        onAnimId = runAction(Vel::Repeat::create(
            Vel::Sequence::create({Vel::FadeTo::create(on, 1, 0.5f), Vel::FadeTo::create(on, 0, 0.5f)})));
    }
    checkUnitUpgrade();
}

void CFooterHome::checkUnitUpgrade() {
    if (engine::Object* badge = object().find("equip/upgrade"))
        badge->setActive(CSave::I()->canUpgradeUnit());
}

// Does nothing when the footer has no "home" child or that one carries no CFooterHome.
void COverlayManager::highlightFooter() {
    engine::Object* const home = Footer->find("home");
    if (auto* footer = home ? home->get<CFooterHome>() : nullptr) footer->showOnAnimation();
}
