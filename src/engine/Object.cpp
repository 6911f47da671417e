/*
 * Keeps the tree of objects: their life, order and activity, the operations sent to their
 * components, and their placement. Changes to the tree raise World::treeChanges. Hooks of
 * components run in the middle of destroy() and refreshActivity() and may change the tree again,
 * so the loops there use copies or read the lists anew. Placement setters only mark matrices as
 * old, downwards through moved(); matrix() computes them when asked, parents first.
 */
#include "engine/Object.h"

#include "engine/World.h"

#include <algorithm>

namespace engine {

// Without a parent the object goes below World::home(). A parent that is no longer alive makes
// setParent() destroy the new object at once.
Object& Object::create(std::string name, Object* parent) {
    auto* object = new Object(std::move(name));
    object->setParent(parent ? parent : &World::home());
    return *object;
}

void Object::destroy() {
    if (!isAlive() || isEnding_) return;
    isEnding_ = true; // hooks below may destroy it once more
    destroyChildren();
    // A hook may add components and children while they end.
    for (size_t i = 0; i < components_.size(); ++i) components_[i]->end();
    // Takes the children that hooks have added since the first call.
    destroyChildren();
    components_.clear();
    ++World::treeChanges;
    if (parent_) std::erase(parent_->children_, this);
    parent_ = nullptr;
    active_ = activeInTree_ = false;
    die();
}

void Object::setLayer(int layer) {
    if (layer_ == layer) return;
    layer_ = layer;
    ++World::treeChanges;
}

void Object::destroyLater() {
    if (isAlive()) World::destroyAtFrameEnd(*this);
}

// Goes from the last child to the first and reads the list anew each time, because destroy() takes
// the child out of it.
void Object::destroyChildren() {
    while (!children_.empty()) {
        Object* const last = children_.back();
        last->destroy();
        std::erase(children_, last); // a child whose own hook has called this is still being destroyed
    }
}

void Object::setParent(Object* parent) {
    if (!isAlive() || parent_ == parent) return;
    if (parent && !parent->isAlive()) return destroy();
    // Checked before anything is changed, so the tree is intact when this throws.
    for (const Object* above = parent; above; above = above->parent_)
        if (above == this) throw std::logic_error("an object cannot be put below itself: " + name_);
    if (parent_) std::erase(parent_->children_, this);
    parent_ = parent;
    if (parent_) parent_->children_.push_back(this);
    ++World::treeChanges;
    // Comes before refreshActivity(), so that hooks run there find the matrix marked as old.
    moved();
    refreshActivity();
}

Object* Object::child(int index) const {
    return index >= 0 && index < childCount() ? children_[index] : nullptr;
}

int Object::siblingIndex() const {
    return parent_ ? int(std::ranges::find(parent_->children_, this) - parent_->children_.begin()) : 0;
}

void Object::setSiblingIndex(int index) {
    if (!parent_) return;
    auto& all = parent_->children_;
    // The index counts without this object: in a, b, c, moving a to 1 gives b, a, c. A negative or
    // too large index means last.
    std::erase(all, this);
    const bool last = index < 0 || index >= int(all.size());
    ++World::treeChanges;
    all.insert(last ? all.end() : all.begin() + index, this);
}

// Tries each child of a fitting name: when the first "a" has no "b", "a/b" may still be found in a
// second "a". Inactive objects are found too.
Object* Object::find(std::string_view path) const {
    const size_t slash = path.find('/');
    const std::string_view first = path.substr(0, slash);
    for (Object* child : children_) {
        if (child->name_ != first) continue;
        if (slash == path.npos) return child;
        if (Object* found = child->find(path.substr(slash + 1))) return found;
    }
    return nullptr;
}

std::string Object::path() const {
    // The topmost object is left out of paths, so those directly below it begin them.
    const bool isTop = !parent_ || !parent_->parent_;
    return isTop ? name_ : parent_->path() + "/" + name_;
}

// Unlike Object::find(), passes over inactive objects with all that is below them. With atAnyDepth
// the first name may stand at any level, but the names after it must follow directly, hence the
// false in the inner call.
static Object* findActive(const Object& above, std::string_view path, bool atAnyDepth) {
    const size_t slash = path.find('/');
    for (Object* child : above.children()) {
        if (!child->isActive()) continue;
        if (child->name() == path.substr(0, slash)) {
            if (slash == path.npos) return child;
            if (Object* found = findActive(*child, path.substr(slash + 1), false)) return found;
        }
        if (!atAnyDepth) continue;
        if (Object* found = findActive(*child, path, true)) return found;
    }
    return nullptr;
}

Object* Object::findAnywhere(std::string_view path) {
    return findActive(World::root(), path, true);
}

void Object::setActive(bool active) {
    if (!isAlive() || active_ == active) return;
    active_ = active;
    refreshActivity();
}

void Object::setLayerOfTree(int layer) {
    setLayer(layer);
    for (Object* child : children_) child->setLayerOfTree(layer);
}

// Hooks may change the tree meanwhile: children that were moved elsewhere are skipped, and so is all the rest
// once this object's own activity has changed again.
void Object::refreshActivity() {
    // Without a parent an object is inactive, so taking it out of the tree hides its components.
    const bool active = active_ && parent_ && parent_->activeInTree_;
    if (active == activeInTree_) return;
    // Set before any hook runs: a component attached meanwhile is not in the copy below, but
    // attach() sees the new state and shows it itself.
    activeInTree_ = active;
    ++World::treeChanges;
    const std::vector<Component*> components = components_;
    for (Component* component : components) {
        if (!component->isAlive() || activeInTree_ != active) continue;
        if (active)
            component->show();
        else
            component->hide();
    }
    const std::vector<Object*> children = children_;
    for (Object* child : children)
        if (child->isAlive() && child->parent_ == this && activeInTree_ == active) child->refreshActivity();
}

void Object::attach(Component& component, uint8_t hooks) {
    component.object_ = this;
    component.objectMemory_ = Pin<Living>(this);
    component.hooks_ = hooks;
    components_.push_back(&component);
    ++World::treeChanges;
    // Only now, when the component knows its object and is in the list, may its hooks run.
    if (!isAlive())
        component.die();
    else if (activeInTree_)
        component.show();
}

void Object::detach(Component& component) {
    std::erase(components_, &component);
    ++World::treeChanges;
}

// Offers the value to each living component whose type has the operation. Components without it
// are passed over silently, a refused value is logged, and one that accepts is enough for true.
bool Object::send(std::string_view name, const Value& value) {
    bool received = false;
    const auto components = components_;
    for (Component* component : components) {
        const ComponentType* type = ComponentType::of(*component);
        if (!type || !component->isAlive()) continue;
        const auto operation = type->operations.find(name);
        if (operation == type->operations.end()) continue;
        if (operation->second(*component, value))
            received = true;
        else
            logError(path() + ": " + type->name + "." + std::string(name) + " can't take that value");
    }
    return received;
}

bool Object::sendUp(std::string_view name, const Value& value) {
    // Begins with this object and stops at the first one where a component accepts.
    for (Object* object = this; object; object = object->parent_)
        if (object->send(name, value)) return true;
    return false;
}

void Object::setPosition(Vec3 position) {
    if (position_ == position) return;
    position_ = position;
    moved();
}

void Object::setScale(Vec3 scale) {
    if (scale_ == scale) return;
    scale_ = scale;
    moved();
}

void Object::setRotation(Vec3 degrees) {
    if (rotation_ == degrees) return;
    rotation_ = degrees;
    moved();
}

Vec2 Object::size() const {
    if (anchorMin_ == anchorMax_ || !parent_) return size_;
    // With anchors apart, size_ is what is added to the share of the parent: 10 in a parent 200
    // wide, anchored from 0.25 to 0.75, makes 110.
    return size_ + parent_->size() * (anchorMax_ - anchorMin_);
}

void Object::setSize(Vec2 size) {
    // The reverse of size(): asking for 110 there stores 10.
    if (anchorMin_ != anchorMax_ && parent_) size = size - parent_->size() * (anchorMax_ - anchorMin_);
    if (size_ == size) return;
    size_ = size;
    ++placeChanges_;
    // This object's own matrix does not depend on its size, but the anchor areas of its children
    // do.
    for (Object* child : children_) child->moved();
}

void Object::setPivot(Vec2 pivot) {
    pivot_ = pivot;
    // Counted here as well, since moved() counts nothing when the matrix is old already, while the
    // pivot also shifts rect().
    ++placeChanges_;
    moved();
}

void Object::setAnchors(Vec2 min, Vec2 max) {
    if (anchorMin_ == min && anchorMax_ == max) return;
    anchorMin_ = min;
    anchorMax_ = max;
    moved();
}

Rect Object::rect() const {
    const Vec2 whole = size();
    // The pivot is the origin: size 100 by 40 with pivot (0.5, 0) begins at x = -50, y = 0.
    return {-pivot_.x * whole.x, -pivot_.y * whole.y, whole.x, whole.y};
}

// Everything below an old matrix is old already.
void Object::moved() {
    if (matrixIsOld_) return;
    matrixIsOld_ = true;
    ++placeChanges_;
    for (Object* child : children_) child->moved();
}

const Matrix& Object::matrix() const {
    if (!matrixIsOld_) return matrix_;
    matrixIsOld_ = false;
    if (!parent_) return matrix_ = Matrix::placed(position_, rotation_, scale_);
    // A stretched object's pivot stands at the same share of its anchor area.
    const Rect area = parent_->rect();
    // With equal anchors this is just that point. Stretched from 0 to 1 with pivot 0.25, it is
    // 0.25: in an area from -100 to 100 the origin is at -50.
    const Vec2 anchor = anchorMin_ + (anchorMax_ - anchorMin_) * pivot_;
    const Vec3 origin(area.x + anchor.x * area.w, area.y + anchor.y * area.h);
    // Asking the parent refreshes all matrices above too, so none below an old one is fresh, which
    // moved() relies on when it stops early.
    return matrix_ = parent_->matrix() * Matrix::placed(position_ + origin, rotation_, scale_);
}

} // namespace engine
