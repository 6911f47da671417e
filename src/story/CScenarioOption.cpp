/*
 * Fills the story's options panel from the local save and takes the two volumes back from their
 * sliders. Each slider change goes into the save first and is then followed by a volume update in
 * CAudio; saveLocalData is called only when the panel is hidden.
 */
#include "story/CScenarioOption.h"

#include "shell/effects/CAudio.h"
#include "state/CLocalSave.h"
#include "state/CSave.h"
#include "toolkit/CMSG.h"

void CScenarioOption::showScenarioOption() {
    const CLocalSave& save = *CSave::I()->m_localSave;
    const float voice = save.GetVoiceVolume(), bgm = save.GetBGMVolume();
    voiceSlider->setValue(voice);
    bgmSlider->setValue(bgm);
    textSlider->setValue(float(save.GetTextSpeed()));
    autoSlider->setValue(float(save.GetAutoSpeed()));
    voiceText->text = CMSG::T("SCENARIO_OPTION_VOICE");
    bgmText->text = CMSG::T("SCENARIO_OPTION_BGM");
    textText->text = CMSG::T("SCENARIO_OPTION_TEXT");
    autoText->text = CMSG::T("SCENARIO_OPTION_AUTO");
    // Shown last, when sliders and labels already hold their values.
    object().setActive(true);
}

void CScenarioOption::hideScenarioOption() {
    CSave::I()->m_localSave->saveLocalData();
    object().setActive(false);
}

void CScenarioOption::onValueChangedVoice() {
    CSave::I()->m_localSave->SetVoiceVolume(voiceSlider->value());
    CAudio::I()->UpdateVolume();
}

void CScenarioOption::onValueChangedBGM() {
    CSave::I()->m_localSave->SetBGMVolume(bgmSlider->value());
    CAudio::I()->UpdateVolume();
}
