/*
 * Holds the entry points for attack, support, skill and mystery actions. Each passes straight to
 * toCome() and leaves its arguments unused, which is why they have no names here.
 */
#include "battle/ActionEntry.h"

#include "battle/rules/ToCome.h"

void ActionEntry::IntoUnitAttackBattle(CBattleUnitBase&, CBattleUnitBase&, bool) {
    toCome();
}

void ActionEntry::IntoUnitSupportBattle(CBattleUnitBase&, CBattleUnitBase&) {
    toCome();
}

void ActionEntry::IntoUnitSkillActionBattleInAI(
    const CTSkillData*, CBattleUnitBase&, std::vector<Combatant*>, TilePos, engine::Callback<void()>) {
    toCome();
}

void ActionEntry::IntoMystery(const CTSkillData&, CBattleUnitBase&, std::vector<Combatant*>, TilePos) {
    toCome();
}

void ActionEntry::IntoAllMystery(const CTSkillData&, CBattleUnitBase&, std::vector<Combatant*>, TilePos) {
    toCome();
}
