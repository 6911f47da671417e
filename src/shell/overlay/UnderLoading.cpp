/*
 * Keeps a list of the waits in progress, so that the end of one hides the loading view only if no
 * other wait is under the same overlay.
 */
#include "shell/overlay/UnderLoading.h"

#include "engine/ui/Button.h"
#include "shell/overlay/COverlayManager.h"

namespace {

std::vector<LoadingWait*> waits; // those that last

} // namespace

LoadingWait::LoadingWait() : overlay_(COverlayManager::I()), asker_(engine::Button::clicked()) {
    waits.push_back(this);
    if (overlay_) overlay_->showMiniLoading();
    if (asker_) asker_->lock();
}

void LoadingWait::end() {
    // The callback ends the wait and the destructor calls again, so only the first call acts.
    if (std::exchange(isOver_, true)) return;
    // Must come before the search below, which would otherwise find this wait itself.
    std::erase(waits, this);
    if (asker_) asker_->unlock();
    const auto isUnderIt = [this](const LoadingWait* other) { return other->overlay_ == overlay_; };
    if (overlay_ && std::ranges::none_of(waits, isUnderIt)) overlay_->hideMiniLoading();
}
