// Skills are put into their slots on the device alone. Every screen that the player may leave with such
// changes sends them by this.
#pragma once

#include "engine/Callback.h"

// Sends them, then calls back, whatever came of it. Without changes at once.
void saveChangedSkills(engine::Callback<void()> saved = {});
