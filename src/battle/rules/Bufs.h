// Whom an effect reaches, and what it does to each of them.
#pragma once

#include "battle/rules/TilePos.h"
#include "data/Skill.h"

class Combatant;

std::vector<Combatant*> makeBufRadiusTarget(Combatant* skillUser, Combatant* skillTarget,
    CTBuf::BUF_TARGET target, const std::vector<CTRadiusPoint>& radius);

// Whether it changes hit points or the charge, gives another turn or pushes. All other effects stay with the
// unit.
bool actsAtOnce(const CTBuf& buf);

// Lays an effect upon the unit. It may resist ailments. Earlier effects of the same group end in any case.
void ApplyBufInSkillCondition(Combatant& unit, const Combatant& skillUser, const CTSkillData& skill,
    const CTBuf& buf, std::string_view conditionId);

// Pushes the unit so many steps, or to the last free tile before that. It passes over tiles that are taken.
void ApplyUnitPushBuf(Combatant& unit, TilePos direction, int length);
