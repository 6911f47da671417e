// How the unit popup shows a unit of a battle.
#include "battle/rules/Combatant.h"
#include "data/CData.h"
#include "data/Map.h"
#include "shell/dialogs/CUnitDetail.h"

// Reads everything from the Combatant, so the popup shows the state of the battle: CData works out
// the progress to the next level from level and exp, and the unit itself is asked for skills and
// stats. A unit without a move type passes nullopt.
void CUnitDetail::setStatusAll(const Combatant& unit) {
    const CData& data = *CData::I();
    expnum = data.getNeedExpNextLevelinBattle(unit.characterId, unit.level, unit.exp);
    rate = data.getCharacterExpProgressInBattle(unit.characterId, unit.level, unit.exp);
    aSkill = unit.attackSkill();
    sSkill = unit.supportSkill();
    p1Skill = unit.getPassive(0);
    p2Skill = unit.getPassive(1);
    p3Skill = unit.getPassive(2);
    mSkill = unit.mysterySkill();
    allmSkill = unit.allMysterySkill();
    fill({unit.characterId, unit.cId, unit.unitName, unit.resourceId, unit.level, unit.hp, unit.atk(),
        unit.def(), unit.mdef(), unit.luck, unit.rare, unit.element, unit.weapon,
        unit.moveType ? std::optional(unit.moveType->moveType) : std::nullopt});
}
