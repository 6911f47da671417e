// Whether a battle is won or lost. Asking changes nothing, so it may be asked on every frame.
#pragma once

#include "data/Skill.h"

class BattleState;

// By the conditions of the battle and its difficulty; one that is missing does not hold.
bool checkWinCondition(const BattleState& battle);
bool checkLoseCondition(const BattleState& battle);
bool isDecided(const BattleState& battle); // either way

bool checkWinloseCondition(const BattleState& battle, const ConditionList& condition);
