#include "shell/CInnerScreen.h"

#include "shell/CInnerManager.h"
#include "shell/COverlayManager.h"

namespace {

void openScreen(const std::string& name) {
    if (CInnerManager::I()->FlickInnerScene(name, nullptr)) COverlayManager::I()->FlickScene();
}

} // namespace

void CInnerScreen::onSceneActiveAfter() {
    if (panel) COverlayManager::I()->showTemplateInMain(panel, {}, true, true);
    if (leadsHome)
        CGlobalNavigation::I()->StackCallback({this, [] { openScreen("home"); }}, title);
}

void CScreenLink::Open() {
    openScreen(screen);
}
