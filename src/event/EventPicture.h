#pragma once

#include "engine/draw/Sprite.h"

#include <string>

// A picture of the event, such as its "top". Outside of the time in which its quests can be played it is
// greyed.
engine::SpritePtr eventPicture(const std::string& eventId, const std::string& name);
