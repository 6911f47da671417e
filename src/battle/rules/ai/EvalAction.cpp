#include "battle/rules/ai/EvalAction.h"

#include "battle/rules/ToCome.h"

const CTSkillData* SkillKey::of(const Combatant&) const {
    toCome();
    return {};
}

void EvalAction::reset() {
    toCome();
}

void EvalAction::init(const Combatant&, const EvalUnits&) {
    toCome();
}

void EvalAction::decideMoveTo(const EvalTeam&, const EvalTeam&, const BattleState&) {
    toCome();
}

void EvalAction::decideSkillTo(const EvalTeam&, const EvalTeam&) {
    toCome();
}
