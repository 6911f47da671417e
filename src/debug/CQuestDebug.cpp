/*
 * Fills the page's controls from the local save when it is shown, and writes them back when it is
 * hidden or a switch is changed.
 */
#include "debug/CQuestDebug.h"

#include "engine/Numbers.h"
#include "state/CLocalSave.h"
#include "state/CSave.h"

void CQuestDebug::shown() {
    const CLocalSave& save = *CSave::I()->m_localSave;
    timeLimitSec->setText(std::to_string(save.getTimeLimitSec()));
    // Set silently, so that filling the page does not run the handlers, which would store controls
    // that are not filled yet.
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
    // Switch and seconds are stored together or not at all; text that is no number leaves the
    // former limit untouched.
    if (seconds) CSave::I()->m_localSave->setTimeLimit(timeLimitToggle->isOn(), *seconds);
    return seconds.has_value();
}

void CQuestDebug::ToggleTimeLimitOnOff() {
    storeTimeLimit();
}

void CQuestDebug::ToggleEffectOnOff() {
    CSave::I()->m_localSave->setEffectOn(effectToggle->isOn());
}

void CQuestDebug::ToggleCutinOnOff() {
    CSave::I()->m_localSave->setCutinOn(cutinToggle->isOn());
}
