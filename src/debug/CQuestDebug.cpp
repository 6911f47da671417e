#include "debug/CQuestDebug.h"

#include "engine/Numbers.h"
#include "state/CSave.h"

void CQuestDebug::shown() {
    const CSave& save = *CSave::I();
    timeLimitSec->setText(std::to_string(save.getTimeLimitSec()));
    timeLimitToggle->setOnSilently(save.isOnTimeLimit());
    effectToggle->setOnSilently(save.isOnEffect());
    cutinToggle->setOnSilently(save.isOnCutin());
}

void CQuestDebug::hidden() {
    if (!timeLimitSec || !storeTimeLimit()) return; // the scene may be going
    ToggleEffectOnOff();
    ToggleCutinOnOff();
}

bool CQuestDebug::storeTimeLimit() {
    const auto seconds = engine::parseNumber<int>(timeLimitSec->text());
    if (seconds) CSave::I()->setTimeLimit(timeLimitToggle->isOn(), *seconds);
    return seconds.has_value();
}

void CQuestDebug::ToggleTimeLimitOnOff() {
    storeTimeLimit();
}

void CQuestDebug::ToggleEffectOnOff() {
    CSave::I()->setEffectOn(effectToggle->isOn());
}

void CQuestDebug::ToggleCutinOnOff() {
    CSave::I()->setCutinOn(cutinToggle->isOn());
}
