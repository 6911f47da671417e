// The marks that show what a character feels, and where they stand.
#pragma once

#include "shell/effects/CEffectManager.h"

#include <optional>
#include <string_view>

// By the name that scripts use, such as "angry".
std::optional<CEffectManager::E> emotionEffect(std::string_view name);

// The point beside a character's head, in design pixels from the place on the stage; (0, 0) for an unknown
// one.
engine::Vec2 emotionOffset(std::string_view characterId);
