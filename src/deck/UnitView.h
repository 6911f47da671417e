// How decks show a unit: its icon, what it wears, its values, and the skills of a leader.
#pragma once

#include "data/Enums.h"
#include "engine/draw/Sprite.h"

#include <optional>
#include <string>

struct CTCharacter;
struct CTEquip;
struct CTSkillData;

// Shows the unit's icon in the place, at once or when it has been loaded. Without a unit, the place shows
// `empty`; it has to be told so, since the icon of the unit before may still be on its way there.
void showUnitIcon(const engine::Object& place, std::string_view unitId, const engine::SpritePtr& empty);

// The icon of what a unit wears; without equipment, that of its kind of weapon.
engine::SpritePtr wornIcon(std::string_view equipId, EQUIP_TYPE weapon);

// A value of a unit, with what its equipment adds to it or takes off it in colour behind: "500(+30)".
std::string withBonus(int value, int bonus);

// Writes the four values into the parts "hp", "atk", "def" and "mdef".
void showStats(const engine::Object& stats, const CTCharacter& unit, const std::optional<CTEquip>& equipment);

// One slot of a support deck: the unit, `level` as it is written, and what the equipment adds. Without a unit
// the slot is empty.
void showSupportSlot(const engine::Object& slot, const std::optional<CTCharacter>& unit,
    const std::string& level, const std::optional<CTEquip>& equipment);

// The skill that a leader gives its deck: the parts "name" and "desc", and for an all-mystery also "icon" and
// "type". Without a skill they are hidden.
void showDeckSkill(const engine::Object& line, const CTSkillData* skill);
