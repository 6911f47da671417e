/*
 * Moves the content of a list of rows, either to its top or to a given item.
 */
#include "shell/lists/CListView.h"

#include "toolkit/action/Tweens.h"

#include <algorithm>

void CListView::UpdateContent(bool resetPosition) {
    initilize();
    m_bChangedTransform = true;
    const engine::Vec3 now = content->position();
    if (resetPosition) moveTo({now.x, 0, now.z});
}

void CListView::ScrollToNode(const ListItem& item, bool animation) {
    const auto found = std::ranges::find(m_ItemsList, item);
    if (!hasTemplate() || found == m_ItemsList.end()) return;
    sizeContent(); // or the scroll view takes back what lies beyond the old end
    const float last = std::max(0.f, content->size().y - object().find("Viewport")->size().y);
    // With a pitch of 100, the item at index 12 would need 1200; content of 1500 in a viewport of
    // 600 stops it at 900. Content shorter than the viewport gives 0.
    const float place = std::min(pitch() * float(found - m_ItemsList.begin()), last);
    const engine::Vec3 target{home().x, place, home().z};
    moveTo(animation ? content->position() : target);
    if (animation) runAction(Vel::MoveTo::create(content, target, 1, Vel::Ease::QUAD_OUT));
}
