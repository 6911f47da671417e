// What an action is worth to the unit that would do it, by the weights of its temperament.
#pragma once

#include "battle/rules/ai/EvalAction.h"

// Thinks of one thing that the unit could do, and what it is worth. `previous`: all units as they are.
void makeEvaluation(EvalAction& action, Combatant& actor, const EvalUnits& previous, const EvalTeam& own,
    const EvalTeam& other);

// The higher, the better.
float singleActionSumValue(
    const EvalAction& action, const EvalUnits& previous, const EvalTeam& own, const EvalTeam& other);
