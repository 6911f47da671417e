// Where a passive skill goes. There are three slots, and of each group of skills only one may stand in them.
// A skill of group "0" belongs to none, and any number of those fit.
#pragma once

#include <optional>
#include <string>

struct CSaveCard;
struct CTSkillData;

struct PassiveSlot {
    int index;                // from 1
    const CTSkillData* skill; // that stands there, or none; it may be the same one
};

// None while all slots are taken by others.
std::optional<PassiveSlot> passiveSlotFor(const CTSkillData& skill, const CSaveCard& card);
