// Starts every action of a battle: attacks, supports and mysteries, the player's and the computer's. The
// CBattleController works them out and plays them. What belongs to an action before and after is done here:
// its entry in the log, what it charges and costs, the battle's phase, and the end of the unit's turn.
#pragma once

#include "battle/rules/BattleState.h"
#include "engine/Callback.h"

#include <functional>
#include <vector>

class CBattleInnerManager;
class CBattleUnitBase;
class Combatant;
struct CTSkillData;

class ActionEntry {
public:
    explicit ActionEntry(CBattleInnerManager& battle) : battle(battle) {}

    // --- the player's ---

    // Attack and support are ignored outside of the player's turn.
    void IntoUnitAttackBattle(CBattleUnitBase& attack, CBattleUnitBase& defence, bool forceSimple);
    void IntoUnitSupportBattle(CBattleUnitBase& attack, CBattleUnitBase& defence);
    // The caller clears what it has marked on the field.
    void IntoMystery(
        const CTSkillData& skill, CBattleUnitBase& user, std::vector<Combatant*> targets, TilePos targetTile);
    void IntoAllMystery(const CTSkillData& skill, CBattleUnitBase& leader, std::vector<Combatant*> targets,
        TilePos targetTile);

    // --- the computer players', in any phase ---

    // The callback comes once, perhaps before this returns.
    void IntoUnitSkillActionBattleInAI(const CTSkillData* skill, CBattleUnitBase& attack,
        std::vector<Combatant*> defence, TilePos targetTile, engine::Callback<void()> done);

private:
    void actOnUnit(
        const CTSkillData* skill, CBattleUnitBase& user, CBattleUnitBase& target, bool forceSimple);
    void actByHand(const CTSkillData* skill, CBattleUnitBase& user, std::vector<Combatant*> targets,
        TilePos targetTile, bool forceSimple, BattleState::PHASE afterwards, std::function<void()> ended);

    CBattleInnerManager& battle;
};
