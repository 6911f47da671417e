// Keeps the battle on the device after every step, so that it can go on after an interruption. Arena battles
// are not kept.
#pragma once

#include "battle/rules/BattleState.h"
#include "toolkit/DataRef.h"

class CBattleInnerManager;
class CBattleUnitBase;

class PauseLog {
public:
    explicit PauseLog(CBattleInnerManager& battle) : battle(battle) {}

    void SetPauseLog();

    // Bring a kept battle back: the first before its units are made, the second after.
    void RepairByDictionaryPreMake();
    void RepairByDictionaryPostMake();
    // The phase with which the battle goes on.
    BattleState::PHASE firstPhase() const;

    // The battle was brought back, and its first turn has not begun yet. Units that had acted in that turn
    // don't act again when it begins.
    bool m_bRepairDictionary = false;
    // That turn had begun before the interruption: what happens once at its beginning has happened.
    bool isRepairedInTurn() const;

private:
    bool isEnemyTurn() const;

    // A unit's entry, and back. What the log lacks counts as 0.
    static Vel::DataRef getPauseLog(const CBattleUnitBase& unit);
    static void initWithPauseLog(CBattleUnitBase& unit, const Vel::DataStore& entry);
    static TilePos tile(const Vel::DataStore& entry, std::string_view x, std::string_view y);

    CBattleInnerManager& battle;
    bool isToldUnkept_ = false; // the player knows that the disk refuses it
};
