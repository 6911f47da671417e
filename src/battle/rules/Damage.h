// The numbers of one hit: what is avoided, guarded and critical, and how much is lost or healed. Nothing
// changes here but the flags that are handed in.
#pragma once

#include <string>

class Combatant;
struct CTSkillData;

// A set of flags. The battle log carries the numbers to the server.
enum class EFFECT_TYPE {
    NONE = 0,
    DAMAGE = 1,
    HEAL = 2,
    ELEMENT_ADV = 4,
    ELEMENT_NADV = 8,
    CRITICAL = 16,
    GUARD = 32,
    GUARD_BREAK = 64,
    AVOID = 128,
    SP_JOB = 256,
    SP_TRIBE = 512,
    SP_REALM = 1024,
    SP_ELEMENT = 2048,
    SP_MOVE = 4096,
    SP_CHARA = 8192,
    MYSTERY = 16384,
    ALL_MYSTERY = 32768
};
constexpr EFFECT_TYPE operator|(EFFECT_TYPE a, EFFECT_TYPE b) {
    return EFFECT_TYPE(int(a) | int(b));
}
constexpr EFFECT_TYPE& operator|=(EFFECT_TYPE& a, EFFECT_TYPE b) {
    return a = a | b;
}
constexpr bool has(EFFECT_TYPE flags, EFFECT_TYPE flag) {
    return int(flags) & int(flag);
}

// Rolls avoid, guard, guard break and critical, in this order, and adds what came true.
EFFECT_TYPE skillProbCheck(const Combatant& attacker, const Combatant& defender, EFFECT_TYPE flags);

// Chances in percent. Guard and guard break are both the defender's stats.
float calcGuardProb(const Combatant& attacker, const Combatant& defender);
float calcPerforateProb(const Combatant& attacker, const Combatant& defender);
float calcCriticalProb(const Combatant& attacker);

float calcAttackBaseDamage(const CTSkillData* skill, const Combatant& attacker);
// Before the rolls; below 0 when the defence is stronger. Adds the flags of elements.
float calcAttackDamageAdv(
    const CTSkillData* skill, const Combatant& attacker, const Combatant& defender, EFFECT_TYPE& flags);
// Elements and special attacks. Adds the flags of elements.
float calcAttackMagnification(
    const CTSkillData* skill, const Combatant& attacker, const Combatant& defender, EFFECT_TYPE& flags);

// Of one hit with those flags: at least 1, unless it was avoided.
int calcAttackSkillDamage(
    const CTSkillData* skill, const Combatant& attacker, const Combatant& defender, EFFECT_TYPE& flags);
int calcSupportSkillHeal(const CTSkillData* skill, const Combatant& healer, const Combatant& target);
