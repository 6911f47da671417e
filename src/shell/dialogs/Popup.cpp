/*
 * Places popups in the overlay and animates their windows in and out. The animation gets both the
 * popup and its window, but it is the whole popup that is destroyed at the end.
 */
#include "shell/dialogs/Popup.h"

#include "shell/overlay/COverlayManager.h"
#include "shell/scenes/CSceneManager.h"

namespace {

engine::Object& windowOf(engine::Object& popup) {
    for (const char* name : {"frame", "Frame", "Dialog"})
        if (engine::Object* window = popup.find(name)) return *window;
    // Without a child of these names, the popup itself serves as the window.
    return popup;
}

void popUp(engine::Object& popup) {
    CSceneManager::I()->runAction(CSceneManager::makeShowPopupAnimation(popup, windowOf(popup)));
}

} // namespace

engine::Object* Popup::open(const engine::Template& kind) {
    COverlayManager* overlay = COverlayManager::I();
    engine::Object* popup = overlay ? overlay->showTemplateInModal(kind, {}, true, true) : nullptr;
    if (popup) popUp(*popup);
    return popup;
}

void Popup::appear() {
    popUp(object());
}

void Popup::closeAnd(engine::Callback<void()> gone) {
    // Only the first call passes, so a second press cannot call gone twice.
    if (std::exchange(isClosing_, true)) return;
    CSceneManager::I()->runAction(CSceneManager::makeHidePopupAnimation(object(), windowOf(object()),
        {engine::nobody, [popup = engine::Ref<engine::Object>(&object()), gone] {
             // The popup still exists while gone runs; the check after it covers a callback that
             // has destroyed it.
             gone();
             if (popup) popup->destroy();
         }}));
}
