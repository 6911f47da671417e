// The bar at the bottom of the menu: a button for each inner screen. The one that is shown pulses, and its
// button leads back to its first page.
#pragma once

#include "toolkit/action/Action.h"

class CFooterHome : public Vel::Action {
public:
    void CanvasButtonHome(); // first asks the server, once an hour, whether a login bonus came due
    void CanvasButtonBattle();
    void CanvasButtonDeck();
    void CanvasButtonEquip();
    void CanvasButtonGacha();
    void CanvasButtonShop();
    void CanvasButtonOption();

    // Lets the shown screen's button pulse, and refreshes the badge.
    void showOnAnimation();
    // The unit button has a badge while some unit can grow.
    void checkUnitUpgrade();

    void start() override;

    REFLECT(CFooterHome, CanvasButtonHome, CanvasButtonBattle, CanvasButtonDeck, CanvasButtonEquip,
        CanvasButtonGacha, CanvasButtonShop, CanvasButtonOption)

private:
    void switchWithSkills(const char* screen);
    bool switchOrGoBack(const char* screen, size_t ownLevels = 1); // true when a switch began

    int onAnimId = 0;
};
