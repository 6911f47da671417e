/*
 * Builds a skill slot and looks up its data once.
 */
#include "battle/rules/UnitSkill.h"

#include "data/CData.h"

// The lookup needs this->id, because the parameter has been moved from; data must stay declared
// after id.
UnitSkill::UnitSkill(std::string id, int startCharge, int count, int prob)
    : id(std::move(id)), count(count), prob(prob), c(startCharge), data(CData::I()->getSkillData(this->id)) {}
