/*
 * Makes a panel by wrapping its kind in a template and handing it to the overlay call that matches
 * its layer, with the row's position and active state.
 */
#include "shell/overlay/Panel.h"

#include "shell/overlay/COverlayManager.h"

engine::Object* Panel::operator()() const {
    COverlayManager* const overlay = COverlayManager::I();
    if (!overlay) return nullptr;
    const engine::Template panel(kind);
    const bool isActive = activity == ACTIVE;
    switch (layer) {
    case MAIN: return overlay->showTemplateInMain(panel, position, isActive, true);
    case FULL_SCREEN: return overlay->showTemplateInFullScreen(panel, position, isActive, true);
    case MODAL: return overlay->showTemplateInModal(panel, position, isActive, true);
    }
    return nullptr;
}
