/*
 * Walks down the children with a running height, which gives each one its place and in the end the
 * column its size.
 */
#include "gacha/Column.h"

#include "engine/Object.h"

void stackChildren(engine::Object& column, float gap, float margin) {
    constexpr engine::Vec2 top{0.5f, 1};
    float height = margin;
    for (engine::Object* child : column.children()) {
        if (!child->isActiveSelf()) continue;
        // With a margin of 10 and a gap of 5, children 20 and 30 high stand at -10 and -35, and
        // the column becomes 75 high.
        if (height > margin) height += gap;
        child->setAnchors(top, top);
        child->setPivot(top);
        child->setPosition({0, -height});
        height += child->size().y;
    }
    column.setSize({column.size().x, height + margin});
}
