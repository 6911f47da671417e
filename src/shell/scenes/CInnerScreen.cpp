/*
 * Acts only once the screen's slide is over: the panel goes to the overlay, and the title goes
 * along with the way home.
 */
#include "shell/scenes/CInnerScreen.h"

#include "shell/overlay/COverlayManager.h"
#include "shell/scenes/CInnerManager.h"

void CInnerScreen::onSceneActiveAfter() {
    if (panel) COverlayManager::I()->showTemplateInMain(panel, {}, true, true);
    if (leadsHome)
        CGlobalNavigation::I()->StackCallback(then([] { CInnerManager::OpenScreen("home"); }), title);
}

void CScreenLink::Open() {
    CInnerManager::OpenScreen(screen);
}
