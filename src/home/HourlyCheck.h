// What comes due while the player stays in the menu: a login bonus, and the missions of a new day.
#pragma once

#include "engine/Callback.h"

// Asks the server for it, once an hour, and then goes on, also when the server can't be reached.
void checkHourly(engine::Callback<void()> goOn);
