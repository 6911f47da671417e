/*
 * Lists a side's living units afresh on each call, and charges its leader's slots and its gauge
 * together.
 */
#include "battle/rules/CBattleTeam.h"

#include "battle/rules/Combatant.h"
#include "data/Skill.h"

#include <algorithm>

std::vector<Combatant*> CBattleTeam::living() const {
    std::vector<Combatant*> living;
    std::ranges::copy_if(
        units, std::back_inserter(living), [](const Combatant* unit) { return !unit->dead(); });
    return living;
}

void CBattleTeam::addAllMysteryCount(const CTSkillData* skill) {
    if (!skill || !leaderUnit) return;
    // A slot at 8 of 10 charged by 5 stops at 10; the gauge takes all 5.
    for (UnitSkill& slot : leaderUnit->allMysterySkills)
        slot.c = std::min(slot.c + skill->specialskillP, slot.count);
    allMysteryCount += skill->specialskillP;
}
