// The list of a panel with tabs. A new list slides in from the right when the old one has gone there. While
// one moves, the panel refuses to change its tab, or two lists would lie over each other.
//
//     SlidingList list_{*this};
#pragma once

#include "shell/overlay/COverlayManager.h"

class SlidingList {
public:
    explicit SlidingList(engine::Component& panel) : panel_(panel) {}

    // Slides a list in, as large as its place.
    void show(engine::Object& place, const engine::Template& row, const ListItems& items,
        COverlayManager::ItemCallback chosen = {});
    // Slides it out and destroys it, then calls back. Without a list the call comes at once.
    void leave(std::function<void()> gone);
    // Destroys it at once.
    void drop();

    bool isMoving() const { return isMoving_; }
    // The list that is shown, or none.
    engine::Object* shown() const { return list_.get(); }

private:
    engine::Component& panel_;
    engine::Ref<engine::Object> list_;
    bool isMoving_ = false;
};
