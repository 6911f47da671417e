// When the effects of skills fire: at the start and end of phases, and at the moments of an action.
#pragma once

#include "data/Skill.h"

class Combatant;

// A side's turn begins or ends: fires those effects of the unit's passive skills that wait for it.
// `lastingOnly` is for a turn that is taken up again: what acts at once has acted, and was kept.
void checkPassiveSkillCondition(Combatant& unit, CTSkillCondition::T trigger, bool lastingOnly = false);

// A moment of an action has come: fires what waits for it among the unit's passive skills, and in the skill
// in use if the unit is its user.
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
