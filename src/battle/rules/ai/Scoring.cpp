#include "battle/rules/ai/Scoring.h"

#include "battle/rules/ToCome.h"

float singleActionSumValue(const EvalAction&, const EvalUnits&, const EvalTeam&, const EvalTeam&) {
    toCome();
    return {};
}
