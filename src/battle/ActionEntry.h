// The one way into an action. Around it stands what each kind does before and after: log, gauge, phase,
// charges, colours, and the end of the unit's turn.
#pragma once

#include "battle/rules/TilePos.h"
#include "engine/Callback.h"

#include <vector>

class CBattleInnerManager;
class CBattleUnitBase;
class Combatant;
struct CTSkillData;

class ActionEntry {
public:
    explicit ActionEntry(CBattleInnerManager& battle) : battle(battle) {}

    void IntoUnitAttackBattle(CBattleUnitBase& attack, CBattleUnitBase& defence, bool forceSimple);
    void IntoUnitSupportBattle(CBattleUnitBase& attack, CBattleUnitBase& defence);
    // For both computer players, in any phase. The callback comes once, perhaps before this returns.
    void IntoUnitSkillActionBattleInAI(const CTSkillData* skill, CBattleUnitBase& attack,
        std::vector<Combatant*> defence, TilePos targetTile, engine::Callback<void()> done);
    void IntoMystery(
        const CTSkillData& skill, CBattleUnitBase& user, std::vector<Combatant*> targets, TilePos targetTile);
    void IntoAllMystery(const CTSkillData& skill, CBattleUnitBase& leader, std::vector<Combatant*> targets,
        TilePos targetTile);

private:
    CBattleInnerManager& battle;
};
