// Whom an effect reaches, and what it does to each of them.
#pragma once

#include "battle/rules/TilePos.h"
#include "data/Skill.h"

class Combatant;

std::vector<Combatant*> makeBufRadiusTarget(Combatant* skillUser, Combatant* skillTarget,
    CTBuf::BUF_TARGET target, const std::vector<CTRadiusPoint>& radius);

// Lays an effect upon the unit. Some act at once (hit points, charge, another turn, a push); all others stay
// with the unit. It may resist ailments. Earlier effects of the same group end in any case.
void ApplyBufInSkillCondition(Combatant& unit, const Combatant& skillUser, const CTSkillData& skill,
    const CTBuf& buf, std::string_view conditionId);

// Pushes the unit so many steps, or to the last free tile before that. It passes over tiles that are taken.
void ApplyUnitPushBuf(Combatant& unit, TilePos direction, int length);
