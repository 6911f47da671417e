// When the effects of skills fire: at the start and end of phases, and at the moments of an action.
#pragma once

#include "data/Skill.h"

class Combatant;

// Has the unit's passive skills look at a phase that begins or ends.
void checkPassiveSkillCondition(Combatant& unit, CTSkillCondition::T trigger);

// Has a unit look at a moment of an action: at the skill in use when it is its user, and at its own passives.
void checkUseSkillCondition(Combatant& unit, Combatant* skillUser, Combatant* skillTarget,
    const CTSkillData* skill, CTSkillCondition::B moment);

// Who and what a condition asks about. "c" terms read the user, "o" terms the target.
struct SkillMoment {
    Combatant* skillUser = nullptr;
    Combatant* skillTarget = nullptr;
    const Combatant* attacker = nullptr;
    const CTSkillData* fireSkill = nullptr;   // in use
    const CTSkillData* effectSkill = nullptr; // whose effects may fire
    CTSkillCondition::T t = CTSkillCondition::T::NONE;
    CTSkillCondition::B b = CTSkillCondition::B::NONE;
};
// Whether the condition of that id holds; one that does not exist does.
bool SkillCondition(const SkillMoment& moment, std::string_view conditionId);
