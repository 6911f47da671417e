// How decks write what a unit can do.
#pragma once

#include "engine/Object.h"

#include <optional>
#include <string>

struct CTCharacter;
struct CTEquip;
struct CTSkillData;

// A value of a unit, with what its equipment adds to it or takes off it in colour behind: "500(+30)".
std::string withBonus(int value, int bonus);

// Writes the four values into the parts "hp", "atk", "def" and "mdef".
void showStats(const engine::Object& stats, const CTCharacter& unit, const std::optional<CTEquip>& equipment);

// The skill that a leader gives its deck: the parts "name" and "desc", and for an all-mystery also "icon" and
// "type". Without a skill they are hidden.
void showDeckSkill(const engine::Object& line, const CTSkillData* skill);
