/*
 * Stacks the active children from the top down and sets the height to what they fill.
 */
#include "engine/ui/Column.h"

#include <utility>

namespace engine {

void Column::arrange() {
    float y = -top, gap = 0;
    for (Object* child : object().children()) {
        if (!child->isActiveSelf()) continue;
        // No gap before the first child: heights 20 and 30 with spacing 10 need 60.
        y -= std::exchange(gap, spacing);
        const float height = child->size().y * child->scale().y;
        child->setAnchors({child->anchorMin().x, 1}, {child->anchorMax().x, 1});
        child->setPosition({child->position().x, y - height * (1 - child->pivot().y), child->position().z});
        y -= height;
    }
    object().setSize({object().size().x, bottom - y});
}

} // namespace engine
