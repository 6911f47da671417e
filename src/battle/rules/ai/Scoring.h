// What an action is worth to the unit that would do it, by the weights of its temperament.
#pragma once

#include "battle/rules/ai/EvalAction.h"

// The higher, the better.
float singleActionSumValue(
    const EvalAction& action, const EvalUnits& previous, const EvalTeam& own, const EvalTeam& other);
