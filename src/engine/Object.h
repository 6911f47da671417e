// A thing in the tree of all scenes: a name, a place, components and children.
//
// Two unit systems share the tree: interface objects lie on a canvas in design pixels, the others in the
// world, where one unit is 100 pixels. y points upwards in both. Children are drawn in order, later ones on
// top; in the world the depth z decides first, smaller ones in front.
//
// Calls on a destroyed object have no effect: what is made below it or added to it is destroyed from the
// beginning.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"

#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Json;

class Object final : public Living {
public:
    // A new object is active, without components. Without a parent it stands at the top of the active scene.
    static Object& create(std::string name, Object* parent = nullptr);

    // Destroys it with all below it, now. Every Ref to them reads none from here on.
    void destroy();
    // The same at the end of the frame, after the late hooks.
    void destroyLater();

    const std::string& name() const { return name_; }
    void setName(std::string name) { name_ = std::move(name); }

    // --- tree ---

    Object* parent() const { return parent_; }
    // It becomes the last child and keeps its local place.
    void setParent(Object* parent);
    // As they are now, so that a loop over them may destroy and move them.
    std::vector<Object*> children() const { return children_; }
    int childCount() const { return int(children_.size()); }
    // None outside of the range.
    Object* child(int index) const;
    int siblingIndex() const;
    void setSiblingIndex(int index);
    void moveToLast() { setSiblingIndex(-1); }
    void destroyChildren();

    // The object at a path of names below this one, such as "List/1/upgrade"; inactive ones count. None when
    // missing.
    Object* find(std::string_view path) const;
    // The names from its scene down to it, for the log.
    std::string path() const;
    // The first object of all scenes with that name or path, active ones only.
    static Object* findAnywhere(std::string_view path);

    // --- activity ---

    // Active itself and in all its parents.
    bool isActive() const { return activeInTree_; }
    bool isActiveSelf() const { return active_; }
    void setActive(bool active);

    // Which cameras draw it; children added later do not inherit it.
    int layer() const { return layer_; }
    void setLayer(int layer);
    void setLayerOfTree(int layer);

    // --- components ---

    template <class T>
    T& add();
    // The first component that is a T, in order of attachment. T may be an interface. None when missing.
    template <class T>
    T* get() const;
    template <class T>
    std::vector<T*> all() const;
    // The same on this object or the nearest below it, depth first; inactive objects count.
    template <class T>
    T* getBelow() const;
    template <class T>
    std::vector<T*> allBelow() const;
    // The same on this object or the nearest above it.
    template <class T>
    T* getAbove() const;
    std::span<Component* const> components() const { return components_; }

    // Calls an operation by name on every component that has it. False when none has.
    bool send(std::string_view operation, const Value& value = {});
    // Calls it on the nearest object upwards that has it, beginning here. False when nobody has.
    bool sendUp(std::string_view operation, const Value& value = {});

    // --- place ---

    // Of the pivot, seen from the anchor: a point of the parent's rectangle, its middle unless set otherwise.
    Vec3 position() const { return position_; }
    void setPosition(Vec3 position);
    Vec3 scale() const { return scale_; }
    void setScale(Vec3 scale);
    // Euler angles in degrees, as they were set.
    Vec3 rotation() const { return rotation_; }
    void setRotation(Vec3 degrees);

    // The rectangle of an interface object; world objects have none. What anchors stretch is included.
    Vec2 size() const;
    // Takes the whole size also where anchors stretch the object.
    void setSize(Vec2 size);
    // From (0, 0), the rectangle's lower left corner, to (1, 1).
    Vec2 pivot() const { return pivot_; }
    void setPivot(Vec2 pivot);
    // Corners of the area of the parent's rectangle that it keeps to; one point unless the object stretches.
    Vec2 anchorMin() const { return anchorMin_; }
    Vec2 anchorMax() const { return anchorMax_; }
    void setAnchors(Vec2 min, Vec2 max);
    // Its rectangle, seen from its pivot.
    Rect rect() const;

    // From its own space to that of its scene.
    const Matrix& matrix() const;
    Vec3 worldPosition() const { return matrix().t; }

    // Another number whenever its rectangle or its place in the scene has changed. To notice the next change of
    // place, ask for matrix() after this one.
    uint32_t placeChanges() const { return placeChanges_; }

    // The part of a scene or template file that it was made from, for copies of it. None for objects made by
    // code.
    std::shared_ptr<const Json> source;

    // When it came onto the stage, as engine/draw/Arrivals.h counts; 0 while nothing of it can be seen.
    uint32_t arrival = 0;
    uint32_t lastGathering = 0; // the last one that found it there

private:
    friend class Component;
    friend class World;
    template <class Class>
    friend Class& addComponent(Object& object);

    explicit Object(std::string name) : name_(std::move(name)) {}
    void attach(Component& component, uint8_t hooks);
    void detach(Component& component);
    void refreshActivity();
    void moved();

    std::string name_;
    Object* parent_ = nullptr;
    std::vector<Object*> children_;
    std::vector<Component*> components_;
    Vec3 position_, scale_{1, 1, 1}, rotation_;
    Vec2 size_, pivot_{0.5f, 0.5f}, anchorMin_{0.5f, 0.5f}, anchorMax_{0.5f, 0.5f};
    mutable Matrix matrix_;
    mutable bool matrixIsOld_ = true;
    uint32_t placeChanges_ = 0;
    bool active_ = true;
    bool activeInTree_ = false;
    bool isEnding_ = false;
    int layer_ = 0;
};

// Adds a component of a class; its created hook has run when this returns, if the object is active.

template <class Class>
Class& addComponent(Object& object) {
    auto* component = new Class;
    object.attach(*component, detail::hooksOf<Class>());
    return *component;
}

template <class T>
T& Object::add() {
    return addComponent<T>(*this);
}

template <class T>
T* Object::get() const {
    for (Component* component : components_)
        if (auto* found = dynamic_cast<T*>(component)) return found;
    return nullptr;
}

template <class T>
std::vector<T*> Object::all() const {
    std::vector<T*> found;
    for (Component* component : components_)
        if (auto* each = dynamic_cast<T*>(component)) found.push_back(each);
    return found;
}

template <class T>
T* Object::getBelow() const {
    if (T* own = get<T>()) return own;
    for (const Object* child : children_)
        if (T* found = child->getBelow<T>()) return found;
    return nullptr;
}

template <class T>
std::vector<T*> Object::allBelow() const {
    std::vector<T*> found = all<T>();
    for (const Object* child : children_)
        for (T* each : child->allBelow<T>()) found.push_back(each);
    return found;
}

template <class T>
T* Object::getAbove() const {
    for (const Object* object = this; object; object = object->parent())
        if (T* found = object->get<T>()) return found;
    return nullptr;
}

} // namespace engine

#include "engine/ComponentType.h"
