// The scenes that are loaded, in the order in which they came: files of resources/scenes, each one object at
// the top of the tree.
#pragma once

#include "engine/Object.h"

#include <functional>

namespace engine::Scenes {

// Tells whether something that takes some frames is done.
using Done = std::function<bool()>;

// Loads a scene in place of all others. What was kept stays. None when the file is missing or broken, and
// then everything stays as it is.
Object* load(std::string_view name);

// Loads a scene beside the others.
Object* add(std::string_view name);

// Unloads the first scene of that name at the end of this frame.
Done remove(std::string_view name);

// Where objects without a parent go. At first the scene that was loaded alone.
Object* active();
void setActive(Object& scene);

// None outside of the range.
Object* at(int index);
Object* find(std::string_view name);
std::vector<std::string> names();
bool exists(std::string_view name);

// Takes an object out of its scene, so that it outlives it.
void keep(Object& object);

} // namespace engine::Scenes
