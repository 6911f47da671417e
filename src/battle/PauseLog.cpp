/*
 * Each method calls toCome(); firstPhase() then names the zero value of PHASE as its result.
 */
#include "battle/PauseLog.h"

#include "battle/rules/ToCome.h"
#include "toolkit/DataStore.h"

void PauseLog::SetPauseLog() {
    toCome();
}

void PauseLog::RepairByDictionaryPreMake() {
    toCome();
}

void PauseLog::RepairByDictionaryPostMake() {
    toCome();
}

BattleState::PHASE PauseLog::firstPhase() const {
    toCome();
    return {};
}
