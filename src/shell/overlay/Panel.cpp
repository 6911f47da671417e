#include "shell/overlay/Panel.h"

#include "engine/draw/Canvas.h"
#include "shell/overlay/COverlayManager.h"

engine::Object* Panel::operator()() const {
    COverlayManager* const overlay = COverlayManager::I();
    if (!overlay) return nullptr;
    const engine::Template panel(kind);
    const bool isActive = activity == ACTIVE;
    const engine::Vec3 place = position + engine::Vec3{float(side) * engine::Canvas::slideWay(), 0};
    switch (layer) {
    case MAIN: return overlay->showTemplateInMain(panel, place, isActive, true);
    case FULL_SCREEN: return overlay->showTemplateInFullScreen(panel, place, isActive, true);
    case MODAL: return overlay->showTemplateInModal(panel, place, isActive, true);
    }
    return nullptr;
}
