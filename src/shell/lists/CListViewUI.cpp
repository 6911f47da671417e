/*
 * Sets a list's frame from two tables indexed by its kind, and the scroll view and close button
 * inside it by their names.
 */
#include "shell/lists/CListViewUI.h"

void CListViewUI::SetListViewSkin(SKIN_TYPE skin) {
    if (skin < int(SkinPosition.size())) object().setPosition(SkinPosition[skin]);
    if (skin >= int(SkinSize.size())) return;
    object().setSize(SkinSize[skin]);
    // Leaves 10 on each side if centred: a frame of 400 by 300 gets a scroll view of 380 by 280.
    SetListViewSize(SkinSize[skin] - engine::Vec2{20, 20});
}

void CListViewUI::SetListViewSize(engine::Vec2 size) {
    object().find("Scroll View")->setSize(size);
}

void CListViewUI::SetListViewPosition(engine::Vec3 position) {
    object().find("Scroll View")->setPosition(position);
}

void CListViewUI::SetCloseActive(bool active) {
    object().find("close")->setActive(active);
}
