#include "battle/rules/Damage.h"

#include "battle/rules/ToCome.h"

float calcGuardProb(const Combatant&, const Combatant&) {
    toCome();
    return {};
}

float calcPerforateProb(const Combatant&, const Combatant&) {
    toCome();
    return {};
}

float calcCriticalProb(const Combatant&) {
    toCome();
    return {};
}

float calcAttackBaseDamage(const CTSkillData*, const Combatant&) {
    toCome();
    return {};
}

float calcAttackDamageAdv(const CTSkillData*, const Combatant&, const Combatant&, EFFECT_TYPE&) {
    toCome();
    return {};
}

float calcAttackMagnification(const CTSkillData*, const Combatant&, const Combatant&, EFFECT_TYPE&) {
    toCome();
    return {};
}

int calcAttackSkillDamage(const CTSkillData*, const Combatant&, const Combatant&, EFFECT_TYPE&) {
    toCome();
    return {};
}

int calcSupportSkillHeal(const CTSkillData*, const Combatant&, const Combatant&) {
    toCome();
    return {};
}
