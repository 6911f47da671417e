/*
 * Puts up a screen's panel when its scene becomes active, stacks the way home, and opens screens
 * from links.
 */
#include "shell/CInnerScreen.h"

#include "shell/CInnerManager.h"
#include "shell/COverlayManager.h"

void CInnerScreen::onSceneActiveAfter() {
    if (panel) COverlayManager::I()->showTemplateInMain(panel, {}, true, true);
    if (leadsHome)
        CGlobalNavigation::I()->StackCallback({this, [] { CInnerManager::OpenScreen("home"); }}, title);
}

void CScreenLink::Open() {
    CInnerManager::OpenScreen(screen);
}
