// Finds things as somebody in front of the screen would: by their names, by the texts that they show, and by
// whether a finger reaches them.
#pragma once

#include "engine/Object.h"

namespace engine::Onlooker {

// "title/touch": the end of an active object's path. "\"同意する\"": a text that can be seen, or a part of
// it. Of several, the one that a finger reaches comes first. None when there is no such thing.
Object* find(std::string_view name);

// Whether a finger at its middle would press it, or what belongs to it.
bool isReachable(const Object& object);

// What it shows: its own text or that of the first object below it.
std::string textOf(const Object& object);

// All texts that can be seen, for reports.
std::string everything();

} // namespace engine::Onlooker
