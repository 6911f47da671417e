/*
 * Moves the panel of the neighbouring PickListPanel between two heights, which lie `way` apart.
 */
#include "unit/growth/ListDrawer.h"

#include "shell/lists/PickListPanel.h"
#include "toolkit/action/Tweens.h"

namespace {

constexpr float DRAWER_SECONDS = 0.4f;

} // namespace

engine::Object& ListDrawer::panel() const {
    return *object().get<PickListPanel>()->panel;
}

void ListDrawer::created() {
    // The layout holds the raised place, so it is read before the panel is put down.
    up_ = panel().position().y;
    panel().setPosition({0, up_ - way});
}

void ListDrawer::buttonList() {
    isUp_ = !isUp_;
    if (!isUp_) object().get<PickListPanel>()->endSearch();
    const float y = isUp_ ? up_ : up_ - way;
    runAction(Vel::MoveTo::create(&panel(), {0, y}, DRAWER_SECONDS, Vel::Ease::QUAD_OUT));
}
