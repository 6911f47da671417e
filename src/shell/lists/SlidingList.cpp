/*
 * Slides one list at a time in and out of a panel's place. isMoving_ is raised when a slide starts
 * and lowered by its callback, or by drop.
 */
#include "shell/lists/SlidingList.h"

#include "shell/overlay/CCommonAction.h"

void SlidingList::show(engine::Object& place, const engine::Template& row, const ListItems& items,
    COverlayManager::ItemCallback chosen) {
    COverlayManager& overlay = *COverlayManager::I();
    const engine::Vec2 size = place.size();
    list_ = overlay.createListViewObject({size, {}, size, {}}, &place);
    if (!list_) return;
    isMoving_ = true;
    overlay.SetListViewItems(list_.get(), row, items);
    overlay.SetListViewItemCallback(list_.get(), std::move(chosen));
    list_->get<CCommonAction>()->Show(CCommonAction::RIGHT, panel_.then([this] { isMoving_ = false; }));
}

void SlidingList::leave(std::function<void()> gone) {
    if (!list_) return gone();
    isMoving_ = true;
    // The list goes and isMoving_ is lowered before gone is called, so that gone can show the next
    // list at once.
    list_->get<CCommonAction>()->Hide(CCommonAction::RIGHT, panel_.then([this, gone] {
        drop();
        if (panel_.isAlive()) gone();
    }));
}

void SlidingList::drop() {
    if (list_) list_->destroy();
    isMoving_ = false;
}
