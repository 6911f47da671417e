#include "battle/rules/SkillMoments.h"

#include "battle/rules/ToCome.h"

void checkPassiveSkillCondition(Combatant&, CTSkillCondition::T) {
    toCome();
}

void checkUseSkillCondition(Combatant&, Combatant*, Combatant*, const CTSkillData*, CTSkillCondition::B) {
    toCome();
}

bool SkillCondition(const SkillMoment&, std::string_view) {
    toCome();
    return {};
}
