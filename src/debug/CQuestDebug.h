// The battle's switches for developers: a limit for the player's turns, effects, cut-ins. They are stored
// when the page goes, and with each change.
#pragma once

#include "engine/ui/InputField.h"
#include "engine/ui/Toggle.h"

class CQuestDebug : public engine::Component {
public:
    void shown() override;
    void hidden() override;

    void ToggleTimeLimitOnOff();
    void ToggleEffectOnOff();
    void ToggleCutinOnOff();

    engine::Ref<engine::Toggle> timeLimitToggle, effectToggle, cutinToggle;
    engine::Ref<engine::InputField> timeLimitSec;
    REFLECT(CQuestDebug, timeLimitToggle, effectToggle, cutinToggle, timeLimitSec, ToggleTimeLimitOnOff,
        ToggleEffectOnOff, ToggleCutinOnOff)

private:
    bool storeTimeLimit(); // false for a text that is no number
};
