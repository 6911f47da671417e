#include "battle/PauseLog.h"

#include "battle/rules/ToCome.h"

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
