// Whom an effect reaches, and what it does to each of them.
#pragma once

#include "battle/rules/TilePos.h"
#include "data/Skill.h"

class Combatant;

std::vector<Combatant*> makeBufRadiusTarget(Combatant* skillUser, Combatant* skillTarget,
    CTBuf::BUF_TARGET target, const std::vector<CTRadiusPoint>& radius);

// Acts at once (hit points, charge, another turn, a push) or stays with the unit, unless an ailment is
// resisted. What it replaces goes first, in any case.
void ApplyBufInSkillCondition(Combatant& unit, const Combatant& skillUser, const CTSkillData& skill,
    const CTBuf& buf, std::string_view conditionId);

// As far as it gets within so many steps, over tiles that are taken.
void ApplyUnitPushBuf(Combatant& unit, TilePos direction, int length);
