/*
 * Keeps a list of the colliders that are shown and finds the front one at a point by testing each
 * of them. Draw order decides first, then the smaller z, then the later place in the tree.
 */
#include "engine/touch/BoxCollider.h"

#include "engine/draw/Drawable.h"

#include <algorithm>

namespace engine {
namespace {

std::vector<BoxCollider*> active;

int drawOrder(const Object& object) {
    const auto* drawable = object.get<Drawable>();
    return drawable ? *drawable->order : 0;
}

// Whether a comes later than b in the tree.
bool isAfter(const Object* a, const Object* b) {
    std::vector<const Object*> toA, toB;
    for (; a; a = a->parent()) toA.push_back(a);
    for (; b; b = b->parent()) toB.push_back(b);
    while (!toA.empty() && !toB.empty() && toA.back() == toB.back()) toA.pop_back(), toB.pop_back();
    // One is an ancestor of the other, or both are the same: the one with steps left lies deeper
    // and comes later.
    if (toA.empty() || toB.empty()) return !toA.empty();
    return toA.back()->siblingIndex() > toB.back()->siblingIndex();
}

bool isInFront(const Object& a, const Object& b) {
    if (const int order = drawOrder(a) - drawOrder(b)) return order > 0;
    if (const float depth = a.worldPosition().z - b.worldPosition().z; depth != 0) return depth < 0;
    return isAfter(&a, &b);
}

} // namespace

void BoxCollider::shown() {
    active.push_back(this);
}
void BoxCollider::hidden() {
    std::erase(active, this);
}

bool BoxCollider::contains(Vec2 world) const {
    const Vec2 point = object().matrix().unproject(world) - offset;
    // Strictly less, so that a size of 0 contains nothing, not even its center; the edge itself is
    // outside too.
    return std::abs(point.x) < size.x / 2 && std::abs(point.y) < size.y / 2;
}

BoxCollider* BoxCollider::at(Vec2 world) {
    BoxCollider* front = nullptr;
    for (BoxCollider* each : active)
        if (each->isEnabled() && each->contains(world) &&
            (!front || isInFront(each->object(), front->object())))
            front = each;
    return front;
}

} // namespace engine
