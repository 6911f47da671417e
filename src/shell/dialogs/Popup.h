// Base of the popups that screens place into the overlay's modal layer: a backdrop with a window on it, the
// child "frame", "Frame" or "Dialog".
//
//     if (auto* popup = Popup::open<CStartGamePopup>(transferPopup)) popup->setCancelCallback(...);
#pragma once

#include "engine/scene/Template.h"
#include "toolkit/action/Action.h"

class Popup : public Vel::Action {
public:
    // Places a popup, which pops up and goes with the scene at the latest. None without a template or a place
    // for it.
    static engine::Object* open(const engine::Template& kind);
    template <class T>
    static T* open(const engine::Template& kind) {
        engine::Object* opened = open(kind);
        return opened ? opened->get<T>() : nullptr;
    }

    // For one that is placed hidden: pops up, when it has been filled.
    void appear();

    // The window shrinks away, then it calls back and the popup is destroyed. Its buttons do nothing
    // meanwhile.
    void close() { closeAnd({}); }
    void closeAnd(engine::Callback<void()> gone);
    bool isClosing() const { return isClosing_; }

private:
    bool isClosing_ = false;
};
