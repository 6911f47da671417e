// What the buttons above a list of units or of equipment open. The list is filled anew with the choice.
#pragma once

#include "engine/Callback.h"

enum class Listed { UNITS, EQUIPMENT };

void chooseOrder(Listed what, engine::Callback<void()> fill);
void chooseFilter(Listed what, engine::Callback<void()> fill);
